/*
 * Puts the figures of a won deal on the screen and handles its two buttons, on top of what
 * WinScreenVcBase shares. Build makes the layout, attaches the controller and wires the clicks.
 * OnInit fills the head and the rows from the game, the score and the statistics, and then runs
 * the base setup. The new game button opens an action sheet over this screen, which stays
 * subscribed; the menu button leaves it. OnLateUpdate keeps that sheet beside the buttons.
 */
using System.Globalization;
using System.Numerics;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The results of a won random deal: the board as it was won, the score, the moves and the time.</summary>
public class WinScreenVc(ResultsServices services, ResultsLayout layout) : WinScreenVcBase(services, layout)
{
    const float SheetOverhang = 36;

    /// <summary>
    /// Null until the new game button is pressed. It is kept after that, so whoever uses it must
    /// check IsShown as well.
    /// </summary>
    ActionSheetWinScreenVc? actionSheet;

    public override string ScreenId => "win_screen";

    public static WinScreenVc Build(SceneObject window, ResultsServices services)
    {
        var layout = ResultsLayout.Build(window, services.TableColors, services.Device.IsTablet());
        layout.AddBoard(services.Table.Screenshots.BeforeWinAnimationTexture);
        // Created before the buttons, because their click handlers are its methods.
        var screen = window.Add(new WinScreenVc(services, layout));
        layout.AddMainButton("game_newgame", window.Click(screen.OnNewGameButtonClick));
        layout.AddSecondButton("win_screen_main_menu", window.Click(screen.OnMainButtonClick));
        return screen;
    }

    public override void PlayAnimations(bool instant)
    {
        // Sounds at once, even when instant is set; the fireworks wait until the fade and any
        // flight of the board picture are over.
        Services.Audio.PlaySound(SoundType.Firework);
        PlayOpening(instant, hasFireworks: true);
    }

    protected override void OnInit()
    {
        var game = Services.Game;
        var score = Services.Score.TotalScore;
        // These are the figures for this draw mode alone. They must include this win already,
        // since a new best is found by equality: with a stored best of 500, a score of 500 is a
        // new best and 480 is not.
        var stats = Services.Stats.GetStats(game.DrawMode);
        var isPrank = game.ScoreMode == ETypeScore.Prank;
        // A best score of 0 means that there is none yet.
        var isNewBest = !isPrank && score > 0 && stats.BestStandardScore == score;

        Layout.Head.Show("win_screen_solved", Services.Format(score), isNewBest ? "crown" : null, isGold: true);
        Layout.Head.ShowLabel(isPrank ? "win_screen_score_prank" : isNewBest ? "win_screen_new_best_score" : "game_score");
        Describe(Layout.Head);
        Layout.Background.HasRays = true;

        var rows = Layout.AddRows();
        rows.Add(isNewBest ? "win_screen_best_score" : "game_score", Services.Format(score));
        rows.Add("game_moves", game.Stats.MovesCount.ToString(CultureInfo.InvariantCulture));
        rows.Add("game_time", game.Stats.TimeInSeconds.ConvertToMMSS());
        rows.Add("win_screen_best_time", stats.BestTime.ConvertToMMSS());
        // Comes last, so that the head and the rows exist when the base class sets IsCompressed,
        // adds the tournament widget and sends the shown event.
        base.OnInit();
    }

    /// <summary>Says which deal was won.</summary>
    protected virtual void Describe(ResultsHead head)
    {
        // Must return for HighScore before GetModeKey is reached, which throws for it. A Vegas
        // deal with Draw3 gives the Vegas text, a comma and the text for draw three.
        var game = Services.Game;
        if (game.ScoreMode == ETypeScore.HighScore) return;
        var drawKey = game.DrawMode == DrawMode.Draw3 ? "settings_drawmode_draw3" : "settings_drawmode_draw1";
        head.Description.Text = $"{Services.Texts.GetText(GetModeKey(game.ScoreMode))}, {Services.Texts.GetText(drawKey)}";
    }

    protected override void OnLateUpdate() => PlaceActionSheet();

    protected override void SendWinScreenShownEvent() => Services.Events.SendWinScreenShown(Services.Score.TotalScore, Services.Game.GameMode);

    protected override void SendWinScreenActionEvent(string action) =>
        Services.Events.SendWinScreenAction(action, Services.Game.GameMode, statisticsScroll: IsTargetRectShown ? 1 : 0);

    static string GetModeKey(ETypeScore scoreMode) => scoreMode switch
    {
        ETypeScore.Standard or ETypeScore.SpiderHighScore => "settings_scorringmode_standard",
        ETypeScore.Vegas => "settings_game_vegas",
        ETypeScore.Prank => "settings_scorringmode_prank",
        _ => throw new ArgumentException($"No Key for score type {scoreMode}"),
    };

    void OnNewGameButtonClick()
    {
        // Uses Report and not Leave, so this screen goes on taking clicks under the popup.
        Report(WinScreenActions.NewGame);
        actionSheet = Manager.Open<ActionSheetWinScreenVc, string>(ScreenId, isPopup: true);
        // Places the sheet now instead of waiting for the next late update.
        PlaceActionSheet();
    }

    /// <summary>On a tablet the sheet lies over the buttons; on a phone it stays at the lower edge.</summary>
    void PlaceActionSheet()
    {
        // Covers a sheet that was not opened yet, one that is hidden again, and the phone, where
        // its position is left alone.
        if (actionSheet is not { IsShown: true } || !Services.Device.IsTablet()) return;
        var buttons = Layout.Buttons.Object;
        actionSheet.SetPosition(buttons.ToWorld(new Vector2(buttons.Bounds.Center.X, buttons.Bounds.Min.Y - SheetOverhang)));
    }

    void OnMainButtonClick()
    {
        // Comes before GoToMenu: it unsubscribes the screen, so a second click can't start the way
        // to the menu again.
        Leave(WinScreenActions.MainScreen);
        Services.Flow.GoToMenu();
    }
}
