using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Where the game screen leads: to the menu, the settings and the popups that end a deal or begin another.</summary>
public sealed class GameScreenNavigation(
    IWindowsManager windows,
    DealFlow flow,
    CorvaneGame game,
    GameSceneOnlyModeProvider gameSceneOnly,
    CurrentUIPlacementProvider placement,
    CorvaneLumoUtilsAndroid utils,
    EventManagerCorvane events)
{
    const string ScreenId = GameScreen.Id, Question = "are_you_sure";

    /// <summary>The action that analytics reports for the back button: it names the screen that the menu will open.</summary>
    static string BackAction => CorvaneSceneManager.DefaultScreenType switch
    {
        ScreenType.Main => "main_screen",
        ScreenType.Daily => "dc",
        ScreenType.LiveOpsWin or ScreenType.LiveOpsGame => "event",
        ScreenType.Tournaments => "back_to_tournament",
        _ => "",
    };

    /// <summary>Shows the buttons that this deal has, and gives them their work.</summary>
    public void Wire(GameHud hud)
    {
        hud.Back.Object.Active = !gameSceneOnly.GameSceneOnlyModeEnabled;
        hud.NewGame.Object.Active = gameSceneOnly.GameSceneOnlyModeEnabled;
        hud.Bar.Restart.Object.Active = game.GameMode is GameMode.DailyChallenge or GameMode.LiveOps;
        if (game.GameMode == GameMode.Tutorial) hud.HideButtons();

        var o = hud.Object;
        hud.Back.Does(o.Click(() => flow.GoToMenu(uiPlacement: ScreenId), BackAction));
        hud.NewGame.Does(o.Click(AskForNewGame, "back_new_game"));
        hud.Settings.Does(o.Click(() => Open(OpenSettings)));
        hud.Customize.Does(o.Click(() => Open(() => CustomizationScreenVc.OpenOver(windows, ScreenId)), "customization_screen"));
        hud.Bar.Restart.Button.Does(o.Click(() => OpenPopup<RestartPopupVc>("restart"), "restart"));
    }

    /// <summary>Leaves for the menu; a game without a menu goes to the background.</summary>
    public void OnEscape()
    {
        if (gameSceneOnly.GameSceneOnlyModeEnabled) utils.GoToBackground();
        else flow.GoToMenu();
    }

    /// <summary>Asks whether the run is to be given up for a new one.</summary>
    public void AskForNewGame()
    {
        if (flow.IsLeft) return;
        AskForNewGame("back_new_game");
        events.SendAlertDisplay(Question, ScreenId);
    }

    /// <summary>Opens the question again over the new screen of a phone that was turned. For analytics it is still the same one.</summary>
    public void RepeatQuestion() => AskForNewGame(ScreenId);

    /// <summary>Ends a deal for which the hint has no move. All but a run first offer what can be done instead.</summary>
    public void OnNoMovesHinted()
    {
        if (game.GameMode != GameMode.HighScore) OpenPopup<NoMovesVc>(ScreenId);
        flow.OnNoMovesHinted();
    }

    public void OfferSecondChance() => OpenPopup<SecondChancePopupVc>(ScreenId);

    void AskForNewGame(string placement) => DialogNewGameVc.Ask(windows, new(
        ScreenId,
        () =>
        {
            events.SendAlertAction(Question, "new_game");
            flow.StartNewGame(placement);
        },
        () => events.SendAlertAction(Question, "continue")));

    /// <summary>Unlike the other buttons' actions, this one is reported after the screen that it opens.</summary>
    void OpenSettings()
    {
        SettingsScreenVc.OpenOver(windows, ScreenId);
        events.SendScreenAction(ScreenId, "settings");
    }

    void OpenPopup<T>(string data) where T : class, IWindowController => Open(() => windows.Open<T, string>(data, isPopup: true));

    void Open(Action open)
    {
        if (flow.IsLeft) return;
        placement.CurrentUIPlacement = ScreenId;
        open();
    }
}
