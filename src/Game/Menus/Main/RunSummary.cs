using Corvane.Game.Engine;
using Corvane.Game.Session;

namespace Corvane.Game.Menus;

/// <summary>What the main screen tells of the player's run.</summary>
public sealed class RunSummary(
    GameModeProvider gameMode, SaveValidator saveValidator, GameSaveProvider saves, HighScoreProvider highScore, ISuitsModeProvider suits)
{
    public SuitsMode SuitsMode => suits.SuitsMode;

    public bool CanContinue => PlaysRuns ? saveValidator.IsNextStageHighscoreSaveExist : saveValidator.IsSaveValid;

    /// <summary>Whether there is more to lose than a fresh deal: a won stage, points, or a move.</summary>
    public bool HasProgress => CanContinue && (highScore.CurrentStage > 1 || highScore.TotalScore > 0 || SavedDeal is { Stats.MovesCount: > 0 });

    /// <summary>The record for the chosen number of suits; 0 when there is none, or when the saved deal has another number.</summary>
    public int BestScore => !PlaysRuns || (SavedDeal is { } save && save.SuitsMode != SuitsMode) ? 0 : highScore.CurrentHighScore;

    GameSave? SavedDeal => saves.GetSave(GameSaveKeyProvider.GetRandomSaveKey());

    bool PlaysRuns => gameMode.DefaultGameMode == GameMode.HighScore;
}
