using Corvane.Core;
using Corvane.Platform;
using Corvane.Ui;
using static Corvane.Tournaments.TournamentsAnalytics;

namespace Corvane.Tournaments;

/// <summary>Opens the screens and messages that the banner, the widget and deep links lead to.</summary>
public sealed partial class TournamentsController
{
    static readonly string[] TournamentsDeepLinks = ["tournaments", "universal"];

    public bool IsTutorialPopUpShown => manager.IsTutorialPopUpShown;

    WindowsManager Windows => data.WindowsManager;

    /// <summary>The id of the screen in front: the module's, or else the game's.</summary>
    string Placement => Windows.GetTop() is { IsShown: true } top ? top.ScreenId : data.UiAdapter.GetCurrentScreenId();

    public void OnBannerClicked() => OpenCurrentTournamentInfoScreen(name =>
    {
        if (!string.IsNullOrEmpty(name)) TournamentScreenAction(name, PopupType.tr_banner, CloseAction.play);
    });

    /// <summary>Opens the screen of a running tournament; returns whether the game's own screens are being left for it.</summary>
    public bool OnWidgetClicked()
    {
        if (CurrentTournament is not { RealtimeState: TournamentState.Active } tournament) return false;
        if (!IsOutOfReach(tournament)) return LeaveGameFor(tournament);
        RequestNoInternet(hasVisited: false);
        return false;
    }

    /// <summary>Opens the tournament if the text is a link to it; returns whether something was opened.</summary>
    public bool OpenTournamentsScreenFromDeeplink(string? text) => ProceedDeepLink(BaseDeepLink.ParseDeepLink(text, TournamentsDeepLinks));

    public bool ProceedDeepLink(BaseDeepLink? link) => link != null && OpenCurrentTournamentInfoScreen();

    /// <summary>Opens the current tournament's screen, its result, or a message about why neither can be shown. Returns whether something was opened.</summary>
    /// <param name="callback">Told the name of a running tournament before its screen opens.</param>
    public bool OpenCurrentTournamentInfoScreen(Action<string?>? callback = null)
    {
        // An open result is the tournament's last screen, and must be closed by the player.
        if (manager.IsResultPopUpShowing) return true;
        switch (CurrentTournament)
        {
            case { Silent: false, RealtimeState: TournamentState.Finished } finished:
                OpenFinishedTournamentInfoScreen(finished);
                return true;
            case { Silent: false, RealtimeState: TournamentState.Active } active when IsOutOfReach(active):
                RequestNoInternet(hasVisited: false);
                return true;
            case { Silent: false, RealtimeState: TournamentState.Active } active:
                callback?.Invoke(active.Name);
                if (LeaveGameFor(active)) return true;
                RequestNoInternet(hasVisited: false);
                RequestTournamentInfo();
                return true;
            default:
                return false;
        }
    }

    /// <summary>Opens the calibration screen while calibration games are left, and the leaderboards after that, in place of all other windows.</summary>
    public void OpenTournamentScreen(string placement)
    {
        if (CurrentTournament is not { } tournament) return;
        Windows.CloseAll();
        tournament.VisitedTournamentScreen = true;
        var shown = new TournamentUISettings(tournament, placement);
        if (tournament.IsCalibrated) Windows.Open<TournamentsLeaderboardsScreenController, TournamentUISettings>(shown);
        else Windows.Open<TournamentsCalibrationScreenController, TournamentUISettings>(shown);
    }

    /// <summary>Closes all of the module's windows, and shows the game's main screen.</summary>
    public void ReturnToStartScreen()
    {
        Windows.CloseAll();
        data.UiAdapter.OpenStartScreen();
    }

    /// <summary>Closes all of the module's windows. A result popup among them counts as seen.</summary>
    public void CloseAllWindows()
    {
        Windows.CloseAll();
        if (manager.IsResultPopUpShowing) EndTournament();
    }

    public void ShowTutorialPopUp()
    {
        if (templates == null || CurrentTournament is not { } tournament) return;
        manager.IsTutorialPopUpShown = true;
        Windows.Open<TournamentsTutorialPopUpVc, TournamentWithStepsSettings>(new(tournament, Placement, templates.TutorialPages), isPopup: true);
    }

    /// <summary>Says that there is no connection. With <paramref name="hasVisited"/> the leaderboards are open, and close with the message.</summary>
    public void RequestNoInternet(bool hasVisited)
    {
        // Closing all windows would take a result popup along, unanswered.
        if (templates == null || CurrentTournament == concluded) return;
        ShowMessage(new(
            "tournaments_no_internet_title",
            hasVisited ? "tournaments_no_internet_description_leaderboards" : "tournaments_no_internet_description",
            "tournaments_no_internet_pop_up",
            MessageButton("tournaments_ok", hasVisited ? ReturnToStartScreen : () => Windows.Back())));
    }

    /// <summary>Says that the result could not be fetched; with a connection it also offers the help page, if there is one.</summary>
    public void ReportIssueWithTournamentResult(bool isInternetConnection)
    {
        const string screenId = "tournaments_issue_waiting_results";
        var ok = MessageButton("tournaments_ok", Close);
        var help = MakerLinks.Current.Help == "" ? null : MessageButton("tournaments_smth_wrong_popup_button", AskForHelp);
        ShowMessage(isInternetConnection
            ? new("tournaments_smth_wrong_popup_title", "tournaments_smth_wrong_popup_text", screenId, ok, help)
            : new("tournaments_no_internet_popup_title", "tournaments_no_internet_popup_text", screenId, ok));

        void Close() => Windows.CloseTopmost(withOpenPrevious: false);

        void AskForHelp()
        {
            Close();
            data.Zendesk.ShowHelpCenter();
        }
    }

    /// <summary>Without a connection, only a tournament that the player has seen before is shown.</summary>
    static bool IsOutOfReach(TournamentEvent tournament) => !tournament.VisitedTournamentScreen && !ApplicationUtils.IsInternetConnection;

    /// <summary>Returns false, and stays, when the tournament has no screen to show yet.</summary>
    bool LeaveGameFor(TournamentEvent tournament)
    {
        if (!tournament.HasScreen) return false;
        var placement = data.UiAdapter.GetCurrentScreenId();
        if (data.UiAdapter.CloseStartScreen()) OpenTournamentScreen(placement);
        return true;
    }

    void OpenFinishedTournamentInfoScreen(TournamentEvent tournament)
    {
        if (!ApplicationUtils.IsInternetConnection)
        {
            ReportIssueWithTournamentResult(isInternetConnection: false);
            return;
        }
        var loading = Windows.Open<LoadingScreen>(isPopup: true);
        tournament.IsOnLoadingScreen = true;
        manager.RequestTournamentResult(StopLoading, _ => tournament.IsOnLoadingScreen = false);

        void StopLoading(bool success)
        {
            if (!loading.IsShown) return;
            Windows.Close<LoadingScreen>(withOpenPrevious: true);
            if (!success) ReportIssueWithTournamentResult(isInternetConnection: true);
        }
    }

    LumoPopupButtonData MessageButton(string key, Action work) => new(key, Windows.Object.Click(work));

    void ShowMessage(LumoPopupData message) => Windows.Open<TournamentsLumoPopupController, LumoPopupData>(message, isPopup: true);
}
