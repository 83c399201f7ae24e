using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;

namespace Corvane.Game.Screen;

/// <summary>Whether a run has set a record, and what its results say and report for that.</summary>
public sealed record RunOutcome(bool IsRecord, string TitleKey)
{
    /// <summary>The screen's id, and its type in analytics.</summary>
    public string Name => IsRecord ? "new_highscore" : "no_highscore";

    /// <summary>Where the next run is reported to have been started.</summary>
    public string NewGamePlacement => Name + "_screen";

    public SoundType Sound => IsRecord ? SoundType.WinScreenHighscore : SoundType.WinScreenNoHighscore;

    /// <summary>Judges by the all-time record alone; to equal it is enough.</summary>
    public static RunOutcome OfAllTime(HighScoreProvider run) => run.TotalScore >= run.GetCachedHighScoreForPeriod(HighScorePeriod.AllTime)
        ? new(true, "win_screen_new_record")
        : new(false, "game_score");

    /// <summary>Names the longest period whose record was passed, or set for the first time.</summary>
    public static RunOutcome OfLongestPeriod(HighScoreProvider run)
    {
        foreach (var period in HighScoreProvider.Periods)
            if (run.IsHighScoreBeatenAnalytics(period)) return new(true, CorvaneLocalKeys.TargetHighscoreKeys[period].Title);
        return new(false, "win_screen_title_game_completed");
    }

    /// <summary>Shows the title, the total, the deal's number, and for a record its crown and rays.</summary>
    public void ShowOn(ResultsLayout layout, ResultsServices services)
    {
        layout.Head.Show(TitleKey, services.Format(services.HighScore.TotalScore), IsRecord ? "crown" : null, isGold: IsRecord);
        layout.Head.ShowDealNumber(services.Game.LevelNumber);
        layout.Background.HasRays = IsRecord;
    }
}
