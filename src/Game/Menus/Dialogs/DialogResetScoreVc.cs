/*
 * Puts a yes-or-no question through the sheet of DialogWindow, whose Confirm and Decline run the
 * opener's callbacks, so the reset itself is left to OnYesClick.
 */
using Corvane.Stages;

namespace Corvane.Game.Menus;

/// <summary>Asks whether to reset the carried Vegas total.</summary>
public sealed class DialogResetScoreVc : DialogWindow
{
    public override string ScreenId => "dialog_reset_score";

    public static DialogResetScoreVc Build(SceneObject window)
    {
        var dialog = window.Add(new DialogResetScoreVc());
        dialog.AddQuestion("dialog_reset_score_title", "dialog_new_game_text", "common_reset", "common_cancel");
        return dialog;
    }
}
