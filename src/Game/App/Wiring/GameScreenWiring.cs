/*
 * Builds the usual and the landscape screen of a game scene and wires their parts to the deal, the
 * table and the flow. Templates offers the window builders, while AddTo adds what does not belong
 * to a single screen. Both builders start with BuildParts for the shared view, numbers and
 * buttons, then add their own animations, and then AddRunEnding, which needs a way to tell that no
 * moves are left. The fields call Require on construction, so the deal's controller, table and
 * flow must be bound before an instance is made.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Core.ProjectContext;

namespace Corvane.Game.App;

/// <summary>Builds the two game screens of a game scene, and hands each of their parts its services.</summary>
/// <param name="windows">The scene's window manager.</param>
/// <param name="tutorial">The script, in the tutorial deal.</param>
sealed class GameScreenWiring(WindowsManager windows, TutorialController? tutorial)
{
    readonly CoreGameController controller = Require<CoreGameController>();
    readonly GameController table = Require<GameController>();
    readonly DealFlow flow = Require<DealFlow>();
    readonly GameScreenProvider screens = Require<GameScreenProvider>();
    readonly HighScoreProvider run = Require<HighScoreProvider>();
    readonly OrientationProvider orientation = Require<OrientationProvider>();
    readonly IDeviceTypeProvider device = Require<IDeviceTypeProvider>();
    readonly CorvaneAbTestsController groups = Require<CorvaneAbTestsController>();
    readonly EventManagerCorvane events = Require<EventManagerCorvane>();
    readonly InputLocker inputLocker = Require<InputLocker>();
    readonly AudioManager audio = Require<AudioManager>();

    CorvaneGame Game => controller.Game;

    /// <summary>
    /// High score mode decides several things at once: such a screen is never plain, it gets a
    /// record animation in the usual layout, and it may get the button to the results.
    /// </summary>
    bool IsRun => Game.GameMode == GameMode.HighScore;

    /// <summary>
    /// Created on first use and then kept, so PhoneRotation and both screens share one navigation.
    /// Its services are required only at that first use.
    /// </summary>
    GameScreenNavigation Navigation => field ??= new(
        windows, flow, Game, Require<GameSceneOnlyModeProvider>(), Require<CurrentUIPlacementProvider>(), Require<CorvaneLumoUtilsAndroid>(), events);

    /// <summary>
    /// Each read makes a new settings object, but its first two builders are methods of this
    /// instance, so windows built from different reads still share the same fields and navigation.
    /// </summary>
    public UiSceneSettings Templates => new UiSceneSettings().Add(BuildUsual).Add(BuildLandscape).Add(LumoPopupView.Build);

    /// <summary>Adds to the scene what outlives a single game screen.</summary>
    public void AddTo(SceneObject scene)
    {
        scene.Add(new PhoneRotation(screens, windows, orientation, Navigation, table, flow, Require<AdsManagerCorvane>(), audio));
        scene.Add(new RewardCurtain(Require<CorvaneRewardedManager>(), screens));
        // Only the tutorial deal has a script; in other deals neither the hand nor the hints are
        // created.
        if (tutorial == null) return;
        var hand = TutorHand.Build(table.Field.AddChild("Hand"));
        scene.Add(new TutorialHints(tutorial, Game, table, Require<IHintProvider>(), Require<HintController>(), Require<VisualHintController>(), hand));
    }

    GameScreenVc BuildUsual(SceneObject window)
    {
        // A screen is plain when the deal is no high score run and the player is not in the
        // NewLoop group. For example, a daily deal outside that group gets the PlainHudLayout, an
        // undo button with NeedsStock false and an auto solve button with ReplacesBar false.
        var isPlain = !IsRun && !groups.NewLoop;
        var parts = BuildParts(window, isPlain);
        var view = parts.View;
        view.MakeRoomForBanner(Require<AdsManagerCorvane>().GetBannerHeight(), Require<CorvaneLumoUtilsAndroid>().GetDensity());
        if (isPlain) window.Add(new PlainHudLayout(view.Hud, table.Camera, Require<StatsController>().ShouldShowDefaultStatsInGame));
        // Record stays null outside a high score run, so code that plays it has to expect that.
        var animations = window.Add(new GameScreenAnimationsHandler(
            table, controller, Require<HintController>(), Require<IScoreProvider>(), orientation, device, inputLocker)
        {
            Record = IsRun ? BuildRecordAnimation(view.Hud.Stats) : null,
            NoMoreMoves = window.Add(new NMMStageAnimation(view.NoMoreMoves, orientation, device)),
            ToResults = ToResultsAnimation.Build(view.Hud, inputLocker, events),
            FadeOut = window.Add(new GameScreenFadeOutAnimation(view.Fade)),
            FadeIn = window.Add(new GameScreenFadeInAnimation(view.Fade)),
        });
        // Has to come after the animations exist, because their no-more-moves stage is what
        // RunEnding will call to tell the player.
        AddRunEnding(window, animations.OnNoMoreMovesStage, Navigation.OfferSecondChance);
        // Both conditions must hold for the button. In all other cases the advice reports to the
        // navigation instead: a high score run outside the WinScreenToResults group, for instance,
        // still takes the else branch.
        if (IsRun && groups.WinScreenToResults) window.Add(new ToResultsButton(view.Hud.Bar, animations.ToResults, Game, Require<IHintProvider>(), flow));
        else parts.Advice.NoMovesFound += Navigation.OnNoMovesHinted;
        var tip = ChangeToLandscapeTutorialPopup.Build(view.Hud.Object.AddChild("Tip"), Require<ChangeToLandscapeTutorialProvider>(), inputLocker);
        return window.Add(new GameScreenVc(parts, inputLocker) { Animations = animations, LandscapeTip = tip });
    }

    SpiderLandscapeGameScreen BuildLandscape(SceneObject window)
    {
        // Landscape never counts as plain, whatever the mode or group, so its undo button needs
        // the stock and its auto solve button replaces the bar.
        var parts = BuildParts(window, isPlain: false);
        var view = parts.View;
        var screen = window.Add(new SpiderLandscapeGameScreen(parts, table)
        {
            Animations = window.Add(new SpiderLandscapeGameScreenAnimationsHandler
            {
                FadeOut = window.Add(new SpiderLandscapeGameScreenFadeOutAnimation(view.Fade, inputLocker)),
                FadeIn = window.Add(new SpiderLandscapeGameScreenFadeInAnimation(view.Fade, inputLocker)),
                HighscoreBeaten = window.Add(new SpiderLandscapeGameScreenHighScoreBeatenAnimation(view.Hud, audio)),
                NoMoreMoves = window.Add(new SpiderLandscapeGameScreenNMMAnimation(view.NoMoreMoves, orientation)),
            }),
        });
        // This screen offers no second chance: RunEnding gets null for it, where the usual screen
        // passes the navigation's offer.
        AddRunEnding(window, screen.TellNoMoves, offerSecondChance: null);
        parts.Advice.NoMovesFound += Navigation.OnNoMovesHinted;
        return screen;
    }

    /// <summary>Builds what both screens have.</summary>
    GameScreenParts BuildParts(SceneObject window, bool isPlain)
    {
        var texts = Require<ILocalizationController>();
        var view = GameScreenView.Build(window, texts, audio, groups.SecondChance);
        // Needed at build time, since TableScene forwards a background change only to the screen
        // that is current when it happens.
        view.BannerWafer.Color = Require<StyleProvider>().Background.BannerWaferColor;
        var hud = view.Hud;
        hud.Message.Settings = Require<HintAnimationSettings>();
        // Built before the undo button and the hint button, as both are given this advice.
        var advice = window.Add(new MoveAdvice(
            hud.Message, table, controller, Require<IHintProvider>(), Require<VisualHintController>(), Require<NoMoreMovesProvider>(), groups, events, audio));
        window.Add(new DealNumbers(hud.Stats, controller, Require<IScoreProvider>(), Require<IScoreFacade>(), run, groups, texts));
        var undos = Require<UndoCountProvider>();
        undos.CheckReward();
        Require<HintCountProvider>().CheckReward();
        window.Add(new UndoButton(hud, advice, table, controller, undos, new(Require<IDataProvider>()), inputLocker, events, audio)
        {
            NeedsStock = !isPlain,
        });
        window.Add(new AutoSolveButton(hud, table, controller, audio) { ReplacesBar = !isPlain });
        hud.Bar.Hint.Button.Does(advice.ShowHint);
        view.WellDone.Skip.Does(table.WinAnimation.Skip);
        Navigation.Wire(hud);
        // BuildTutorial runs while these arguments are evaluated, thus after the other HUD parts
        // have been added, and gives null outside the tutorial deal.
        return new(view, advice, Navigation, BuildTutorial(window, hud), screens, controller, run, audio, Require<StatusBarProvider>());
    }

    /// <summary>
    /// NhsEnabled picks one of two animations that share a base type. BuildUsual calls this for
    /// high score runs only.
    /// </summary>
    RecordAnimation BuildRecordAnimation(HudStats stats) => run.NhsEnabled
        ? NHSBeatenAnimation.Build(stats, run, audio, inputLocker)
        : stats.Object.Add(new HighscoreBeatenAnimation(stats, run, audio));

    /// <summary>
    /// Added to both screens in every mode, so telling a run from other deals is not done here. The
    /// two actions are all that differs between the screens.
    /// </summary>
    void AddRunEnding(SceneObject window, Action<Action> tellNoMoves, Action? offerSecondChance) =>
        window.Add(new RunEnding(Game, table, flow, screens, Require<HighscoreSecondChanceProvider>(), inputLocker)
        {
            TellNoMoves = tellNoMoves,
            OfferSecondChance = offerSecondChance,
        });

    TutorialVc? BuildTutorial(SceneObject window, GameHud hud)
    {
        if (tutorial == null) return null;
        var reports = new TutorialReports(events, Require<CurrentUIPlacementProvider>(), Require<ScreenOpenedCountProvider>(), Require<IWindowsInfoProvider>());
        var exit = new TutorialExit(flow, Require<TutorialProvider>(), Require<GameSceneOnlyModeProvider>(), Require<InterstitialPlacementStartGame>());
        return TutorialVc.Build(window.AddChild("Tutorial"), hud, tutorial, reports, exit);
    }
}
