using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Tells whether there is a game to continue.</summary>
public sealed class SaveValidator(GameModeProvider gameMode, HighScoreProvider highScore, GameSaveProvider saves)
{
    /// <summary>Whether a deal of the usual mode was left half-way.</summary>
    public bool IsSaveValid =>
        saves.GetSave(GameSaveKeyProvider.GetRandomSaveKey()) is { GameWasStarted: true } save && save.GameMode == gameMode.DefaultGameMode;

    /// <summary>Whether a run can go on, in the middle of a deal or with its next stage.</summary>
    public bool IsNextStageHighscoreSaveExist =>
        gameMode.DefaultGameMode == GameMode.HighScore && (IsSaveValid || highScore is { CurrentStage: > 1, Finished: false });
}
