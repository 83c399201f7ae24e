namespace Corvane.Core;

/// <summary>Turns objects into JSON text and back.</summary>
public interface IJsonProvider
{
    string ToJson(object? obj);

    T FromJson<T>(string json);

    object? FromJson(string json, Type type);
}
