/*
 * Rewrites stored settings, records and a saved deal step by step, each step reading what the
 * earlier ones left in the store. PostInitializationMigrate runs the steps in a fixed order, and
 * Once guards each with a flag of its own. The old deal is first turned into a GameSave_v2_10,
 * which later steps look up under SaveKey, and the record passes through several keys until one
 * all-time value remains.
 */
using Corvane.Core;
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Migrates the Klondike game's stored data from version 1.5.2 to 2.11.0, each step once. Spider doesn't use it.</summary>
public sealed class KlondikeMigrations(IDataProvider store, GameSaveProvider saves)
{
    const string RecordKey = "highscore", Draw1Key = "highscoreDraw1", Draw3Key = "highscoreDraw3", AllTimeKey = "highscoreAllTime";

    static string SaveKey => GameSaveKeyProvider.GetRandomSaveKey();

    public void PostInitializationMigrate()
    {
        Once("migration_from_v152_to_v240_completed", ConvertModesAndSave);
        Once("migration_from_v241_to_v250_completed", ConvertStyles);
        Once("migration_from_v260_to_v270_completed", SplitRecord);
        Once("highScore_migrated_2.7.0", JoinRecords);
        Once("migration_from_v290_to_v2100_completed", MakeAllTimeRecord);
        Once("migration_from_v210_to_v211_completed", () => saves.ConvertOldSave(SaveKey));
    }

    void Once(string completedKey, Action step)
    {
        // The flag is set only after the step returns, so a step that throws runs again next time
        // and may meet its own partial results.
        if (store.GetValue(completedKey, false)) return;
        step();
        store.SetValue(completedKey, true);
    }

    void ConvertModesAndSave()
    {
        ConvertMode<DrawMode>("draw_mode", "draw_mode_relaunch");
        ConvertMode<ETypeScore>("scoring_mode", "scoring_mode_relaunch");
        const string oldKey = "klondike";
        if (store.GetValue<GameSave_v1_5_2?>(oldKey, null) is not { } old) return;
        var isDaily = store.GetValue("is_active_daily", false);
        var key = isDaily ? GameSaveKeyProvider.GetDailySaveKey(new DailyGameProvider(store).LastSelectedDate) : old.GameName ?? SaveKey;
        // Deleting comes before writing, so that a new key equal to the old one doesn't lose the
        // converted deal.
        store.Delete<GameSave_v1_5_2>(oldKey);
        store.SetValue(key, new GameSave_v2_10
        {
            GameType = isDaily ? GameType.Daily : GameType.Random,
            GameName = old.GameName,
            LevelNumber = old.LevelNumber,
            Moves = old.Moves,
            Stats = old.Stats,
            Cards = old.Cards,
            IsWin = old.IsWin,
            IsAutoSolveStarted = old.IsAutoSolveStarted,
        });
    }

    /// <summary>A mode used to be a record of one digit, which is the last character before the closing brace.</summary>
    void ConvertMode<T>(params string[] keys) where T : struct, Enum
    {
        // Text ending in "2}" gives 2; text without a digit in that place, or a missing key, gives
        // 0. The cast through object needs an enum whose underlying type is int.
        foreach (var key in keys)
            store.SetValue(key, (T)(object)(store.GetValue(key, "") is [.., >= '0' and <= '9' and var digit, _] ? digit - '0' : 0));
    }

    void ConvertStyles()
    {
        Convert("background_style", 10, style => style is >= 20 and <= 70 && style % 10 == 0 ? style : 10);
        Convert("card_back_style", 170, style => style is >= 10 and <= 220 && style % 10 == 0 ? style : 170);
        // Faces move up by ten: 0 becomes 10 and 40 becomes 50, while 45 or 50 falls back to 10. A
        // second run would shift them again, so this relies on the flag.
        Convert("card_faces_style", 0, style => style is >= 0 and <= 40 && style % 10 == 0 ? style + 10 : 10);

        void Convert(string key, int first, Func<int, int> convert) => store.SetValue(key, convert(store.GetValue(key, first)));
    }

    void SplitRecord()
    {
        store.SetValue(Draw1Key, GetLargest(RecordKey));
        store.Delete<int>(RecordKey);
        if (store.GetValue<GameSave_v2_10?>(SaveKey, null) is not { } save) return;
        save.StartEventSent = true;
        store.SetValue(SaveKey, save);
    }

    void JoinRecords()
    {
        // With 500 for Draw1 and 700 for Draw3, the joint record is 700.
        store.SetValue(RecordKey, GetLargest(RecordKey, Draw1Key, Draw3Key));
        if (store.GetValue<GameSave_v2_10?>(SaveKey, null) is { Stats.Score: > 0 and var score }) store.SetValue("highscore_score_save", score);
    }

    void MakeAllTimeRecord()
    {
        string[] oldKeys = [RecordKey, Draw1Key, Draw3Key];
        // The all-time key takes part in the comparison, so a higher value already there survives,
        // even if the step is repeated after the old keys are gone.
        store.SetValue(AllTimeKey, GetLargest([AllTimeKey, .. oldKeys]));
        Array.ForEach(oldKeys, store.Delete<int>);
    }

    int GetLargest(params string[] keys) => keys.Max(key => store.GetValue(key, 0));
}
