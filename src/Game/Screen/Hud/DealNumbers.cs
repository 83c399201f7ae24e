using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>
/// Keeps the numbers above the table in step with the deal. A run shows its stage and score, and time or moves only where they
/// lower its points; any other deal shows score, time and moves. The record belongs to the celebrations.
/// </summary>
public sealed class DealNumbers(
    HudStats stats,
    CoreGameController controller,
    IScoreProvider score,
    IScoreFacade scoring,
    HighScoreProvider run,
    IScoringGroups groups,
    ILocalizationController texts) : Component
{
    protected override void OnCreated()
    {
        var game = controller.Game;
        var isRun = game.GameMode == GameMode.HighScore;
        stats.StageNumber.Object.Active = isRun;
        stats.Time.Object.Active = !isRun || groups.TimeLowersScore;
        stats.MovesMade.Object.Active = !isRun || groups.MovesLowerScore;
        if (isRun) stats.Time.Note = stats.MovesMade.Note = GetMultiplier;
        if (game is { GameMode: GameMode.Random or GameMode.HighScore, ScoreMode: ETypeScore.Prank }) stats.Score.Label.Says("win_screen_score_prank");

        stats.StageNumber.Show(run.CurrentStage);
        stats.Score.Show(score.TotalScore);
        stats.Time.Show(game.Stats.TimeInSeconds);
        stats.MovesMade.Show(game.Stats.MovesCount);

        score.OnTotalScoreChanged += stats.Score.CountTo;
        controller.OnSecondsChanged += stats.Time.Show;
        controller.MoveExecutor.OnMovesCountChanged += stats.MovesMade.Show;
        texts.OnLanguageChange += Refresh;
    }

    protected override void OnDestroyed()
    {
        score.OnTotalScoreChanged -= stats.Score.CountTo;
        controller.OnSecondsChanged -= stats.Time.Show;
        controller.MoveExecutor.OnMovesCountChanged -= stats.MovesMade.Show;
        texts.OnLanguageChange -= Refresh;
    }

    void Refresh()
    {
        foreach (var stat in stats.All) stat.Refresh();
    }

    string GetMultiplier() => "×" + texts.NumberFormatter.FormatNumber(scoring.CurrentScoreTotalMultiplier, "0.#");
}
