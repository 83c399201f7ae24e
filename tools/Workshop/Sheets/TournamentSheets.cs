/*
 * Builds sample scenes of the tournaments, each a name with an action that fills a stage. AtMenu
 * and OnResults start the app through Create, then run a routine that reports scores with Finish
 * and only afterwards opens a window. Services come from the static ProjectContext, so nothing may
 * require them before Create has run. The routines wait for states of the game, not for lengths of
 * time.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.App;
using Corvane.Game.Screen;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Tournaments;
using Corvane.Workshop.Play;
using static Corvane.Core.ProjectContext;

namespace Corvane.Workshop.Sheets;

/// <summary>The tournaments' windows, banner and widget, with the local server and a player who has finished some games.</summary>
static class TournamentSheets
{
    /// <summary>Two calibration games, and two that count.</summary>
    static readonly int[] Placed = [900, 950, 1815, 2400];

    /// <summary>
    /// Each read builds a new array, but no app starts until an entry's action gets its stage. The
    /// tournament-medal entry reports 92 games: 900, 950 and the scores from 100 to 189.
    /// </summary>
    public static (string Name, Action<Stage> Open)[] All =>
    [
        ("tournament-banner", AtMenu(Placed, _ => { })),
        ("tournament-calibration", AtMenu([], Open)),
        ("tournament-leaderboards", AtMenu(Placed, Open)),
        ("tournament-tutorial", AtMenu(Placed, OverTheScreen(controller => controller.ShowTutorialPopUp()))),
        ("tournament-offline", AtMenu(Placed, OverTheScreen(controller => controller.RequestNoInternet(hasVisited: true)))),
        ("tournament-no-result", AtMenu([], controller => controller.ReportIssueWithTournamentResult(isInternetConnection: true))),
        ("tournament-placed", AtMenu([900, 950], _ => Require<TournamentsWrapper>().WindowsManager.Open<TournamentsCalibrationFinishedPopUpVc>(isPopup: true))),
        ("tournament-medal", AtMenu([900, 950, .. Enumerable.Range(100, 90)], End)),
        ("tournament-medals", AtMenu([900, 950, 9000], End)),
        ("tournament-next-time", AtMenu([900, 950, 5], End)),
        ("tournament-widget", OnResults(Placed, lastScore: 1200)),
        ("tournament-widget-calibration", OnResults([], lastScore: 900)),
    ];

    static TournamentsController Controller => Require<TournamentsWrapper>().TournamentsController;

    static void Open(TournamentsController controller) => controller.OpenCurrentTournamentInfoScreen();

    static Action<TournamentsController> OverTheScreen(Action<TournamentsController> open) => controller =>
    {
        Open(controller);
        open(controller);
    };

    static void End(TournamentsController controller)
    {
        // The clock moves before the screen opens, so the screen is asked for an hour after the
        // last score. The cast needs a stage that runs on a HeadlessHost.
        var host = (HeadlessHost)controller.Stage.Host;
        host.SetNow(host.Now.AddHours(1));
        controller.OpenCurrentTournamentInfoScreen();
    }

    static Action<Stage> AtMenu(int[] scores, Action<TournamentsController> open) => stage =>
    {
        QuickStart.AtMenu(Create(stage));
        stage.Routines.Run(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.For(Finish(scores));
            open(Controller);
        }
    };

    static Action<Stage> OnResults(int[] scores, int lastScore) => stage =>
    {
        QuickStart.InRun(Create(stage));
        stage.Routines.Run(Steps());

        IEnumerator<Wait> Steps()
        {
            // The last score goes out in a call of its own, once the update for the earlier ones
            // is over.
            yield return Wait.For(Finish(scores));
            yield return Wait.For(Finish([lastScore]));
            // A missing GameController fails the pattern too, so this waits for the game to exist
            // and for its cards to rest.
            yield return Wait.Until(() => GetInstance<GameController>() is { AreCardsMoving: false });
            Require<WinScreenProvider>().OpenWinScreen();
        }
    };

    static ProjectContextCorvane Create(Stage stage)
    {
        // The data provider can be required only after this call, and the flag is set before
        // QuickStart gets the root.
        var root = CorvaneApp.Create(stage, new PluginAnalytics(), new TournamentsServerLink());
        Require<IDataProvider>().SetValue("TournamentsTutorialShown", true);
        return root;
    }

    /// <summary>Reports games and waits until the server has counted them; the end of the calibration is not announced.</summary>
    static IEnumerator<Wait> Finish(int[] scores)
    {
        yield return Wait.Until(() => GetInstance<TournamentsWrapper>()?.TournamentsController.CurrentTournament != null);
        var tournament = Controller.CurrentTournament!;
        // Cleared before the first score goes out, so that no score is counted with the flag still
        // set.
        tournament.NeedShowCalibration = false;
        foreach (var score in scores) Require<TournamentsAppStateSender>().LevelCompleted(score);
        // One wait covers the whole batch; with no scores it ends as soon as no update is pending.
        yield return Wait.Until(() => !tournament.WaitingForUpdate);
    }
}
