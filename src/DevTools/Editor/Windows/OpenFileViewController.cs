using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>What the open dialog is opened with.</summary>
/// <param name="Callback">Called with the chosen name; not when the dialog is cancelled.</param>
public sealed record OpenFileSettings(Action<string> Callback);

/// <summary>Lists the saved documents, and after them the built-in games.</summary>
public sealed class OpenFileViewController(RulesLibrary library, GameList list) : AbstractWindowViewController, IOpen<OpenFileSettings>
{
    public override string ScreenId => "open_dialog";

    public static OpenFileViewController Build(SceneObject window, RulesLibrary library)
    {
        var sheet = window.AddToolDialog();
        sheet.AddHeading("Open a game");
        var dialog = window.Add(new OpenFileViewController(library, new(sheet)));
        sheet.AddDialogButtons().AddToolButton("Cancel", dialog.Close);
        return dialog;
    }

    public void Open(OpenFileSettings settings) => list.Show([.. library.SavedNames, .. RulePresets.Names], library, name =>
    {
        settings.Callback(name);
        Close();
    });

    void Close() => Manager.Back();
}
