using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace Corvane.Core;

/// <summary>Turns objects into JSON text and back.</summary>
public interface IJsonProvider
{
    string ToJson(object? obj);

    T FromJson<T>(string json);

    object? FromJson(string json, Type type);

    /// <summary>Parses untrusted text, such as a server's response, without logging. The text "null" gives null.</summary>
    bool TryFromJson<T>(string json, out T? value, [NotNullWhen(false)] out Exception? error) where T : class
    {
        value = null;
        error = null;
        try
        {
            value = (T?)FromJson(json, typeof(T));
        }
        catch (Exception problem) when (problem is JsonException or ArgumentException)
        {
            error = problem;
        }
        return error == null;
    }
}
