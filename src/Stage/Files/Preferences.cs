using System.Diagnostics;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Corvane.Stages;

/// <summary>A persistent key-value store of strings and integers, in one readable JSON file.</summary>
public sealed class Preferences
{
    /// <summary>Seconds from a change to its write; short, so that a killed program loses little.</summary>
    const double SaveDelay = 0.5;

    /// <summary>Seconds that all saves of a program that ends have together to outlast a busy file.</summary>
    const double LastSeconds = 5;

    static readonly JsonWriterOptions readable = new() { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly Stage stage;
    readonly string path;
    readonly Stopwatch ending = new();
    readonly SortedDictionary<string, object> values = new(StringComparer.Ordinal);
    Task writing = Task.CompletedTask;
    bool changed, saveIsDue;
    volatile bool lastWriteFailed;
    volatile int saves;

    internal Preferences(Stage stage, string folder)
    {
        this.stage = stage;
        path = Path.Combine(folder, "preferences.json");
        if (!Read(path)) Read(OldPath);
    }

    /// <summary>Raised on the main thread when the file can't be written, as on a full disk; not again until a write has succeeded.</summary>
    public event Action? SaveFailed;

    public IReadOnlyCollection<string> Keys => values.Keys;

    /// <summary>The text under a key; <paramref name="missing"/> when there is none, or a number.</summary>
    public string GetText(string key, string missing = "") => values.TryGetValue(key, out var value) && value is string text ? text : missing;

    /// <summary>The number under a key; <paramref name="missing"/> when there is none, or a text.</summary>
    public int GetNumber(string key, int missing = 0) => values.TryGetValue(key, out var value) && value is int number ? number : missing;

    public void SetText(string key, string value) => Set(key, value);

    public void SetNumber(string key, int value) => Set(key, value);

    public bool Has(string key) => values.ContainsKey(key);

    public void Delete(string key)
    {
        if (values.Remove(key)) Changed();
    }

    public void DeleteAll()
    {
        values.Clear();
        Changed();
    }

    /// <summary>Starts writing now what would otherwise be written shortly.</summary>
    public void Save()
    {
        if (!changed && !lastWriteFailed) return;

        changed = false;
        // With years of saved deals the texts are megabytes long: a frame only lists them.
        KeyValuePair<string, object>[] entries = [.. values];
        var save = ++saves;
        if (!stage.Host.FlushesToDisk)
        {
            Write(entries);
            return;
        }
        writing = writing.ContinueWith(_ =>
        {
            // Saves pile up behind a busy file, and only the latest is worth the wait.
            if (save == saves) Write(entries);
        }, TaskScheduler.Default);
    }

    /// <summary>Saves, and returns only when the file is written.</summary>
    internal void SaveAndWait()
    {
        Save();
        writing.Wait();
    }

    /// <summary>Gives the saves that follow more time, since the program ends and nothing can be saved later.</summary>
    internal void BeginEnd() => ending.Start();

    string OldPath => path + ".old";

    void Set(string key, object value)
    {
        if (values.TryGetValue(key, out var old) && old.Equals(value)) return;
        values[key] = value;
        Changed();
    }

    void Changed()
    {
        changed = true;
        if (saveIsDue) return;
        saveIsDue = true;
        stage.Routines.Run(SaveShortly());
    }

    IEnumerator<Wait> SaveShortly()
    {
        yield return Wait.RealSeconds(SaveDelay);
        saveIsDue = false;
        Save();
    }

    /// <summary>Written and read by hand: the serializer's reflection would add a tenth of a second to each start.</summary>
    static void WriteJson(Stream file, KeyValuePair<string, object>[] entries)
    {
        using var json = new Utf8JsonWriter(file, readable);
        json.WriteStartObject();
        foreach (var (key, value) in entries)
        {
            if (value is int number) json.WriteNumber(key, number);
            else json.WriteString(key, (string)value);
            // In one piece the text would be megabytes of garbage, and collecting those holds up the frames.
            json.Flush();
        }
        json.WriteEndObject();
    }

    /// <summary>Writes a temporary file and renames it, so that a crash always leaves one whole file.</summary>
    void Write(KeyValuePair<string, object>[] entries)
    {
        try
        {
            // The player may have moved or deleted the folder while the program runs.
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            var aside = path + ".new";
            using (var file = File.Create(aside))
            {
                WriteJson(file, entries);
                file.Flush(stage.Host.FlushesToDisk);
            }
            BusyFile.Outlast(() => PutInPlace(aside), ending.IsRunning ? LastSeconds - ending.Elapsed.TotalSeconds : 1);
            lastWriteFailed = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (lastWriteFailed) return;

            lastWriteFailed = true;
            stage.Log.Error($"Preferences can't be written to {path}: {error.Message}");
            stage.Post(() => SaveFailed?.Invoke());
        }
    }

    /// <summary>Replaces the file and keeps the one before, unless another program holds that: it is worth less than the new one.</summary>
    void PutInPlace(string aside)
    {
        // Without a file to replace, .NET deletes the one before on Linux, and that may be all there is.
        if (File.Exists(path))
        {
            try
            {
                File.Replace(aside, path, OldPath);
                return;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // What follows needs only one of the two files.
            }
        }
        File.Move(aside, path, overwrite: true);
    }

    bool Read(string file)
    {
        if (!Path.Exists(file)) return false;
        var text = Open(file);
        try
        {
            using var kept = JsonDocument.Parse(text);
            if (kept.RootElement.ValueKind != JsonValueKind.Object) throw new JsonException("It holds no keys.");
            foreach (var entry in kept.RootElement.EnumerateObject())
            {
                var value = entry.Value;
                values[entry.Name] = value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out var number) ? number : value.ToString();
            }
            return true;
        }
        // Half a surrogate pair is well-formed JSON, and fails only when it is read as a text.
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            values.Clear();
            stage.Log.Warning($"{file} can't be read and is set aside: {error.Message}");
            SetAside(file);
            return false;
        }
    }

    /// <summary>Reads a file's text. One that can't be opened may be whole, and to go on without it would replace it.</summary>
    static string Open(string file)
    {
        try
        {
            var text = "";
            BusyFile.Outlast(() => text = File.ReadAllText(file));
            return text;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new IOException($"{file}, which holds the player's progress, can't be opened. {error.Message}", error);
        }
    }

    void SetAside(string file)
    {
        try
        {
            BusyFile.Outlast(() => File.Move(file, $"{file}.damaged-{stage.Host.Now:yyyyMMdd-HHmmss}", overwrite: true));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            stage.Log.Warning($"{file} can't be moved either: {error.Message}");
        }
    }
}
