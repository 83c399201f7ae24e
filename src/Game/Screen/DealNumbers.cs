/*
 * Feeds the score, time and moves of the deal into the HUD, and in a high score run also the stage
 * and the next record. OnCreated subscribes to the sources and then calls ShowAll once, since the
 * events tell only of later changes. A change of language runs ShowAll again to format the numbers
 * anew, while a new total goes through ShowScore, which also looks up the record again.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Keeps the numbers above the table in step with the deal and its run.</summary>
public sealed class DealNumbers : Component
{
    readonly CoreGameController controller = ProjectContext.Require<CoreGameController>();
    readonly IScoreProvider score = ProjectContext.Require<IScoreProvider>();
    readonly HighScoreProvider run = ProjectContext.Require<HighScoreProvider>();
    readonly LocalizationController texts = LocalizationController.Instance!;

    public required GameHud Hud { get; init; }

    bool IsRun => controller.Game.GameMode == GameMode.HighScore;

    protected override void OnCreated()
    {
        score.OnTotalScoreChanged += ShowScore;
        controller.OnSecondsChanged += Hud.Time.Show;
        controller.MoveExecutor.OnMovesCountChanged += Hud.MovesMade.Show;
        texts.OnLanguageChange += ShowAll;
        if (IsRun)
        {
            var groups = ProjectContext.Require<CorvaneAbTestsController>();
            Hud.Time.Note = groups.TimeLowersScore ? GetMultiplier : null;
            Hud.MovesMade.Note = groups.MovesLowerScore ? GetMultiplier : null;
            // Read once: ShowAll leaves the stage alone, so a later change of CurrentStage is not
            // picked up here.
            Hud.StageText.Says("newloop_stage", run.CurrentStage);
        }
        ShowAll();
    }

    protected override void OnDestroyed()
    {
        // These outlive the scene; the deal's controller goes with it.
        score.OnTotalScoreChanged -= ShowScore;
        texts.OnLanguageChange -= ShowAll;
    }

    void ShowAll()
    {
        Hud.Score.Show(score.TotalScore);
        Hud.Time.Show(controller.Game.Stats.TimeInSeconds);
        Hud.MovesMade.Show(controller.Game.Stats.MovesCount);
        ShowRecord();
    }

    void ShowScore(int total)
    {
        Hud.Score.CountTo(total);
        ShowRecord();
    }

    void ShowRecord()
    {
        if (!IsRun) return;
        var record = run.GetNextHighScore(out var period);
        // A record of 0 gives an empty text, which hides the caption. For all time the run's own
        // total takes over once it is higher: with a record of 5000 and a total of 5200, it shows
        // 5200.
        Hud.ShowRecord(
            record == 0 ? ""
            : period == HighScorePeriod.AllTime ? texts.GetText("common_best", Math.Max(record, run.TotalScore))
            : $"{texts.GetText(CorvaneLocalKeys.TargetHighscoreKeys[period].Target)} {texts.NumberFormatter.FormatNumber(record)}",
            run.IsHighScoreBeaten(period));
    }

    /// <summary>What points are worth now, where that changes during a deal.</summary>
    string GetMultiplier() =>
        "×" + texts.NumberFormatter.FormatNumber(ProjectContext.Require<IScoreFacade>().CurrentScoreTotalMultiplier, "0.#");
}
