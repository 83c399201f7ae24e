/*
 * Reports the player's answer as a screen action before the base class runs the opener's callback
 * and closes the dialog. The deleting is left to that callback, and closing with Space reports
 * nothing.
 */
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Asks whether to delete the statistics of a draw mode.</summary>
public sealed class DialogResetStatisticsVc(EventManagerCorvane events) : DialogWindow
{
    Caption? title;

    public override string ScreenId => "statistics_reset";

    public static DialogResetStatisticsVc Build(SceneObject window, EventManagerCorvane events)
    {
        var dialog = window.Add(new DialogResetStatisticsVc(events));
        dialog.title = dialog.AddQuestion(titleKey: null, "stats_reset_confirm_text", "common_reset", "common_cancel");
        return dialog;
    }

    /// <summary>
    /// Build passes no title key, so the opener has to call this to give the question its title.
    /// </summary>
    public void SetTitleText(bool draw1) => title?.Says(draw1 ? "stats_reset_confirm_title_draw1" : "stats_reset_confirm_title_draw3");

    protected override void Confirm()
    {
        events.SendScreenAction(ScreenId, "confirm");
        base.Confirm();
    }

    protected override void Decline()
    {
        events.SendScreenAction(ScreenId, "cancel");
        base.Decline();
    }
}
