using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>Keeps deals in the player's store.</summary>
public sealed class GameSaveProvider(IDataProvider dataProvider, GameRules rules, IScoringGroups groups)
{
    const string DamagedSuffix = "_damaged";

    readonly SaveCheck check = new(rules);

    /// <summary>Raised with every save of a deal in play.</summary>
    public event Action<GameSave>? GameSaved;

    /// <summary>The deal under the key, or null. One that can't be played is set aside, as its text under another key, so that a new one can be dealt.</summary>
    public GameSave? GetSave(string saveKey)
    {
        var save = Read(saveKey);
        if (save == null || check.FindDamage(save, saveKey) is not { } damage) return save;
        Log.Here.Warning($"The saved game \"{saveKey}\" was set aside: {damage}");
        dataProvider.SetValue(saveKey + DamagedSuffix, dataProvider.GetValue(saveKey, ""));
        DeleteSave(saveKey);
        return null;
    }

    /// <summary>Saves the deal under its own key while it is being played; before and after that it does nothing.</summary>
    public void SaveGame(CorvaneGame game)
    {
        if (game.State is GameState.Prepare or GameState.Finished) return;
        var save = GameSave.CreateFrom(game);
        dataProvider.SetValue(game.SaveKey!, save);
        game.LastTimeSaved = game.Stats.TimeInSeconds;
        GameSaved.Raise(save);
    }

    /// <summary>Returns why a save from elsewhere can't be continued, or null when it can.</summary>
    public string? FindDamage(GameSave save) => save.Cards is { Length: > 0 } ? check.FindDamage(save, save.SaveKey ?? "") : "It holds no cards.";

    public void SetSave(GameSave save) => dataProvider.SetValue(save.SaveKey!, save);

    public void DeleteSave(string saveKey) => dataProvider.Delete<GameSave>(saveKey);

    /// <summary>Replaces a save of version 2.10 by one of today's form. One that has this form already, and so knows its key, stays.</summary>
    public void ConvertOldSave(string saveKey)
    {
        if (dataProvider.GetValue<GameSave?>(saveKey, null) is { SaveKey: not null }) return;
        if (dataProvider.GetValue<GameSave_v2_10?>(saveKey, null) is { } old) SetSave(Convert(old, saveKey));
    }

    GameSave? Read(string saveKey)
    {
        var save = dataProvider.GetValue<GameSave?>(saveKey, null);
        // Version 2.10 is known by what it lacks, and by names that it alone has.
        if (save is { SaveKey: null, AppliedScores: null } && dataProvider.GetValue<GameSave_v2_10?>(saveKey, null) is { } old
            && (old.GameName + old.GameStartPlacement).Length > 0)
            save = Convert(old, saveKey);
        if (save != null && string.IsNullOrEmpty(save.SaveKey)) save.SaveKey = saveKey;
        return save;
    }

    GameSave Convert(GameSave_v2_10 old, string saveKey)
    {
        var save = GameSave.CreateFrom(old, dataProvider.GetValue("draw_mode", DrawMode.Draw1), groups.NewLoop);
        save.SaveKey = saveKey;
        return save;
    }
}
