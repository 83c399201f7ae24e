/*
 * Stores a few stage types as JSON strings. The table maps each exact type to one converter, built
 * from a function that reads the text and one that writes it, and the factory hands out that same
 * instance on request. A type derived from one in the table is not matched.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Converts the stage's types to and from their text in settings: colours like "#1C7A63", eases by name, pictures and sounds by path.</summary>
sealed class StageTextConverter : JsonConverterFactory
{
    static readonly Dictionary<Type, JsonConverter> Known = new()
    {
        [typeof(Color)] = new Converter<Color>(Color.Parse, color => color.ToString()),
        [typeof(Ease)] = new Converter<Ease>(Ease.Named, ease => ease.Name),
        [typeof(Picture)] = new Converter<Picture>(Picture.Load, picture => picture.ToString()),
        [typeof(Clip)] = new Converter<Clip?>(Clip.Load, clip => clip?.ToString() ?? ""),
    };

    public static bool Knows(Type type) => Known.ContainsKey(type);

    public override bool CanConvert(Type type) => Knows(type);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) => Known[type];

    sealed class Converter<T>(Func<string, T> read, Func<T, string> write) : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            try
            {
                // GetString gives null for a null token and throws InvalidOperationException for a
                // number.
                return read(reader.GetString() ?? "");
            }
            catch (Exception error) when (error is InvalidOperationException or FormatException or ArgumentException)
            {
                // IJsonProvider.TryFromJson catches JsonException but not FormatException, which
                // would otherwise pass through it.
                throw new JsonException(error.Message, error);
            }
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteStringValue(write(value));
    }
}
