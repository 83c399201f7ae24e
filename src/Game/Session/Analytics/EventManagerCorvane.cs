using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>The words in which the game reports what happens in it.</summary>
public sealed class EventManagerCorvane(
    IAnalytics analytics, IDataProvider dataProvider, StartCountProvider startCount, FinishedCountProvider finishedCount, TryCountProvider tryCount)
{
    const string GameScreenId = "game_screen";

    static readonly int[] EveryGames = [5, 10, 30, 50];
    static readonly int[] SolvedDeals = [1, 2, 3, 5, 10, 20, 30, 50];

    public void SendGameStart(CorvaneGame game) => Send("g_game_start",
        [("placement", game.GameStartPlacement ?? ""), .. GameBlock(game), ("landscape", Landscape), .. RunBlock(game), .. SecondChanceFlag(game)]);

    public void SendGameContinue(CorvaneGame game)
    {
        var quitAt = dataProvider.GetValue(QuitKey(game), 0L);
        Send("g_game_continue",
            [("placement", game.GameStartPlacement ?? ""), .. DealBlock(game), ("time_1s", UnixNow - quitAt), ("mode", GetMode(game.GameMode)),
            ("score", game.Stats.Score), ("landscape", Landscape), .. RunBlock(game), .. SecondChanceFlag(game)]);
    }

    public void SendGameQuit(CorvaneGame game)
    {
        Send("g_game_quit",
            [("placement", game.GameStartPlacement ?? ""), .. DealBlock(game), ("time_1s", game.Stats.TimeInSeconds), ("mode", GetMode(game.GameMode)),
            ("hint", game.Stats.UsedHintsCount), ("booster_undo", game.Stats.UsedUndoCount), ("score", game.Stats.Score), ("landscape", Landscape),
            .. RunBlock(game), .. BeatenFlags(game), .. SecondChanceFlag(game)]);
        dataProvider.SetValue(QuitKey(game), UnixNow);
    }

    public void SendGameFinish(CorvaneGame game)
    {
        var stats = game.Stats;
        Send("g_game_finish",
            [("placement", game.GameStartPlacement ?? ""), .. Counts(game), ("time_1s", stats.TimeInSeconds), ("hint", stats.UsedHintsCount),
            ("booster_undo", stats.UsedUndoCount), ("solve_show", stats.AutoSolveShowed), ("solve_pressed", game.IsAutoSolveStarted),
            ("no_more_moves_show", stats.NoMoreMovesShowCount), ("moves", stats.MovesCount), ("score", stats.Score), .. Kind(game),
            ("status", game.Result switch { GameResult.Won => "win", GameResult.Lost => "lose", _ => "no_results" }), ("mode", GetMode(game.GameMode)),
            ("card_face_id", dataProvider.GetValue("card_faces_style", 10)), ("card_back_id", dataProvider.GetValue("card_back_style", 170)),
            ("background_id", dataProvider.GetValue("background_style", 10)), ("landscape", Landscape),
            .. RunBlock(game), .. NewRecord(game), .. BeatenFlags(game), .. SecondChanceFlag(game)]);
        dataProvider.Delete<long>(QuitKey(game));
    }

    /// <summary>Marks every fifth, tenth, … won deal, and the first ones.</summary>
    public void SendWinMilestones(int wins)
    {
        foreach (var step in EveryGames.Where(step => wins % step == 0))
            Send($"every{step}game", []);
        if (SolvedDeals.Contains(wins))
            Send($"solved{wins}", []);
    }

    /// <summary>A run of cards went home.</summary>
    public void SendStageFinish(int contentId) => Send("g_stage_finish",
        [("content_id", contentId), ("game_number_open", startCount.Count), ("game_number_complete", finishedCount.Count), ("content_type", "deck")]);

    public void SendHintUse(string type, int result)
    {
        if (ProjectContext.GetInstance<GamesManager>()?.Game is { } game)
            Send("g_hint_use",
                [("content_id", game.LevelNumber), .. Kind(game), ("type", type), ("game_number_open", startCount.Count), ("result", $"{result}")]);
    }

    public void SendScreenDisplay(string screenId, string? placement)
    {
        if (!string.IsNullOrEmpty(placement) && placement != screenId)
            Send("g_screen", [("screen", screenId), ("placement", placement)]);
    }

    public void SendScreenAction(string screenId, string action) => Send("g_screen_action",
        [("action", action), ("placement", screenId),
        .. screenId == GameScreenId && ProjectContext.GetInstance<GamesManager>()?.Game is { } game ? [.. GameBlock(game), .. RunBlock(game)] : Nothing]);

    /// <summary>The player has given faces, backs or table another look.</summary>
    public void SendScreenActionCustomization(string screenId, string action, string mode) =>
        Send("g_screen_action", [("action", action), ("mode_id", mode), ("placement", screenId)]);

    public void SendScreenActionWasteTrigger(CorvaneGame game) => Send("g_screen_action",
        [("action", "waste"), ("placement", GameScreenId), .. GameBlock(game), .. RunBlock(game)]);

    public void SendAlertDisplay(string screenId, string placement) => Send("g_alert_display", [("placement", placement), ("type", screenId)]);

    public void SendAlertAction(string screenId, string action) => Send("g_alert_action", [("action", action), ("type", screenId)]);

    public void SendSettingsDisplay(string placement) => Send("g_settings_display", [("placement", placement)]);

    public void SendSettingsAction(string placement, string action) => Send("g_settings_action", [("placement", placement), ("action", action)]);

    /// <summary>Something that the game was given can't be used.</summary>
    public void SendGameDataError(ErrorSource source, ErrorType errorType, string name, string message) => Send("game_data_error",
        [("type", (int)source), ("mode", GetErrorMode(ProjectContext.GetInstance<GameModeProvider>()?.CurrentGameMode)), ("error_type", (int)errorType),
        ("object", name), ("error_message", message)]);

    public void Send(string eventName, IReadOnlyList<(string Name, object Value)> parameters) => analytics.Send(eventName, parameters);

    // These come into being after the first events can be sent.
    static HighScoreProvider HighScore => ProjectContext.Require<HighScoreProvider>();
    static HighscoreSecondChanceProvider SecondChance => ProjectContext.Require<HighscoreSecondChanceProvider>();

    static int Landscape => ScreenUtils.IsLandscape ? 1 : 0;

    static (string, object)[] Nothing => [];

    static long UnixNow => new DateTimeOffset(Stage.Current.Time.UtcNow).ToUnixTimeSeconds();

    static string QuitKey(CorvaneGame game) => $"quit_timestamp_{game.GameMode.ToGameType()}_{game.LevelNumber}";

    static string GetMode(GameMode mode) => mode == GameMode.HighScore ? "highscore" : mode.ToGameType().ToString().ToLowerInvariant();

    static int GetErrorMode(GameMode? mode) => mode switch
    {
        GameMode.Tutorial => 8,
        GameMode.DailyChallenge => 2,
        GameMode.LiveOps => 3,
        _ => 1,
    };

    (string, object)[] Counts(CorvaneGame game) =>
        [("content_id", game.LevelNumber), ("game_number_open", startCount.Count), ("game_number_complete", finishedCount.Count)];

    static (string, object)[] Kind(CorvaneGame game) =>
    [
        ("category", SpiderLevelsConstants.GetSuitsString(game.LevelNumber)),
        ("content_type", game.ScoreMode is ETypeScore.HighScore or ETypeScore.SpiderHighScore ? "highscore" : game.ScoreMode.ToString().ToLowerInvariant()),
    ];

    (string, object)[] DealBlock(CorvaneGame game) => [.. Counts(game), .. Kind(game)];

    (string, object)[] GameBlock(CorvaneGame game) => [.. DealBlock(game), ("mode", GetMode(game.GameMode))];

    (string, object)[] RunBlock(CorvaneGame game)
        => game.GameMode == GameMode.HighScore ? [("progress", HighScore.CurrentStage), ("try_num", tryCount.Count)] : [];

    static (string, object)[] NewRecord(CorvaneGame game) => game.GameMode == GameMode.HighScore
        ? [("new_highscore", HighScore.IsHighScoreBeatenAnalytics(HighScorePeriod.AllTime) ? HighScore.TotalScore : 0)]
        : [];

    static (string, object)[] BeatenFlags(CorvaneGame game) => game.GameMode == GameMode.HighScore && HighScore.NhsEnabled
        ?
        [
            ("best_score", Beaten(HighScorePeriod.AllTime)), ("best_score_daily", Beaten(HighScorePeriod.Day)),
            ("best_score_weekly", Beaten(HighScorePeriod.Week)), ("best_score_monthly", Beaten(HighScorePeriod.Month)),
        ]
        : [];

    static int Beaten(HighScorePeriod period) => HighScore.IsHighScoreBeatenAnalytics(period) ? 1 : 0;

    static (string, object)[] SecondChanceFlag(CorvaneGame game) => game.GameMode == GameMode.HighScore && SecondChance.SecondChanceEnabled
        ? [("second_chance", SecondChance.SecondChanceUsed && !game.SecondChanceShowed ? 1 : 0)]
        : [];
}
