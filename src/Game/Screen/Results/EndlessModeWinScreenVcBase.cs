/*
 * Holds what the results of a run share: the outcome fills the layout and names the screen in
 * analytics, and two buttons lead on. Derived screens pass in the outcome and add the buttons they
 * want while they are built.
 */
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The results of a run: its last position, its total, and the ways to a new run and to the menu.</summary>
public abstract class EndlessModeWinScreenVcBase(ResultsServices services, ResultsLayout layout, RunOutcome outcome) : WinScreenVcBase(services, layout)
{
    public override string ScreenId => outcome.Name;

    protected RunOutcome Outcome => outcome;

    protected override void OnInit()
    {
        // The board and the outcome are put into the layout before the base class initialises.
        Layout.AddBoard(Services.Table.CaptureGameViewAsTexture());
        outcome.ShowOn(Layout, Services);
        base.OnInit();
    }

    protected void AddNewGameButton() => Layout.AddMainButton("game_newgame", Object.Click(OnNewGameButtonClick));

    protected void AddMainMenuButton() => Layout.AddSecondButton("win_screen_main_menu", Object.Click(OnMainButtonClick));

    protected override void SendWinScreenShownEvent() =>
        Services.Events.SendWinScreenShown(Services.HighScore.TotalScore, Services.Game.GameMode, outcome.Name);

    /// <summary>
    /// The last value is 1 if the player has had the details wholly in sight, else 0.
    /// </summary>
    protected override void SendWinScreenActionEvent(string action) =>
        Services.Events.SendWinScreenAction(action, Services.Game.GameMode, outcome.Name, IsTargetRectShown ? 1 : 0);

    protected override void SetDefaultScreenType() => CorvaneSceneManager.DefaultScreenType = ScreenType.Main;

    void OnNewGameButtonClick()
    {
        // The screen is left, with its action named, before the flow moves on.
        Leave(WinScreenActions.NewGame);
        Services.Flow.StartNewGame(outcome.NewGamePlacement);
    }

    void OnMainButtonClick()
    {
        Leave(WinScreenActions.MainScreen);
        Services.Flow.GoToMenu(ScreenType.Main);
    }
}
