using System.Runtime.Serialization;
using System.Text;
using System.Text.Json;

namespace Corvane.Core;

/// <summary>Turns values into bytes and back.</summary>
public interface IBinarySerializer
{
    /// <summary>The bytes of a value; null for none, or when its type cannot be written.</summary>
    byte[]? Serialize<T>(T data);

    /// <summary>The value in the bytes, or <paramref name="defaultValue"/> when they hold none.</summary>
    T Deserialize<T>(byte[]? bytes, T defaultValue);
}

/// <summary>Texts become UTF-8 and bytes stay as they are; every other value a record that names its type, so that it is never read as another.</summary>
public sealed class BinarySerializer : IBinarySerializer
{
    static readonly LibraryJsonProvider Json = new();

    public byte[]? Serialize<T>(T data)
    {
        try
        {
            return data switch
            {
                null => null,
                string text => Encoding.UTF8.GetBytes(text),
                byte[] bytes => bytes,
                _ => Write(data),
            };
        }
        catch (SerializationException)
        {
            return null;
        }
    }

    public T Deserialize<T>(byte[]? bytes, T defaultValue)
    {
        if (bytes is null) return defaultValue;
        if (typeof(T) == typeof(byte[])) return (T)(object)bytes;
        if (typeof(T) == typeof(string)) return (T)(object)Encoding.UTF8.GetString(bytes);
        try
        {
            return Read<T>(bytes);
        }
        catch (SerializationException)
        {
            return defaultValue;
        }
    }

    /// <exception cref="SerializationException">The type cannot be written.</exception>
    internal static byte[] Write<T>(T value)
    {
        try
        {
            return Encoding.UTF8.GetBytes(Json.ToJson(new Record<T>(NameOf<T>(), value)));
        }
        catch (Exception error) when (error is JsonException or NotSupportedException)
        {
            throw new SerializationException(error.Message, error);
        }
    }

    /// <exception cref="SerializationException">The bytes are damaged.</exception>
    /// <exception cref="InvalidCastException">The bytes hold a value of another type.</exception>
    internal static T Read<T>(byte[] bytes)
    {
        try
        {
            var text = Encoding.UTF8.GetString(bytes);
            var type = ((Record<JsonElement>?)Json.FromJson(text, typeof(Record<JsonElement>)))?.Type;
            if (type == null) throw new SerializationException("The bytes hold no value.");
            if (type != NameOf<T>()) throw new InvalidCastException($"The bytes hold a {type}, no {typeof(T).Name}.");
            return ((Record<T>)Json.FromJson(text, typeof(Record<T>))!).Value;
        }
        catch (Exception error) when (error is JsonException or NotSupportedException)
        {
            throw new SerializationException(error.Message, error);
        }
    }

    static string NameOf<T>() => typeof(T).ToString();

    sealed record Record<T>(string Type, T Value);
}
