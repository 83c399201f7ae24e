using System.Text;
using System.Text.Json;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>The rules documents by their names: those saved as files, and behind them the built-in games.</summary>
public sealed class RulesLibrary(Stage stage)
{
    public const string RulesExtension = ".json";

    readonly EngineJsonProvider json = new();

    /// <summary>The folder of the saved documents.</summary>
    public string PrePath { get; } = Path.Combine(stage.Host.UserFolder, "GameEditorData");

    /// <summary>The names of the saved documents, in alphabetical order.</summary>
    public IEnumerable<string> SavedNames => !Directory.Exists(PrePath) ? [] : Directory.EnumerateFiles(PrePath)
        .Where(file => Path.GetExtension(file).Equals(RulesExtension, StringComparison.InvariantCultureIgnoreCase))
        .Select(file => Path.GetFileNameWithoutExtension(file))
        .Order(StringComparer.InvariantCultureIgnoreCase);

    /// <summary>Whether a name can be a file's on every system, and stays inside the folder.</summary>
    public static bool IsValidName(string name) => !string.IsNullOrWhiteSpace(name) && !name.Contains("..") && name.All(DataFolder.IsAllowedInName);

    /// <summary>Returns the saved document, else the built-in game of that name, else null. A saved document may be unfinished.</summary>
    public CorvaneGameSetupData? Find(string name) => ReadFile(name) ?? (RulePresets.Names.Contains(name) ? RulePresets.Load(name, json) : null);

    /// <summary>Whether there is a saved document of this name that can't be read; a built-in game then takes its place.</summary>
    public bool IsUnreadable(string name) => SavedNames.Contains(name) && ReadFile(name) == null;

    /// <summary>Whether a document of this name takes the place of a saved one or of a built-in game.</summary>
    public bool IsTaken(string name) => RulePresets.Names.Contains(name) || (IsValidName(name) && File.Exists(GetPath(name)));

    /// <summary>Writes a document, replacing any of that name. Returns false, and logs why, when the file can't be written.</summary>
    /// <exception cref="ArgumentException">The name is not valid.</exception>
    public bool Save(string name, CorvaneGameSetupData document)
    {
        if (!IsValidName(name)) throw new ArgumentException($"\"{name}\" is no name for a document.", nameof(name));
        try
        {
            Directory.CreateDirectory(PrePath);
            DataFolder.Replace(GetPath(name), Encoding.UTF8.GetBytes(json.ToJson(document)));
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            stage.Log.Error(error, GetPath(name));
            return false;
        }
    }

    /// <summary>Saves a built-in game, with its layouts, as a document of its own name.</summary>
    public bool SavePreset(string name) => Save(name, RulePresets.Load(name, json));

    CorvaneGameSetupData? ReadFile(string name)
    {
        if (!IsValidName(name) || !File.Exists(GetPath(name))) return null;
        try
        {
            return Parse(File.ReadAllText(GetPath(name)));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            stage.Log.Warning($"{GetPath(name)} can't be read: {error.Message}");
            return null;
        }
    }

    /// <exception cref="ArgumentException">The text is no document that the editor could show.</exception>
    CorvaneGameSetupData Parse(string text)
    {
        var document = json.FromJson<CorvaneGameSetupData>(text);
        if (HoldsWhatIsNeverWritten(text)) throw new ArgumentException("It holds a null, or a number that is too large.");

        var rules = document.GameRules;
        var hasAllRows = Enum.GetValues<ColumnType>().All(type => rules.SingleCardMatrix.HasRow(type) && rules.StackMatrix.HasRow(type));
        return hasAllRows ? document : throw new ArgumentException("A placement matrix lacks a row.");
    }

    /// <summary>The JSON provider lets a null through as an item of a list, and reads as infinity what no <see cref="float"/> holds.</summary>
    static bool HoldsWhatIsNeverWritten(string text)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text));
        while (reader.Read())
            if (reader.TokenType == JsonTokenType.Null || (reader.TokenType == JsonTokenType.Number && float.IsInfinity(reader.GetSingle()))) return true;
        return false;
    }

    string GetPath(string name) => Path.Combine(PrePath, name + RulesExtension);
}
