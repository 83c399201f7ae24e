using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;
using Corvane.Ui;

namespace Corvane.Workshop.Texts;

/// <summary>Keeps the texts of all languages in order, and adds new ones from a table.</summary>
static partial class TextsCommand
{
    static readonly string Folder = Path.Combine("assets", "texts");

    /// <summary>
    /// Without a table, sorts the files. Its first line names the languages, each further one has a key and its texts;
    /// the columns stand apart by "|", "=" repeats the text before, and "^" is a place where Thai or Japanese may break a line.
    /// </summary>
    public static int Run(string? table)
    {
        var files = Directory.GetFiles(Folder, "*.json").ToDictionary(file => Path.GetFileNameWithoutExtension(file), Read);
        string[][] rows = table == null ? [] : [.. File.ReadLines(table).Where(line => line.Contains('|')).Select(line => line.Split('|', StringSplitOptions.TrimEntries))];
        foreach (var row in rows.Skip(1))
        {
            if (row.Length != rows[0].Length) throw new FormatException($"\"{row[0]}\" has {row.Length - 1} texts for {rows[0].Length - 1} languages.");
            for (var i = 1; i < row.Length; i++)
            {
                if (row[i] == "=") row[i] = row[i - 1];
                if (!files.TryGetValue(rows[0][i], out var texts)) files[rows[0][i]] = texts = new(StringComparer.Ordinal);
                texts[row[0]] = UnbrokenSpace().Replace(row[i].Replace("\\n", "\n").Replace('^', '\u200B'), "\u00A0");
            }
        }
        foreach (var (language, texts) in files) File.WriteAllText(Path.Combine(Folder, language + ".json"), Write(texts));
        var keys = files.Values.SelectMany(texts => texts.Keys).Distinct().Order(StringComparer.Ordinal).ToList();
        foreach (var (language, texts) in files)
            foreach (var key in keys.Except(texts.Keys))
                Console.WriteLine($"{language} lacks {key}");
        Console.WriteLine($"{keys.Count} texts in {files.Count} languages");
        return 0;
    }

    static SortedDictionary<string, string> Read(string file) =>
        new(JsonSerializer.Deserialize<LocalizationData>(File.ReadAllText(file))!.LocalizationList.ToDictionary(item => item.Key, item => item.Value), StringComparer.Ordinal);

    static string Write(SortedDictionary<string, string> texts) => new StringBuilder("{\n  \"LocalizationList\": [\n    ")
        .AppendJoin(",\n    ", texts.Select(text => $"{{\"Key\": {Quote(text.Key)}, \"Value\": {Quote(text.Value)}}}"))
        .Append("\n  ]\n}\n").ToString();

    /// <summary>Quotes a text as JSON: letters stay as they are, and special spaces become escapes.</summary>
    static string Quote(string text) =>
        $"\"{JavaScriptEncoder.UnsafeRelaxedJsonEscaping.Encode(text).Replace("\u200B", "\\u200B").Replace("\u00A0", "\\u00A0")}\"";

    /// <summary>The spaces at which no line may break: before a French punctuation mark or a dash, and after a short Russian preposition or conjunction.</summary>
    [GeneratedRegex(@" (?=[?!:;…—])|(?<=\b(а|без|во?|для|до|за|из?|к|на|не|но|об?|от|по|со?|у)) ", RegexOptions.IgnoreCase)]
    private static partial Regex UnbrokenSpace();
}
