using System.Text.Encodings.Web;
using System.Text.Json;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>
/// Writes analytics events to a local file, one line of JSON each.
/// The file never leaves the machine. When it is full it replaces the previous backup.
/// </summary>
sealed class EventFile(string path, Stage stage)
{
    const long FullBytes = 1 << 20;

    /// <summary>How long quitting waits for a busy disk. Progress would be worth a longer wait, events aren't.</summary>
    static readonly TimeSpan LongestQuit = TimeSpan.FromSeconds(10);

    static readonly JsonWriterOptions Readable = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    Task writing = Task.CompletedTask;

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
        var bytes = line.ToArray();
        if (stage.Host.FlushesToDisk) writing = writing.ContinueWith(_ => Append(bytes), TaskScheduler.Default);
        else Append(bytes);
    }

    /// <summary>Returns when all events are in the file.</summary>
    public void Finish() => writing.Wait(LongestQuit);

    void Append(byte[] line)
    {
        try
        {
            if (new FileInfo(path) is { Exists: true, Length: > FullBytes }) File.Move(path, path + ".old", overwrite: true);
            File.AppendAllBytes(path, line);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            stage.Log.Warning($"An event can't be written: {error.Message}");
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
