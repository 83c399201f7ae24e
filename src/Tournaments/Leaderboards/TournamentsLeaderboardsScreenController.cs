/*
 * Fills the leaderboards page from the tournament at hand, then requests fresh info; later updates
 * redraw from the same tournament object that the view keeps. The view raises its tab event after
 * switching, so the report already carries the new tab's type.
 */
using Corvane.Ui;
using static Corvane.Tournaments.TournamentsAnalytics;

namespace Corvane.Tournaments;

/// <summary>Shows the leaderboards of the running tournament, and asks the server for fresh ones as it opens.</summary>
public sealed class TournamentsLeaderboardsScreenController : TournamentsScreenController<TournamentsLeaderboardsScreenView>
{
    readonly FormatterUtils formatter = TournamentsContext.Require<FormatterUtils>();

    public override string ScreenId => "tournaments_leaderboards";

    /// <summary>
    /// A single leaderboard gives the plain type whatever the tab; with two, tab 0 gives the sum
    /// type and tab 1 the best type.
    /// </summary>
    protected override PopupType AnalyticsType => (Settings?.Tournament.Leaderboards.Count, View.ShownTab) switch
    {
        (1, _) => PopupType.tr_screen,
        (_, 0) => PopupType.tr_screen_sum_tab,
        _ => PopupType.tr_screen_best_tab,
    };

    protected override void OnInit()
    {
        View.TabClicked += View.Object.Click(ReportScreen);
        View.Object.Add(new AutorotationHold(Controller.Autorotation, () => View.List.IsAnimating));
    }

    protected override void ShowTournament(TournamentEvent tournament)
    {
        View.ConfigureView(tournament, formatter);
        Controller.RequestTournamentInfo(OnRefreshed);
    }

    protected override void UpdateTournament(TournamentUISettings settings) => View.UpdateLeaderboards();

    protected override void OnLanguageChanged(string languageCode) => View.LabelTabs();

    void OnRefreshed(bool success)
    {
        // The answer can arrive after the screen has closed, so a failure is announced only while
        // it is shown.
        if (!success && IsShown) Controller.RequestNoInternet(hasVisited: true);
    }
}
