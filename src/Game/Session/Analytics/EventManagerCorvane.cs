/*
 * Turns what happens in deals, screens, alerts and the tutorial into named analytics events, each
 * with an ordered list of name and value pairs, and passes them to the analytics service. Facts
 * about a deal come from DealParameters, while opening counts, session numbers and style choices
 * are read from the other services at the moment of sending. Quit, continue and finish also share
 * one stored time per deal: quitting writes it, continuing reads it and finishing deletes it.
 * GameAnalytics drives the events of a deal's life.
 */
using System.Globalization;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Shell;
using static Corvane.Game.Session.DealParameters;

namespace Corvane.Game.Session;

/// <summary>The game's analytics events, one method for each.</summary>
/// <remarks>The <see cref="DealParameters"/> come lazily, because the services that they read send events themselves.</remarks>
public sealed partial class EventManagerCorvane(
    IAnalytics analytics, IDataProvider store, SessionCounter sessions, ScreenOpenedCountProvider openings, TimeProvider time,
    Lazy<DealParameters> dealParameters)
{
    /// <summary>The types of an endless run's results screen.</summary>
    public const string NoHighscore = "no_highscore", NewHighscore = "new_highscore";

    /// <summary>
    /// SendScreenAction compares against this id to decide whether the deal's parameters go along,
    /// so it has to equal the id that the game screen passes in.
    /// </summary>
    const string GameScreenId = "game_screen";

    /// <summary>
    /// WonScreensCount adds up the openings of these ids, so a results screen that is missing here
    /// does not count. The two highscore constants serve as screen ids as well.
    /// </summary>
    static readonly string[] WinScreenIds =
        ["win_screen", NoHighscore, NewHighscore, "daily_win_screen", "live_ops_win_screen", "endless_mode_win_screen_nhs"];

    /// <summary>How many results screens the player has seen.</summary>
    public int WonScreensCount => WinScreenIds.Sum(GetOpenings);

    /// <summary>
    /// Read this only while an event is being sent. Touching it during construction would ask for
    /// the services that are still being built and undo the lazy lookup.
    /// </summary>
    DealParameters Deals => dealParameters.Value;

    /// <summary>
    /// Whole seconds in UTC, so the span between a quit and a continue does not shift with the time
    /// zone.
    /// </summary>
    long UnixNow => time.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>
    /// GameAnalytics calls this for a fresh deal; one that was started before goes to
    /// SendGameContinue instead.
    /// </summary>
    public void SendGameStart(CorvaneGame game) => Send("g_game_start",
        [Placement(game), .. Deals.Game(game), Deals.Landscape, .. Deals.Run(game), .. Deals.SecondChance(game)]);

    /// <summary>
    /// Here "time_1s" is the time the player was away, not the time played: a quit stored at 1000
    /// and a continue at 1090 give 90.
    /// </summary>
    public void SendGameContinue(CorvaneGame game) => Send("g_game_continue",
    [
        Placement(game), .. Deals.Deal(game), ("time_1s", UnixNow - store.GetValue(QuitKey(game), 0L)), Mode(game.GameMode),
        ("score", game.Stats.Score), Deals.Landscape, .. Deals.Run(game), .. Deals.SecondChance(game),
    ]);

    /// <summary>
    /// Reports the time played so far, then notes the moment of leaving for the next
    /// SendGameContinue.
    /// </summary>
    public void SendGameQuit(CorvaneGame game)
    {
        var stats = game.Stats;
        Send("g_game_quit",
        [
            Placement(game), .. Deals.Deal(game), ("time_1s", stats.TimeInSeconds), Mode(game.GameMode), ("hint", stats.UsedHintsCount),
            ("booster_undo", stats.UsedUndoCount), ("score", stats.Score), Deals.Landscape,
            .. Deals.Run(game), .. Deals.BeatenFlags(game), .. Deals.SecondChance(game),
        ]);
        store.SetValue(QuitKey(game), UnixNow);
    }

    /// <summary>
    /// The status follows the deal's Result, which must therefore be set before the state changes
    /// to Finished. A deal that is replaced or given up without a result is sent as "no_results".
    /// </summary>
    public void SendGameFinish(CorvaneGame game)
    {
        var stats = game.Stats;
        Send("g_game_finish",
        [
            Placement(game), .. Deals.Counts(game), ("time_1s", stats.TimeInSeconds), ("hint", stats.UsedHintsCount),
            ("booster_undo", stats.UsedUndoCount), ("solve_show", stats.AutoSolveShowed), ("solve_pressed", game.IsAutoSolveStarted),
            ("no_more_moves_show", stats.NoMoreMovesShowCount), ("moves", stats.MovesCount), ("score", stats.Score), Category(game), ContentType(game),
            ("status", game.Result switch { GameResult.Won => "win", GameResult.Lost => "lose", _ => "no_results" }), Mode(game.GameMode),
            ("card_face_id", GetStyleNumber("card_faces_style", 10)), ("card_back_id", GetStyleNumber("card_back_style", 170)),
            ("background_id", GetStyleNumber("background_style", 10)), Deals.Landscape,
            .. Deals.Run(game), .. Deals.NewRecord(game), .. Deals.BeatenFlags(game), .. Deals.SecondChance(game),
        ]);
        // A later deal with the same key must not measure its absence from a quit of this one.
        store.Delete<long>(QuitKey(game));
    }

    /// <summary>A complete run of cards went to a foundation.</summary>
    public void SendStageFinish(int contentId) =>
        Send("g_stage_finish", [("content_id", contentId), Deals.Started, Deals.Completed, ("content_type", "deck")]);

    public void SendHintUse(string type, int result)
    {
        // Level, category and content type are taken from the current deal, so without one no
        // event goes out.
        if (Deals.CurrentGame is not { } game) return;
        Send("g_hint_use", [("content_id", game.LevelNumber), Category(game), ContentType(game), ("type", type), Deals.Started, ("result", Text(result))]);
    }

    /// <summary>
    /// Drops the event when the origin is unknown or is the screen itself: "settings" from
    /// "game_screen" is sent, "game_screen" from "game_screen" is not.
    /// </summary>
    public void SendScreenDisplay(string screenId, string? placement)
    {
        if (!string.IsNullOrEmpty(placement) && placement != screenId) Send("g_screen", [("screen", screenId), ("placement", placement)]);
    }

    /// <summary>
    /// Adds the deal and run parameters only for the game screen with a current deal; otherwise the
    /// action and the placement go out alone.
    /// </summary>
    public void SendScreenAction(string screenId, string action)
    {
        (string, object)[] deal = screenId == GameScreenId && Deals.CurrentGame is { } game ? [.. Deals.Game(game), .. Deals.Run(game)] : [];
        Send("g_screen_action", [("action", action), ("placement", screenId), .. deal]);
    }

    /// <summary>The player has chosen other faces, backs or another table.</summary>
    public void SendScreenActionCustomization(string screenId, string action, string mode) =>
        Send("g_screen_action", [("action", action), ("mode_id", mode), ("placement", screenId)]);

    /// <summary>
    /// The run parameters come in the opposite order to the other events. The LINQ Reverse yields a
    /// new sequence and leaves the list from DealParameters as it was.
    /// </summary>
    public void SendScreenActionWasteTrigger(CorvaneGame game) => Send("g_screen_action",
    [
        ("action", "waste"), ("placement", GameScreenId), .. Deals.Counts(game), Category(game), Mode(game.GameMode), ContentType(game),
        .. Enumerable.Reverse(Deals.Run(game)),
    ]);

    /// <summary>
    /// The screen's id travels as "type" in alert events, whereas SendScreenDisplay sends it as
    /// "screen".
    /// </summary>
    public void SendAlertDisplay(string screenId, string placement) => Send("g_alert_display", [("placement", placement), ("type", screenId)]);

    public void SendAlertAction(string screenId, string action) => Send("g_alert_action", [("action", action), ("type", screenId)]);

    public void SendSettingsDisplay(string placement) => Send("g_settings_display", [("placement", placement)]);

    public void SendSettingsAction(string placement, string action) => Send("g_settings_action", [("placement", placement), ("action", action)]);

    public void SendAppSettingsClick() => analytics.SendWithConsent("app_settings_click");

    public void SendAppSettingsAboutClick() => analytics.SendWithConsent("app_settings_about_click");

    /// <summary>Reports that the player turned a device that is locked to portrait.</summary>
    public void SendLandscape(string placement) => Send("g_landscape", [("action", "attempt"), ("placement", placement)]);

    public void SendGSecretGiftReceived() => Send("g_secret_gift_received", []);

    public void SendGSecretSupport() => Send("g_secret_support", []);

    public void SendTutorialDisplay(string type, string placement, string screen) =>
        SendTutorial("g_tutorial_display", ("type", type), ("placement", placement), ("screen", screen));

    public void SendTutorialAction(string type, string screen, string placement, string action) =>
        SendTutorial("g_tutorial_action", ("type", type), ("placement", placement), ("screen", screen), ("action", action));

    public void SendTutorialFinish(string placement) => SendTutorial("g_tutorial_finish", ("placement", placement));

    /// <summary>
    /// Only an endless run carries a type, and only when it is not empty. The score goes out as
    /// text here, but as a number in the finish event.
    /// </summary>
    public void SendWinScreenShown(int score, GameMode mode, string? type = null)
    {
        (string, object)[] kind = mode == GameMode.HighScore && !string.IsNullOrEmpty(type) ? [("type", type)] : [];
        Send("g_win_screen_shown", [("score", Text(score)), Mode(mode), .. kind]);
    }

    /// <summary>
    /// The mode decides which details are sent, and arguments that do not suit it are ignored: a
    /// daily deal sends its statistics scroll but no type. For an endless run, the best score
    /// scroll is added only while period records exist. A missing type is sent as empty text,
    /// unlike in SendWinScreenShown, which leaves it out.
    /// </summary>
    public void SendWinScreenAction(string action, GameMode mode, string? type = null, int bestScoreScroll = 0, int statisticsScroll = 0)
    {
        (string, object)[] details = mode switch
        {
            GameMode.Tutorial => [],
            GameMode.HighScore when Deals.HasPeriodRecords => [("type", type ?? ""), ("best_score_scroll", Text(bestScoreScroll))],
            GameMode.HighScore => [("type", type ?? "")],
            _ => [("statistic_scroll", Text(statisticsScroll))],
        };
        Send("g_win_screen_action", [("action", action), Mode(mode), .. details]);
    }

    /// <summary>Reports invalid game data.</summary>
    public void SendGameDataError(ErrorSource source, ErrorType errorType, string name, string message) => Send("game_data_error",
    [
        ("type", (int)source), ("mode", (int)GameModeToErrorGameMode(Deals.CurrentMode)), ("error_type", (int)errorType),
        ("object", name), ("error_message", message),
    ]);

    public void Send(string eventName, IReadOnlyList<(string Name, object Value)> parameters) => analytics.Send(eventName, parameters);

    /// <summary>
    /// The invariant culture keeps the text of a number the same whatever language the device uses.
    /// </summary>
    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Writing, reading and deleting the quit time must all use this key. Changing its format would
    /// strand the times already stored, and deals of equal game type and level share one entry.
    /// </summary>
    static string QuitKey(CorvaneGame game) => $"quit_timestamp_{game.GameMode.ToGameType()}_{game.LevelNumber}";

    /// <summary>
    /// Random deals and endless runs both count as Main, as would any mode without an arm here.
    /// SendGameDataError passes the current mode, so a caller that reports before its deal starts
    /// must set the mode first, as GamesManager.StartLiveOpsGame does.
    /// </summary>
    static ErrorGameMode GameModeToErrorGameMode(GameMode mode) => mode switch
    {
        GameMode.Tutorial => ErrorGameMode.Tutor,
        GameMode.DailyChallenge => ErrorGameMode.DC,
        GameMode.LiveOps => ErrorGameMode.LO,
        _ => ErrorGameMode.Main,
    };

    /// <summary>
    /// Puts the session first and the tutorial's opening number last, with the caller's parameters
    /// between them in their given order.
    /// </summary>
    void SendTutorial(string eventName, params (string, object)[] parameters) =>
        Send(eventName, [("session_id", sessions.Session), .. parameters, ("number", GetOpenings("tutorial"))]);

    /// <summary>Returns the number in a style's name; ten times that is stored.</summary>
    int GetStyleNumber(string key, int first) => store.GetValue(key, first) / 10;

    /// <summary>
    /// Takes one off the provider's number, so 1 means no opening. WonScreensCount does this for
    /// each id: 3, 1, 1, 1, 1, 1 add up to 2.
    /// </summary>
    int GetOpenings(string screenId) => openings.GetOpeningsNumberForScreen(screenId) - 1;
}
