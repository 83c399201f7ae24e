/*
 * Lists named scenes with a menu window, a popup or a dialog open, each as an action on a stage.
 * InMenu and InDeal start the app in a known state, over the main screen or over a daily deal, and
 * hand the WindowsManager to a callback once that screen is ready. Popup, Option, Dialog and
 * Styles are the usual callbacks; they differ in what they pass to the window and in whether they
 * wait for it. The waiting goes through WhenOnTop, as the screens come up some time after the
 * start.
 */
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Sheets;

/// <summary>The main screen, the settings, and the popups of a deal.</summary>
static class MenuSheets
{
    /// <summary>
    /// The first entry skips the preparation in InMenu and shows the menu of a fresh start, while
    /// "main" shows it with a run in progress. The windows that belong to a game are opened with
    /// InDeal, the others with InMenu.
    /// </summary>
    public static readonly (string Name, Action<Stage> Open)[] All =
    [
        ("main-first", QuickStart.AtMenu),
        ("main", InMenu(_ => { })),
        ("main-loading", InMenu(windows => windows.Open<LoadingScreenVc>())),
        ("settings", InMenu(windows => SettingsScreenVc.OpenOver(windows, ""))),
        ("settings-daily", InDeal(windows => SettingsScreenVc.OpenOver(windows, ""))),
        ("suits", Option<SuitsModeScreenVc>()),
        ("draw-mode", Option<DrawModeScreenVc>(screen => Press(screen, "settings_drawmode_draw3"))),
        ("scoring", Option<ScoringModeVc>(screen => Press(screen, "settings_scoring_cumulative"))),
        ("statistics", Option<StatisticsVc>()),
        ("about", Option<AboutVc>()),
        ("about-links", InMenu(OpenAboutWithLinks)),
        ("licences", Option<NoticesVc>()),
        ("ask-new-game", Dialog<DialogNewGameVc>()),
        ("ask-mode", Dialog<DialogChangeModeVC>()),
        ("ask-reset-score", Dialog<DialogResetScoreVc>()),
        ("ask-reset-statistics", Dialog<DialogResetStatisticsVc>(dialog => dialog.SetTitleText(draw1: true))),
        ("extra-hints", InMenu(Popup<ExtraHintsPopupVc>)),
        ("event-level-choices", InMenu(Popup<ActionSheetLiveOpsVc>)),
        ("faces", Styles(CustomizationType.CardFaces)),
        ("backs", Styles(CustomizationType.CardBacks)),
        ("tables", Styles(CustomizationType.Backgrounds)),
        ("no-moves", InDeal(Popup<NoMovesVc>)),
        ("no-moves-joker", InDeal(OfferJoker)),
        ("restart", InDeal(Popup<RestartPopupVc>)),
        ("second-chance", InDeal(Popup<SecondChancePopupVc>)),
        ("next-game-choices", InDeal(Popup<ActionSheetWinScreenVc>)),
    ];

    /// <summary>
    /// Has the shape of the callback that InMenu and InDeal take, so it can be passed by name. The
    /// window gets an empty string as its data.
    /// </summary>
    static void Popup<T>(WindowsManager windows) where T : class, IWindowController => windows.Open<T, string>("", isPopup: true);

    static Action<Stage> Option<T>(Action<T>? then = null) where T : OptionScreen => InMenu(windows =>
    {
        var screen = windows.Open<T, string>("", isPopup: true);
        // The step presses buttons, so it waits until the screen has subscribed; a press before
        // that could go unheard.
        Deferred.WaitFor(() => screen.IsSubscribed, () => then?.Invoke(screen));
    });

    /// <summary>
    /// Unlike Option, this runs the step right after opening, without waiting: the step here sets a
    /// text and presses nothing.
    /// </summary>
    static Action<Stage> Dialog<T>(Action<T>? then = null) where T : DialogWindow => InMenu(windows =>
    {
        var dialog = windows.Open<T, DialogRequest>(new(""), isPopup: true);
        then?.Invoke(dialog);
    });

    static Action<Stage> Styles(CustomizationType tab) => InDeal(windows => CustomizationScreenVc.OpenOver(windows, "").ShowTab(tab));

    /// <summary>
    /// Finds the button by the name of its object, not by the text it shows. The name must exist
    /// below the screen, or the call fails on null.
    /// </summary>
    static void Press(Component screen, string name) => screen.Object.GetAllBelow<Button>().Find(button => button.Object.Name == name)!.Click();

    static void OpenAboutWithLinks(WindowsManager windows)
    {
        const string page = "https://example.org";
        // The links are set before the window opens, so that it can show them from the start.
        MakerLinks.Current = new() { MoreGames = page, Website = page, Facebook = page, Terms = page, PrivacyPolicy = page, PrivacySettings = page };
        Popup<AboutVc>(windows);
    }

    static void OfferJoker(WindowsManager windows)
    {
        // A deal that is owed a joker.
        ProjectContext.Require<GamesManager>().Game!.Stats.JokersCount = -1;
        Popup<NoMovesVc>(windows);
    }

    /// <summary>Opens a window over the main screen of a player who is in the second stage of a run.</summary>
    static Action<Stage> InMenu(Action<WindowsManager> open) => stage =>
    {
        QuickStart.With(CorvaneApp.Create(stage, new PluginAnalytics()), _ =>
        {
            var run = ProjectContext.Require<HighScoreProvider>();
            // The mode is chosen before the run is reset, the record is saved before it is loaded,
            // and the stage is won last, so that the reset does not undo it. The menu is loaded
            // after all that and finds the finished state.
            ProjectContext.Require<ISuitsModeProvider>().SuitsMode = SuitsMode.Suits2;
            run.Reset();
            run.SetAndSaveHighScore(HighScorePeriod.AllTime, 8930);
            run.LoadHighScore();
            run.OnStageFinished(won: true);
            CorvaneSceneManager.LoadScene(CorvaneSceneManager.MenuScene);
        });
        // Waits outside the start callback, because loading the scene does not yet put the main
        // screen on top.
        WhenOnTop<MainScreenViewController>(open);
    };

    /// <summary>Opens a window over a daily deal.</summary>
    static Action<Stage> InDeal(Action<WindowsManager> open) => stage =>
    {
        QuickStart.With(CorvaneApp.Create(stage, new PluginAnalytics()), games =>
        {
            // Takes the day from the host's clock, and uses one value for both the selected date
            // and the deal, so that the two agree.
            var today = stage.Host.Now.Date;
            ProjectContext.Require<DailyGameProvider>().LastSelectedDate = today;
            games.StartDaily(today, "sheet");
        });
        WhenOnTop<IGameScreen>(open);
    };

    /// <summary>
    /// Checks again and again until the top window is a T and has subscribed. While there is no
    /// WindowsManager yet, the condition is simply false. A window on top of the expected one holds
    /// the callback back.
    /// </summary>
    static void WhenOnTop<T>(Action<WindowsManager> open) => Deferred.WaitFor(
        () => ProjectContext.GetInstance<WindowsManager>()?.GetTop() is T and IWindowController { IsSubscribed: true },
        () => open(ProjectContext.Require<WindowsManager>()));
}
