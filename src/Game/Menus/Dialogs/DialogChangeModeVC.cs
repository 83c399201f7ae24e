using Corvane.Stages;

namespace Corvane.Game.Menus;

/// <summary>Tells that another scoring mode applies from the next deal on.</summary>
public sealed class DialogChangeModeVC : DialogWindow
{
    public override string ScreenId => "dialog_mode_screen";

    public static DialogChangeModeVC Build(SceneObject window)
    {
        var dialog = window.Add(new DialogChangeModeVC());
        dialog.AddQuestion("settings_scoring", "dialog_mode_text", "common_ok", noKey: null);
        return dialog;
    }
}
