using System.Text.Encodings.Web;
using System.Text.Json;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>
/// Writes analytics events to a local file, one line of JSON each.
/// The file never leaves the machine. When it is full it replaces the previous backup.
/// </summary>
sealed class EventFile(string path)
{
    const long FullBytes = 1 << 20;

    static readonly JsonWriterOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public void Add(DateTimeOffset time, string eventId, string json = "{}")
    {
        using var line = new MemoryStream();
        using (var writer = new Utf8JsonWriter(line, Readable))
        {
            writer.WriteStartObject();
            writer.WriteString("time", time);
            writer.WriteString("event", eventId);
            writer.WritePropertyName("values");
            WriteValues(writer, json);
            writer.WriteEndObject();
        }
        line.WriteByte((byte)'\n');
        try
        {
            if (new FileInfo(path) is { Exists: true, Length: > FullBytes }) File.Move(path, path + ".old", overwrite: true);
            File.AppendAllBytes(path, line.ToArray());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Here.Warning($"An event can't be written: {error.Message}");
        }
    }

    static void WriteValues(Utf8JsonWriter writer, string json)
    {
        try
        {
            using var values = JsonDocument.Parse(json);
            values.RootElement.WriteTo(writer);
        }
        catch (JsonException)
        {
            writer.WriteStringValue(json);
        }
    }
}
