using System.Text;
using System.Text.Json;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Moves saved deals out of the game and into it, as files of one line of JSON.</summary>
public sealed class SaveUnloader(Host host, GamesManager games, GameSaveProvider saves, HighScoreProvider run, CorvaneAbTestsController groups)
{
    readonly LibraryJsonProvider json = new();

    /// <summary>The folder of the dumps.</summary>
    public string Path => host.UserFolder;

    /// <summary>Writes the save of the current deal over its last dump. Returns the file, or null when the deal has no save.</summary>
    public string? Unload()
    {
        if (games.Game is not { SaveKey: { } key } game) return null;

        // The stored save may be a move behind the table.
        saves.SaveGame(game);
        if (saves.GetSave(key) is not { } save) return null;
        var file = new DataFolder(Path).GetPath(key + "_unloaded");
        DataFolder.Replace(file, Encoding.UTF8.GetBytes(json.ToJson(save) + "\n"));
        return file;
    }

    /// <summary>Lets the developer choose a dump, stores it under <paramref name="saveName"/>, and deletes the file. A cancelled choice does nothing.</summary>
    /// <exception cref="InvalidDataException">The file holds no deal that can be played; it stays, and so does the stored game.</exception>
    public async Task LoadRandomSave(string saveName, Action<GameSave> onComplete)
    {
        if (await host.ChooseFile("Load", "Select") is not { } file) return;
        var save = Store(File.ReadLines(file).FirstOrDefault() ?? "", saveName);
        try
        {
            File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Here.Warning($"{file} was loaded, but can't be deleted: {error.Message}");
        }
        onComplete(save);
    }

    /// <summary>Reads a save, completes it, and stores it if it is sound.</summary>
    /// <exception cref="InvalidDataException">The text holds no deal that can be played.</exception>
    public GameSave Store(string text, string saveName)
    {
        var save = Parse(text) ?? throw new InvalidDataException("This is no saved deal.");
        AddMissingFieldsToSave(save);
        save.SaveKey = saveName;
        if (saves.FindDamage(save) is { } damage) throw new InvalidDataException($"This deal can't be played. {damage}");
        saves.SetSave(save);
        return save;
    }

    /// <summary>Makes a save of any mode one that goes on as the run.</summary>
    public void AddMissingFieldsToSave(GameSave save)
    {
        save.AppliedScores = [];
        save.GameWasStarted = true;
        save.StartEventSent = true;
        save.SaveKey = GameSaveKeyProvider.GetRandomSaveKey();
        save.GameType = GameType.Random;
        save.GameMode = save.GameType.ToGameMode(groups.NewLoop);
    }

    /// <summary>Lays a stored save on the table. Left waiting, it would be overwritten by the next save of a run in play.</summary>
    public void Play(GameSave save)
    {
        if (run.Finished) run.Reset();
        games.ContinueGameFromSaveIfPossible(save);

        // The total holds the deal's own points and those of the stages before it, whichever deal it replaces.
        var points = games.Game!.Stats.Score;
        if (run.CurrentStage == 1 || run.TotalScore < points) run.SetTotalScoreDebug(points);
    }

    GameSave? Parse(string text)
    {
        try
        {
            return (GameSave?)json.FromJson(text, typeof(GameSave));
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
