/*
 * Turns what happens in the tournaments module into analytics events. The public methods build on
 * Create, which starts an event with the tournament's id and the module's version, then add their
 * own parameters and end with Send. Screen openings and player actions pass through Screen and
 * SendAction, so that both name a screen in the same way. The class keeps no state, so calls need
 * no particular order.
 */
using System.Globalization;
using Corvane.Platform;

namespace Corvane.Tournaments;

/// <summary>The module's analytics events. Members of the enumerations are sent by their names.</summary>
public static class TournamentsAnalytics
{
    /// <summary>
    /// Renaming a member changes the event name that is reported, so treat these as part of the
    /// data format.
    /// </summary>
    public enum Event
    {
        tournaments_calibration_finish,
        tournaments_screen,
        tournaments_screen_action,
        tournaments_finish,
        tournaments_download_error,
        tournaments_new,
        tournaments_show_banner_first,
        tournaments_content_error,
    }

    /// <summary>The screens and popups.</summary>
    public enum PopupType
    {
        tr_event_reward,
        tr_event_next_time,
        tr_screen_sum_tab,
        tr_screen_best_tab,
        tr_screen,
        tr_calibration,
        tr_onboarding,
        tr_banner,
    }

    /// <summary>What the player did on one of them.</summary>
    public enum CloseAction
    {
        play,
        claim,
        collect,
        /// <summary>
        /// The @ only lets a C# keyword serve as an identifier; the member's name is "continue".
        /// </summary>
        @continue,
        ok,
        back,
        close,
        info,
    }

    /// <summary>The two bundles of a tournament.</summary>
    public enum ContentType
    {
        resources,
        localization,
    }

    /// <summary>
    /// Two parameter names differ from the arguments: the count of games goes out as "loc" and the
    /// score group as "skill_group".
    /// </summary>
    public static void TournamentCalibrationFinish(string? tournamentName, int gamesCount, string? scoreGroup, int timezone) =>
        Create(Event.tournaments_calibration_finish, tournamentName)
            .AddParam("loc", gamesCount)
            .AddParam("skill_group", scoreGroup)
            .AddParam("time_zone", timezone)
            .Send();

    /// <summary>A screen has opened. The banner is none; only the calibration screen reports a number.</summary>
    public static void TournamentScreen(string? tournamentName, PopupType type, string? from, int number = 0)
    {
        if (type == PopupType.tr_banner) return;
        var opened = Screen(tournamentName, type.ToString(), from);
        // The default 0 is sent too when the caller gives no number; the invariant culture keeps
        // the text the same on every device.
        if (type == PopupType.tr_calibration) opened.AddParam("number", number.ToString(CultureInfo.InvariantCulture));
        opened.Send();
    }

    /// <summary>A page of the tutorial has opened; pages of other popups are not reported.</summary>
    public static void TournamentScreenWithStep(string? tournamentName, PopupType type, string? from, int step)
    {
        // The step is joined to the popup's name without a separator: step 2 gives the screen
        // "tr_onboarding2".
        if (type == PopupType.tr_onboarding) Screen(tournamentName, $"{type}{step}", from).Send();
    }

    /// <summary>
    /// Nothing is filtered here, so an action on tr_banner is reported although its opening is not.
    /// </summary>
    public static void TournamentScreenAction(string? tournamentName, PopupType type, CloseAction action) =>
        SendAction(tournamentName, type.ToString(), action);

    /// <summary>
    /// Takes any popup type, unlike TournamentScreenWithStep. For tr_onboarding the name matches
    /// the one sent on opening, so the two events can be paired.
    /// </summary>
    public static void TournamentScreenActionWithStep(string? tournamentName, PopupType type, CloseAction action, int step) =>
        SendAction(tournamentName, $"{type}{step}", action);

    public static void TournamentFinish(string? tournamentName, string medalSum, string positionSum, string medalBest, string positionBest) =>
        Create(Event.tournaments_finish, tournamentName)
            .AddParam("award_sum", medalSum)
            .AddParam("place_sum", positionSum)
            .AddParam("award_best", medalBest)
            .AddParam("place_best", positionBest)
            .Send();

    public static void DownLoadError(string? tournamentName, ContentType type, string message) =>
        Create(Event.tournaments_download_error, tournamentName).AddParam("content", type).AddParam("message", message).Send();

    public static void NewTournament(string? tournamentName, string state) => Create(Event.tournaments_new, tournamentName).AddParam("state", state).Send();

    public static void ShowBannerFirst(string? tournamentName) => Create(Event.tournaments_show_banner_first, tournamentName).Send();

    public static void ContentError(string? tournamentName, ContentType type) =>
        Create(Event.tournaments_content_error, tournamentName).AddParam("content", type).Send();

    /// <summary>
    /// Returns the event unsent, so that TournamentScreen can still add a number; the caller must
    /// call Send.
    /// </summary>
    static VantrelAnalytics Screen(string? tournamentName, string screen, string? from) =>
        Create(Event.tournaments_screen, tournamentName).AddParam("screen", screen).AddParam("placement", from);

    static void SendAction(string? tournamentName, string screen, CloseAction action) =>
        Create(Event.tournaments_screen_action, tournamentName).AddParam("action", action).AddParam("screen", screen).Send();

    /// <summary>
    /// Parameters added here reach all events of the module. Nothing is sent until the caller calls
    /// Send.
    /// </summary>
    static VantrelAnalytics Create(Event name, string? tournamentName) =>
        VantrelAnalytics.Create(name).AddParam("id", tournamentName).AddParam("module_ver", TournamentsConstants.Version);
}
