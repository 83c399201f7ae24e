using Corvane.Core;
using Corvane.Game.Shell;

namespace Corvane.Game.Session;

/// <summary>Reads the three tables of a database of Klondike deals. None ships with this game.</summary>
public sealed class KlondikeLevels(string path, EventManagerCorvane events)
{
    /// <summary>The deals of the days are filed under this year, and are the same in every other.</summary>
    const int DailyYear = 2017;

    readonly LevelFile file = new(path);

    /// <summary>Copies the packaged database into the player's folder, once for each version of the game, and returns the copy's path.</summary>
    public static string Install(string packagedPath, string userFolder, IDataProvider store, string version)
    {
        const string versionKey = "db_version";
        var copy = Path.Combine(userFolder, "corvane_db_originale.db");
        if (!File.Exists(copy) || store.GetValue(versionKey, "") != version) File.Copy(packagedPath, copy, overwrite: true);
        store.SetValue(versionKey, version);
        return copy;
    }

    /// <summary>A numbered deal, or the encrypted default in plain text when there is no such deal.</summary>
    public string GetLevel(int id, string defaultInfo) =>
        VIVeri.DecryptString(file.Find("SELECT id, info FROM Levels WHERE id = $key", id)?.Text ?? defaultInfo);

    /// <summary>A deal for random play and runs, or "" when there is none. Its stored text ends in a separator.</summary>
    public string GetRandomLevel(int id)
    {
        if (file.Find("SELECT id, date FROM RandomLevels WHERE id = $key", id) is { } row) return row.Text[..^1];
        events.SendGameDataError(ErrorSource.ContentFile, ErrorType.InvalidValue, "level_id", $"level not found id = {id}");
        return "";
    }

    /// <summary>Adds deals for random play, which get the next ids; does nothing when the file is missing.</summary>
    public void SaveLevels(IEnumerable<string> levels)
    {
        if (!File.Exists(path)) return;
        file.Import(
            "CREATE TABLE IF NOT EXISTS RandomLevels (id INTEGER PRIMARY KEY AUTOINCREMENT, date TEXT)",
            "INSERT INTO RandomLevels (date) VALUES ($text)",
            levels);
    }

    /// <summary>The deal of a day with its id, or "" with -1.</summary>
    public (string Text, int Id) GetDailyChallenge(DateTime date) =>
        file.Find("SELECT id, data FROM DailyChallenge WHERE dateymd = $key", DailyYear * 10000 + date.Month * 100 + date.Day) is { } row
            ? (VIVeri.DecryptString(row.Text), row.Id)
            : ("", -1);
}
