using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Corvane.Core;

/// <summary>The text form of every value that is kept: plain for texts and single numbers, JSON for all others.</summary>
public static partial class StoredText
{
    /// <summary>
    /// Reads a text that may have been edited by hand. A value of the wrong type is damage, and so is a null that the record's declaration rules out.
    /// A record is read without its damaged members and items; any other damaged text gives the fallback.
    /// </summary>
    /// <param name="text">The stored text.</param>
    /// <param name="json">The provider that wrote it.</param>
    /// <param name="fallback">The result when nothing can be salvaged.</param>
    /// <param name="damage">What was wrong, or null for a sound text.</param>
    public static T ReadOrSalvage<T>(string text, IJsonProvider json, T fallback, out string? damage)
    {
        try
        {
            var value = Read<T>(text, json);
            damage = MisplacedNull.Find(value) is { } path ? $"{path} is null." : null;
            if (damage == null) return value;
        }
        catch (Exception error) when (error is FormatException or OverflowException or ArgumentException)
        {
            damage = error.Message;
        }
        return IsSimpleType(typeof(T)) ? fallback : Salvage(text, json, fallback);
    }

    internal static string Write<T>(T value, IJsonProvider json) =>
        IsSimpleType(typeof(T)) ? Convert.ToString(value, CultureInfo.InvariantCulture) ?? "" : json.ToJson(value);

    /// <exception cref="FormatException">The text is no T.</exception>
    /// <exception cref="OverflowException">The number is too large for a T.</exception>
    internal static T Read<T>(string text, IJsonProvider json) =>
        IsSimpleType(typeof(T))
            ? (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture)
            : json.FromJson<T>(text);

    internal static bool IsSimpleType(Type type) => type.IsPrimitive || type == typeof(string);

    static T Salvage<T>(string text, IJsonProvider json, T fallback)
    {
        try
        {
            var record = JsonNode.Parse(text);
            while (record != null)
            {
                if (FindDamage(record, typeof(T), json, out var value) is not { } path) return (T)value!;
                if (!Remove(record, path)) break;
            }
            return fallback;
        }
        catch (Exception error) when (error is JsonException or ArgumentException or InvalidOperationException or FormatException)
        {
            return fallback;
        }
    }

    /// <summary>Reads a record, and returns the path of its first damage, or null.</summary>
    static string? FindDamage(JsonNode record, Type type, IJsonProvider json, out object? value)
    {
        value = null;
        try
        {
            value = json.FromJson(record.ToJsonString(), type);
            return MisplacedNull.Find(value);
        }
        catch (Exception error) when ((error as JsonException ?? error.InnerException) is JsonException wrong)
        {
            return wrong.Path ?? "$";
        }
    }

    /// <summary>
    /// Removes the member or item at a path like "$.Days[3].State"; false when that is the record itself.
    /// A member that is damaged by being absent has no default, and takes its owner with it.
    /// </summary>
    static bool Remove(JsonNode record, string path)
    {
        Action? remove = null;
        var node = record;
        foreach (Match step in PathStep().Matches(path))
        {
            var name = step.Groups["name"].Value;
            if (node is JsonObject members && members.TryGetPropertyValue(name, out node))
            {
                remove = () => members.Remove(name);
            }
            else if (node is JsonArray items && int.TryParse(step.Groups["index"].Value, CultureInfo.InvariantCulture, out var index) && index < items.Count)
            {
                node = items[index];
                remove = () => items.RemoveAt(index);
            }
            else
            {
                break;
            }
        }
        remove?.Invoke();
        return remove != null;
    }

    [GeneratedRegex(@"\['(?<name>.*?)'\]|\[(?<index>\d+)\]|\.(?<name>[^.\[]+)")]
    private static partial Regex PathStep();
}
