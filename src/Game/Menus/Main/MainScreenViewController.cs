/*
 * Joins the main screen's controls to the run, the menu scene and the hooks that modules leave in
 * MainScreenFeatures. Build makes the view and wires its buttons, and OnInit builds the banners,
 * which then follow the screen as it subscribes, shows, hides and turns. ShowLogic reads the run
 * and the features afresh at each showing. Starting a run goes through Play or the new-game
 * dialog, while a change of tab happens behind a white fade. The touch blocker and two flags
 * decide which Escapes and tab clicks count.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>The first screen of the menu: starts or continues a run, and leads to the settings and to the modules.</summary>
public sealed class MainScreenViewController(
    MenuServices menu, MainScreenFeatures features, RunSummary run, CorvaneAbTestsController groups, CorvaneLumoUtilsAndroid utils)
    : AbstractWindowViewController, IOpen<string>, IReportedScreen
{
    public const string MainScreenName = "main_screen";

    /// <summary>The Escape that brought the player here must not also minimise the program.</summary>
    const int FramesBeforeBack = 2;

    /// <summary>
    /// Holds just the banners whose building succeeded, so the loops over it need no checks for
    /// missing ones.
    /// </summary>
    readonly List<IBanner> banners = [];
    /// <summary>
    /// The first tells which tab is in view, so that a click on the tab already chosen does
    /// nothing. The second holds Escape back for the first frames after the screen is enabled.
    /// </summary>
    bool isDailyOpened, isBackAllowed;

    public override string ScreenId => MainScreenName;

    public required MainScreenView View { get; init; }

    /// <summary>Where the player came from.</summary>
    public string Placement { get; private set; } = "";

    public static MainScreenViewController Build(
        SceneObject window, MenuServices menu, IMenuScene scene, MainScreenFeatures features, RunSummary run,
        CorvaneAbTestsController groups, CorvaneLumoUtilsAndroid utils)
    {
        var view = MainScreenView.Build(window);
        var screen = window.Add(new MainScreenViewController(menu, features, run, groups, utils) { View = view });
        view.NewGame.Does(() => screen.PlayNewGame(() => scene.StartNewDefaultModeGame("main_screen_new_game")));
        view.Continue.Does(() => screen.Play("continue_game", scene.ContinueGame));
        view.Settings.Does(window.Click(screen.OpenSettings, "settings"));
        view.Awards.Does(window.Click(screen.OpenAwards, "awards"));
        return screen;
    }

    public void Open(string placement) => SetPlacement(placement);

    public void SetPlacement(string placement) => Placement = placement;

    /// <summary>Blocks clicks and Escape, or lifts the block. Meanwhile the banners open no popup either.</summary>
    public void SetTouchBlockerActive(bool active)
    {
        View.TouchBlocker.Active = active;
        // Without a subscription the banners have none to drop or regain, so only the blocker
        // changes.
        if (!IsSubscribed) return;
        if (active) banners.ForEach(banner => banner.Unsubscribe());
        else banners.ForEach(banner => banner.Subscribe());
    }

    /// <summary>Shows the record with the word "Best", or as a bare number.</summary>
    public void SetAllTimeScoreActive(bool active) => View.ShowBestScore(run.BestScore, run.SuitsMode, isLabelled: active);

    protected override void OnInit()
    {
        foreach (var (place, build) in features.Banners)
            AddBanner(place, build);
        // Counts after the building, since a failed banner isn't in the list: if two builders both
        // throw, the count is 0 and no room is kept.
        View.HasBanners = banners.Count > 0;
    }

    protected override void OnSubscribe()
    {
        View.Tabs.Subscribe(tab => Object.Click(() => ChooseTab(tab))(), playSound: null);
        banners.ForEach(banner => banner.Subscribe());
        Manager.OnEscape = GoToBackground;
    }

    protected override void OnUnsubscribe()
    {
        View.Tabs.Unsubscribe();
        banners.ForEach(banner => banner.Unsubscribe());
    }

    protected override void ShowLogic(Action? onComplete)
    {
        View.Tabs.SetButtons(MainScreenFeatures.TabBarButtonTypes, TabBarButtonType.Main);
        View.ShowTabs(features.OpenCalendar != null);
        View.Awards.Object.Active = features.OpenAwards != null;
        View.ShowContinue(run.CanContinue);
        SetAllTimeScoreActive(true);
        isDailyOpened = false;

        // Asking for a group enters the player in its test.
        if (groups.IsAllTestsStarted) groups.GetLiveopsEventGroup();

        // Banners start routines and may open popups, so the screen has to be in its place first.
        base.ShowLogic(null);
        // The base gets null above and onComplete is called at the end here, so whoever waits for
        // it finds the banners already shown.
        foreach (var banner in banners)
            Stage.Guard(banner.Show, banner);
        // A missing HasCurrentEvent gives null, which counts as no event, so the tournament banner
        // is allowed. Only a plain true holds it back.
        if (features.HasCurrentEvent?.Invoke() != true) features.AllowTournamentBanner?.Invoke();
        onComplete?.Invoke();
    }

    protected override void AfterShow() => features.RaiseShown();

    protected override void HideLogic(Action? onComplete)
    {
        banners.ForEach(banner => banner.Hide());
        base.HideLogic(onComplete);
    }

    protected override void OnOrientationChanged(LumoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        banners.ForEach(banner => banner.OnOrientationChanged(orientation));
        View.Banners.CheckTablet();
    }

    /// <summary>
    /// Counts anew each time the screen is enabled, because OnDisabled takes the permission away.
    /// </summary>
    protected override void OnEnabled() => Deferred.WaitFrames(FramesBeforeBack, () => isBackAllowed = true, this);

    protected override void OnDisabled() => isBackAllowed = false;

    /// <summary>A banner that can't be built is left out; the rest of the screen works without it.</summary>
    void AddBanner(BannerPlace place, Func<BannerSlot, IBanner> build)
    {
        var root = View.Banners.AddSlot($"{place} banner");
        try
        {
            banners.Add(build(new(root, View.Banners, Manager, Report)));
        }
        catch (Exception error)
        {
            Stage.Log.Error(error, this);
            // Removes the slot made for this banner, which would otherwise stay in the row empty
            // or half built.
            root.DestroyNow();
        }
    }

    void Report(string action)
    {
        menu.SetCurrentPlacement(this);
        menu.Events.SendScreenAction(ScreenId, action);
    }

    /// <summary>Starts a new game, but asks first if that would end more than a fresh deal.</summary>
    void PlayNewGame(Action start)
    {
        const string action = "new_game";
        // Without progress there is nothing to lose, and Play both reports and starts. With
        // progress the click is reported before the dialog opens, and a yes runs the bare start,
        // so one new game isn't reported twice. Declining runs nothing, as the request has no
        // callback for it.
        if (!run.HasProgress)
        {
            Play(action, start);
            return;
        }
        Object.Click(() => Report(action))();
        DialogNewGameVc.Ask(Manager, new(ScreenId, start));
    }

    void Play(string action, Action start) => menu.AfterClick(this, () =>
    {
        // Reports first, because start may replace the scene that this screen belongs to.
        Report(action);
        start();
    });

    void OpenSettings()
    {
        menu.SetCurrentPlacement(this);
        SettingsScreenVc.OpenOver(Manager, ScreenId);
    }

    void OpenAwards()
    {
        // The block stays after a successful opening, until someone calls SetTouchBlockerActive
        // with false, as the modules can through MainScreenLink. If the opening throws, nobody
        // would do so, hence the catch lifts it and passes the error on.
        SetTouchBlockerActive(true);
        try
        {
            features.OpenAwards?.Invoke();
        }
        catch
        {
            SetTouchBlockerActive(false);
            throw;
        }
    }

    void ChooseTab(TabBarButtonType tab)
    {
        // From the main tab, a click on Main does nothing and one on DailyChallenge opens the
        // calendar. After that the two have changed roles. Only the way to the calendar goes
        // through Report, which also makes this screen the current placement.
        if (tab == TabBarButtonType.Main && isDailyOpened)
        {
            menu.Events.SendScreenAction(ScreenId, "main_tab");
            BehindWhite(() => isDailyOpened = false);
        }
        else if (tab == TabBarButtonType.DailyChallenge && !isDailyOpened)
        {
            Report("dc_tab");
            BehindWhite(OpenCalendar);
        }
    }

    void OpenCalendar()
    {
        features.OpenCalendar?.Invoke();
        menu.StatusBar.SetStyle(StatusBarStyle.Light);
        // Set last, so if opening the calendar throws, the flag stays false and the tab can be
        // clicked again.
        isDailyOpened = true;
    }

    void BehindWhite(Action change) => menu.White.FadeIn(() =>
    {
        // Runs from the fade-in's callback and before the fade-out, so that the change happens
        // under the white.
        Stage.Guard(change, this);
        menu.White.FadeOut();
    });

    void GoToBackground()
    {
        if (isBackAllowed && !View.TouchBlocker.Active) utils.GoToBackground();
    }
}
