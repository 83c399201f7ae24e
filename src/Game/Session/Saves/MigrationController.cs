using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>Migrates the stored data of version 1.1.0, once.</summary>
public sealed class MigrationController(IDataProvider dataProvider, Preferences preferences)
{
    const string CompletedKey = "migration_from_v110_to_v120_completed";
    const string SoundsKey = "sounds_enabled";

    bool IsCompleted => dataProvider.GetValue(CompletedKey, false);

    /// <summary>Must run before any service reads its settings.</summary>
    public void BeforeInitializationMigrate()
    {
        // Sound used to be a number. The text that takes its place reads as 1 here, so that a second run leaves it alone.
        if (IsCompleted || preferences.GetNumber(SoundsKey, 1) != 0) return;
        preferences.Delete(SoundsKey);
        dataProvider.SetValue(SoundsKey, false);
    }

    /// <summary>Must run when the records are loaded, and before a deal is begun.</summary>
    public void PostInitializationMigrate(GameSaveProvider saves, HighScoreProvider highScore)
    {
        if (IsCompleted) return;
        saves.ConvertOldSave(GameSaveKeyProvider.GetHighScoreSaveKey());
        highScore.Migrate110To120();
        dataProvider.SetValue(CompletedKey, true);
    }
}
