using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>What the results of all modes share: their opening, the tournament widget, the stopped clock and the reports. Escape does nothing.</summary>
public abstract class WinScreenVcBase(ResultsServices services, ResultsLayout layout) : AbstractWindowViewController, IWinScreen, IWonScreen
{
    const string Placement = "win_screen";

    InputLocker.InputLock? openingLock;
    AbstractWidgetController? widget;

    public ResultsLayout Layout => layout;

    public bool AllowAnalytics => services.Provider.AllowAnalytics;

    /// <summary>Whether the statistics or the records were ever wholly in sight when the player had scrolled or dragged.</summary>
    public bool IsTargetRectShown => layout.Scrolling.IsTargetRectShown;

    protected ResultsServices Services => services;

    /// <summary>Whether a tournament runs, and has its widget on the screen.</summary>
    protected bool HasWidget => widget != null;

    /// <summary>Whether a phone shows everything smaller, to make room for the widget.</summary>
    bool CompressedWinScreen =>
        services.Config.GetValue(ConfigKeys.ForceDefaultWinScreen, 0, value => value is 0 or 1, "force_default_win_screen != 0 && != 1") != 1
        && services.Groups is { NewLoop: true, TournamentsGroup: ab_tournaments_added.ab_tournaments_ws_small_10 };

    public abstract void PlayAnimations(bool instant);

    /// <summary>The opening runs on: only the screen of a phone on its side needs to stop it.</summary>
    public void StopAnimations()
    {
    }

    protected abstract void SendWinScreenShownEvent();

    protected abstract void SendWinScreenActionEvent(string action);

    /// <summary>Chooses the screen that the menu opens when no tournament does.</summary>
    protected virtual void SetDefaultScreenType()
    {
    }

    protected override void OnInit()
    {
        layout.IsCompressed = CompressedWinScreen;
        if (services.Features.Tournament is { HasActiveAndVisibleTournament: true } tournament)
        {
            layout.Widgets.Object.Active = true;
            widget = tournament.AddWidget(layout.Widgets.Object, OnSeeAllButtonClicked);
            widget.Init();
        }
        if (AllowAnalytics) SendWinScreenShownEvent();
    }

    protected override void AfterShow()
    {
        services.Clock.SetPauseState(true);
        if (widget == null) return;
        SetCurrentPlacement();
        widget.Show();
    }

    protected override void AfterHide() => widget?.Hide();

    protected override void OnSubscribe() => widget?.Subscribe();

    protected override void OnUnsubscribe() => widget?.Unsubscribe();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        openingLock?.Unlock();
        services.Clock.SetPauseState(false);
    }

    /// <summary>
    /// Fades the screen in, flies the board picture into its frame if there is one, and slides the blocks in. Input is locked meanwhile.
    /// </summary>
    /// <param name="instant">Whether the fade is skipped.</param>
    /// <param name="hasFireworks">Whether there is something to celebrate.</param>
    /// <param name="faded">Called when the screen covers the table.</param>
    protected void PlayOpening(bool instant, bool hasFireworks, Action? faded = null)
    {
        openingLock ??= services.InputLocker.LockInput(lockGamePlayInput: true);
        var slideIn = new WinScreenScrollAnimation(layout, services.Animations.Scroll);
        var flyIn = layout.Board == null ? null : new NHSWinScreenAnimation(layout, layout.Board, services.Animations.NextHighscore);
        new WinScreenTransitionAnimation(layout.Background.Group, layout.WinLayer, services.Animations.Transition).Play(instant, () =>
        {
            services.Table.HideCardsAndColumns();
            faded?.Invoke();
            if (flyIn != null)
            {
                flyIn.Play(Celebrate, SlideIn);
                return;
            }
            Celebrate();
            SlideIn();
        });

        void Celebrate()
        {
            if (hasFireworks) layout.Celebrate();
        }

        void SlideIn() => slideIn.Play(OnOpened);
    }

    /// <summary>Gives the input back, and shows what a finished tournament has to say.</summary>
    protected void OnOpened()
    {
        openingLock?.Unlock();
        openingLock = null;
        services.Features.Tournament?.ShowPendingPopUp();
    }

    /// <summary>Reports the button that was pressed, and this screen as the place that the player comes from.</summary>
    protected void Report(string action)
    {
        SendWinScreenActionEvent(action);
        SetCurrentPlacement();
    }

    /// <summary>Reports the button and takes no further click. The screen stays in sight until white has covered it.</summary>
    protected void Leave(string action)
    {
        Report(action);
        Unsubscribe();
        widget?.Hide();
    }

    void SetCurrentPlacement() => services.Placement.CurrentUIPlacement = Placement;

    void OnSeeAllButtonClicked()
    {
        if (services.Features.Tournament is { HasActiveAndVisibleTournament: true })
            CorvaneSceneManager.DefaultScreenType = ScreenType.Tournaments;
        else
            SetDefaultScreenType();
        Leave(WinScreenActions.SeeAll);
    }
}
