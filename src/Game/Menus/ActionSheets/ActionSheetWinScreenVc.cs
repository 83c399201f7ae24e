using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Menus;

/// <summary>Asks what to play after a random deal: a new one, the same one, or the daily challenge.</summary>
public sealed class ActionSheetWinScreenVc(MenuServices menu, SceneObject content) : ActionSheetVc(menu, content), IReportedAlert, ITimedWindow
{
    /// <summary>Raised when one of the three choices is taken.</summary>
    public event Action? ExitButtonClicked;

    public override string ScreenId => "action_sheet";

    public static ActionSheetWinScreenVc Build(SceneObject window, MenuServices menu, GamesManager games, DealFlow flow)
    {
        var sheet = window.Add(new ActionSheetWinScreenVc(menu, AddContent(window)));
        sheet.AddChoices(
            ("game_newgame", () => sheet.Exit("start_new_game", () => games.StartNewRandom("winscreen_new"))),
            ("no_moves_popup_restart", () => sheet.Exit("restart_this_game", () => flow.Restart("winscreen_restart"))),
            ("dc_banner_title", () => sheet.Exit("daily_challenge", () => flow.GoToMenu(ScreenType.Daily), reportsFirst: true)));
        return sheet;
    }

    /// <summary>The sheet stays in view, without input, until the scene is replaced.</summary>
    void Exit(string action, Action leave, bool reportsFirst = false)
    {
        Unsubscribe();
        Manager.OnEscape = null;
        Menu.Clock.SetPauseState(false);
        if (reportsFirst) SendActionSheetAction(action);
        ExitButtonClicked?.Invoke();
        if (!reportsFirst) SendActionSheetAction(action);
        leave();
    }
}
