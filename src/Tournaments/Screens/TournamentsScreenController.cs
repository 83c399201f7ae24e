/*
 * Runs what the tournament screens have in common: it keeps the settings, reports to analytics and
 * answers the three buttons, while subclasses draw the content. Open stores the settings that
 * OnShow reads, so it has to come first. After that, TournamentUpdated drives each refresh until
 * OnHide unsubscribes and clears the settings.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tournaments.TournamentsAnalytics;

namespace Corvane.Tournaments;

/// <summary>A screen about the running tournament. It opens the tutorial on the first visit, and closes when the tournament has gone.</summary>
public abstract class TournamentsScreenController<TView> : AbstractWindowController<TView>, IOpen<TournamentUISettings> where TView : TournamentsScreenView
{
    readonly ITournamentsUiAdapter uiAdapter = TournamentsContext.Require<ITournamentsUiAdapter>();
    readonly ITournamentsAppStateSender appStateSender = TournamentsContext.Require<ITournamentsAppStateSender>();

    protected TournamentsController Controller { get; } = TournamentsContext.Require<TournamentsController>();

    /// <summary>Null while the screen is hidden, and when it was opened with nothing to show.</summary>
    protected TournamentUISettings? Settings { get; private set; }

    /// <summary>What analytics calls the screen as it looks now.</summary>
    protected abstract PopupType AnalyticsType { get; }

    /// <summary>
    /// A tournament without a screen leaves null here, and OnShow then neither fills the view nor
    /// subscribes to updates.
    /// </summary>
    public void Open(TournamentUISettings settings) => Settings = settings.Tournament.HasScreen ? settings : null;

    /// <summary>Fills the view when the screen opens.</summary>
    protected abstract void ShowTournament(TournamentEvent tournament);

    /// <summary>Brings the view up to date.</summary>
    protected abstract void UpdateTournament(TournamentUISettings settings);

    protected void ReportScreen()
    {
        if (Settings is var (tournament, placement)) TournamentScreen(tournament.Name, AnalyticsType, placement, tournament.CalibrationGamesLeft);
    }

    protected override void OnShow(bool playAnimation, Action? onComplete)
    {
        base.OnShow(playAnimation, onComplete);
        if (Settings == null) return;
        ShowTournament(Settings.Tournament);
        ReportScreen();
        // Subscribing after ShowTournament means that UpdateTournament is not called by this event
        // on a view that is still unfilled.
        Controller.TournamentUpdated += OnTournamentUpdated;
        // ShowTutorialPopUp sets the flag itself, so if it returns early for want of templates or
        // a tournament, the next show tries again.
        if (!Controller.IsTutorialPopUpShown) Deferred.DoNextFrame(Controller.ShowTutorialPopUp, View);
    }

    protected override void OnHide(bool playAnimation, Action? onComplete)
    {
        // Removing a handler that was never added does nothing in C#, so this also suits a screen
        // that OnShow left early.
        Controller.TournamentUpdated -= OnTournamentUpdated;
        Settings = null;
        base.OnHide(playAnimation, onComplete);
    }

    protected override void OnSubscribe()
    {
        View.Subscribe(OnBackButton, OnInfoButton, OnPlayButton);
        Manager.OnEscape = View.Object.Click(OnBackButton);
    }

    void OnBackButton()
    {
        // The report comes before closing, since Report sends nothing once OnHide has cleared
        // Settings.
        Report(CloseAction.back);
        Manager.CloseTopmost(withOpenPrevious: false);
        uiAdapter.OpenStartScreen();
    }

    void OnInfoButton()
    {
        Report(CloseAction.info);
        Controller.ShowTutorialPopUp();
    }

    void OnPlayButton(SceneObject button)
    {
        Report(CloseAction.play);
        appStateSender.PlayLevelRequested(button);
    }

    void OnTournamentUpdated()
    {
        if (Settings == null) return;
        if (Controller.CurrentTournament != null)
        {
            UpdateTournament(Settings);
            return;
        }
        // The controller has dropped the tournament by now, but Settings still holds it, which is
        // where Report gets the name.
        Report(CloseAction.close);
        Controller.ReturnToStartScreen();
    }

    void Report(CloseAction action)
    {
        if (Settings != null) TournamentScreenAction(Settings.Tournament.Name, AnalyticsType, action);
    }
}
