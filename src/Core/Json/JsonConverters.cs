/*
 * Gives byte arrays and enumerations a JSON form of their own in place of the serializer's
 * defaults. The serializer hands over a reader standing on the first token of a value and expects
 * it back on the last one. Byte arrays have a single converter, whereas enumerations go through a
 * factory that makes one per type. Input that does not fit ends in a JsonException.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Corvane.Core;

/// <summary>Writes bytes as an array of numbers that people can edit, and reads Base64 text as well.</summary>
sealed class ByteArrayConverter : JsonConverter<byte[]>
{
    public override byte[] Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.String) return reader.GetBytesFromBase64();
        if (reader.TokenType != JsonTokenType.StartArray) throw new JsonException("Expected an array of bytes.");
        var bytes = new List<byte>();
        // The loop leaves the reader on the closing bracket, as the serializer requires.
        while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
        {
            // The token type is tested first because TryGetByte throws on anything but a number.
            // 256, -1 and 1.5 are refused.
            if (reader.TokenType != JsonTokenType.Number || !reader.TryGetByte(out var value)) throw new JsonException("Expected a byte.");
            bytes.Add(value);
        }
        return [.. bytes];
    }

    public override void Write(Utf8JsonWriter writer, byte[] value, JsonSerializerOptions options)
    {
        writer.WriteStartArray();
        foreach (var item in value)
            writer.WriteNumberValue(item);
        writer.WriteEndArray();
    }
}

/// <summary>Writes an enumeration as its number and reads its number or a value's name.</summary>
sealed class EnumNumberConverter : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsEnum;

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(type))!;

    sealed class Converter<T> : JsonConverter<T> where T : struct, Enum
    {
        static readonly bool Unsigned = Enum.GetUnderlyingType(typeof(T)) == typeof(ulong);

        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType == JsonTokenType.String) return Parse(reader.GetString());
            // Signed comes first, so -1 can be read. A number above 9223372036854775807 is left to
            // the unsigned attempt below, and 1.5 fails both.
            if (reader.TokenType == JsonTokenType.Number && reader.TryGetInt64(out var number)) return (T)Enum.ToObject(type, number);
            if (reader.TokenType == JsonTokenType.Number && reader.TryGetUInt64(out var large)) return (T)Enum.ToObject(type, large);
            throw new JsonException($"Expected a value of {type.Name}.");
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options)
        {
            // Convert.ToInt64 would overflow for a ulong value above 9223372036854775807.
            if (Unsigned)
                writer.WriteNumberValue(Convert.ToUInt64(value, CultureInfo.InvariantCulture));
            else
                writer.WriteNumberValue(Convert.ToInt64(value, CultureInfo.InvariantCulture));
        }

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Parse(reader.GetString());

        /// <summary>
        /// Dictionary keys are written by name. A value without a name gives its digits, such as
        /// "7", which Parse accepts as well.
        /// </summary>
        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WritePropertyName(value.ToString());

        static T Parse(string? text) => Enum.TryParse<T>(text, ignoreCase: true, out var value)
            ? value
            : throw new JsonException($"\"{text}\" is no value of {typeof(T).Name}.");
    }
}
