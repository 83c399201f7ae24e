using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Asks whether to end the game for a new one.</summary>
public sealed class DialogNewGameVc : DialogWindow
{
    public override string ScreenId => "dialog_change_suits_mode";

    public static DialogNewGameVc Ask(IWindowsManager windows, DialogRequest request) => windows.Open<DialogNewGameVc, DialogRequest>(request, isPopup: true);

    public static DialogNewGameVc Build(SceneObject window)
    {
        var dialog = window.Add(new DialogNewGameVc());
        dialog.AddQuestion("dialog_new_game_title", "dialog_new_game_text", "game_newgame", "dialog_new_game_no");
        return dialog;
    }

    /// <summary>The dialog stays in view, without input, until the new game replaces the scene.</summary>
    protected override void Confirm()
    {
        Unsubscribe();
        Manager.OnEscape = null;
        Request.OnYesClick?.Invoke();
    }
}
