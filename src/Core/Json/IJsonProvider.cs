using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace Corvane.Core;

/// <summary>Turns objects into JSON text and back.</summary>
public interface IJsonProvider
{
    string ToJson(object? obj);

    T FromJson<T>(string json);

    object? FromJson(string json, Type type);

    /// <summary>Reads a text that may be anything, like a server's answer, and logs nothing. The text "null" reads as null.</summary>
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
