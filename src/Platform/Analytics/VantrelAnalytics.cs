using System.Collections.ObjectModel;
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Corvane.Platform;

/// <summary>One event for the analytics plug-in: create it, add its parameters, send it.</summary>
public sealed class VantrelAnalytics
{
    static readonly JsonSerializerOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly string eventId;
    readonly StringBuilder json = new("{");

    VantrelAnalytics(string eventId) => this.eventId = eventId;

    public static VantrelAnalytics Create(string eventId) => new(eventId);

    /// <summary>Creates an event named after a value, usually of an enumeration.</summary>
    public static VantrelAnalytics Create<T>(T eventId) where T : struct => new(eventId.ToString()!);

    /// <summary>Adds a parameter to every later event.</summary>
    public static void SetCommonParam(string key, string value) => LumoNativeAndroid.CallStatic(AndroidModule.Analytics, "AnalyticsSetProperty", key, value);

    public static void RemoveCommonParam(string key) => LumoNativeAndroid.CallStatic(AndroidModule.Analytics, "AnalyticsRemoveProperty", key);

    /// <summary>Offers a line for the next crash report. This plug-in has no call for it, so nothing is sent.</summary>
    public static void LogToFirebase(string log) { }

    /// <summary>Offers a value for the next crash report. This plug-in has no call for it, so nothing is sent.</summary>
    public static void SetFirebaseCustomValue(string key, string value) { }

    /// <summary>Adds a value: numbers, true and false as they are, all others as text, a missing one as "".</summary>
    public VantrelAnalytics AddParam<T>(string key, T value)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (json.Length > 1) json.Append(',');
        json.Append(Quote(key)).Append(':').Append(Format(value));
        return this;
    }

    /// <summary>Sends the event; with consent parameters it goes without its own values, as the consent plug-in adds others.</summary>
    public void Send(bool withConsentParams = false) => SendEvent(eventId, json + "}", withConsentParams);

    /// <summary>Sends an event whose values are JSON already.</summary>
    public static void SendEvent(string eventId, string json, bool withConsentParams = false)
    {
        if (withConsentParams) LumoNativeAndroid.CallStatic(AndroidModule.Consent, "SendEventWithConsentParams", eventId);
        else LumoNativeAndroid.CallStatic(AndroidModule.Analytics, "AnalyticsSendEvent", eventId, json);
    }

    /// <summary>Sends an event with the values of a dictionary, each written as by <see cref="AddParam"/>.</summary>
    public static void SendEvent(string eventId, IReadOnlyDictionary<string, object?>? values)
    {
        var made = Create(eventId);
        foreach (var (key, value) in values ?? ReadOnlyDictionary<string, object?>.Empty) made.AddParam(key, value);
        made.Send();
    }

    static string Format(object? value)
    {
        var text = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
        // JSON has no infinite numbers.
        var isBare = value is bool or sbyte or byte or short or ushort or int or uint or long or ulong
            || value is float number && float.IsFinite(number)
            || value is double precise && double.IsFinite(precise);
        return isBare ? text.ToLowerInvariant() : Quote(text);
    }

    static string Quote(string text) => JsonSerializer.Serialize(text, Readable);
}
