/*
 * Builds the name and value pairs that describe a deal, reading the counters and high-score state
 * at each call, so the values are those of that moment. The groups nest: Game adds the mode to
 * Deal, which adds category and content type to Counts. Groups about a high-score run are empty in
 * other modes, so callers can join them to the rest without a check.
 */
using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>The groups of parameters that the analytics events of a deal share.</summary>
public sealed class DealParameters(
    GamesManager games, GameModeProvider gameMode, HighScoreProvider highScore, HighscoreSecondChanceProvider secondChance,
    OrientationProvider orientation, StartCountProvider startCount, FinishedCountProvider finishedCount, TryCountProvider tryCount)
{
    public CorvaneGame? CurrentGame => games.Game;

    public GameMode CurrentMode => gameMode.CurrentGameMode;

    public bool HasPeriodRecords => highScore.NhsEnabled;

    public (string, object) Started => ("game_number_open", startCount.Count);

    public (string, object) Completed => ("game_number_complete", finishedCount.Count);

    public (string, object) Landscape => ("landscape", orientation.CurrentOrientation == LumoScreenOrientation.Landscape ? 1 : 0);

    /// <summary>
    /// Modes that map to the same game type share one value; only the high-score mode has its own.
    /// </summary>
    public static (string, object) Mode(GameMode mode) =>
        ("mode", mode == GameMode.HighScore ? "highscore" : mode.ToGameType().ToString().ToLowerInvariant());

    public static (string, object) Placement(CorvaneGame game) => ("placement", game.GameStartPlacement ?? "");

    public static (string, object) Category(CorvaneGame game) => ("category", SpiderLevelsConstants.GetSuitsString(game.LevelNumber));

    /// <summary>
    /// Both high-score kinds of scoring are reported as one value.
    /// </summary>
    public static (string, object) ContentType(CorvaneGame game) => ("content_type",
        game.ScoreMode is ETypeScore.HighScore or ETypeScore.SpiderHighScore ? "highscore" : game.ScoreMode.ToString().ToLowerInvariant());

    public (string, object)[] Counts(CorvaneGame game) => [("content_id", game.LevelNumber), Started, Completed];

    public (string, object)[] Deal(CorvaneGame game) => [.. Counts(game), Category(game), ContentType(game)];

    public (string, object)[] Game(CorvaneGame game) => [.. Deal(game), Mode(game.GameMode)];

    public (string, object)[] Run(CorvaneGame game) => IsRun(game) ? [("progress", highScore.CurrentStage), ("try_num", tryCount.Count)] : [];

    /// <summary>
    /// The flag of 1 or 0 is multiplied by the score: a total of 4200 is sent as 4200 if it beats
    /// the all-time record, otherwise as 0.
    /// </summary>
    public (string, object)[] NewRecord(CorvaneGame game) =>
        IsRun(game) ? [("new_highscore", Beaten(HighScorePeriod.AllTime) * highScore.TotalScore)] : [];

    public (string, object)[] BeatenFlags(CorvaneGame game)
    {
        // Without period records even the all-time flag is left out, though NewRecord still
        // reports it.
        if (!IsRun(game) || !HasPeriodRecords) return [];
        return
        [
            ("best_score", Beaten(HighScorePeriod.AllTime)), ("best_score_daily", Beaten(HighScorePeriod.Day)),
            ("best_score_weekly", Beaten(HighScorePeriod.Week)), ("best_score_monthly", Beaten(HighScorePeriod.Month)),
        ];
    }

    /// <summary>
    /// Gives 1 only if the provider says that the chance is used and this game doesn't; if both say
    /// so, it gives 0. The parameter is absent while second chances are disabled.
    /// </summary>
    public (string, object)[] SecondChance(CorvaneGame game) => IsRun(game) && secondChance.SecondChanceEnabled
        ? [("second_chance", secondChance.SecondChanceUsed && !game.SecondChanceUsed ? 1 : 0)]
        : [];

    static bool IsRun(CorvaneGame game) => game.GameMode == GameMode.HighScore;

    int Beaten(HighScorePeriod period) => highScore.IsHighScoreBeatenAnalytics(period) ? 1 : 0;
}
