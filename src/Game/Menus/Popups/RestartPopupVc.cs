/*
 * Builds a dialog that offers to deal again or to cancel, and holds the clock while it is in view.
 * Cancel and escape both lead to Close, which goes back and lets HideLogic resume the clock.
 * Restart instead leaves the popup standing and hands over to the deal flow.
 */
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Asks whether to start the deal over.</summary>
public sealed class RestartPopupVc(MenuServices menu, DealFlow flow) : AbstractWindowViewController, IOpen<string>, IReportedAlert, ITimedWindow
{
    public override string ScreenId => "restart";

    public static RestartPopupVc Build(SceneObject window, MenuServices menu, DealFlow flow)
    {
        var popup = window.Add(new RestartPopupVc(menu, flow));
        var sheet = window.AddDialog();
        sheet.AddTitle("restart_popup_title");
        sheet.AddNote("restart_popup_text");
        var buttons = sheet.AddButtons();
        buttons.AddFilledButton("game_screen_restart", window.Click(popup.Restart));
        buttons.AddSoftButton("common_cancel", window.Click(popup.Close, "cancel"));
        return popup;
    }

    public void Open(string placement) { }

    protected override void OnSubscribe() => Manager.OnEscape = Close;

    protected override void ShowLogic(Action? onComplete)
    {
        menu.Clock.SetPauseState(true);
        base.ShowLogic(onComplete);
    }

    protected override void HideLogic(Action? onComplete)
    {
        menu.Clock.SetPauseState(false);
        base.HideLogic(onComplete);
    }

    /// <summary>The popup stays in view, without input, until the new deal replaces the scene.</summary>
    void Restart()
    {
        // Input goes first, so that neither a second click nor escape can act while the scene is
        // being replaced.
        Unsubscribe();
        Manager.OnEscape = null;
        // The popup is not closed here, so the clock has to be resumed without HideLogic.
        menu.Clock.SetPauseState(false);
        flow.ReportLoss();
        menu.Events.SendAlertAction(ScreenId, "restart");
        flow.Restart("popup_restart");
    }

    void Close()
    {
        menu.SetCurrentPlacement(this);
        Manager.Back();
    }
}
