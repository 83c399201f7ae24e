using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>What the file-name dialog is opened with.</summary>
/// <param name="Title">What the name is for.</param>
/// <param name="Callback">Called with the name; not when the dialog is cancelled.</param>
/// <param name="CopyOf">A document for whose copy a free name is proposed; without one the field starts empty.</param>
public sealed record FilenameSettings(string Title, Action<string> Callback, string? CopyOf = null);

/// <summary>Asks for the name of a document, and takes only one that can be a file's.</summary>
public sealed class FilenameViewController(RulesLibrary library, Caption title, FormField name) : AbstractWindowViewController, IOpen<FilenameSettings>
{
    Action<string>? callback;

    public override string ScreenId => "filename_dialog";

    public static FilenameViewController Build(SceneObject window, RulesLibrary library)
    {
        var sheet = window.AddToolDialog();
        var dialog = window.Add(new FilenameViewController(library, sheet.AddHeading(""), new(sheet, "Name", "", width: 256)));
        var buttons = sheet.AddDialogButtons();
        buttons.AddToolButton("Cancel", dialog.Close);
        buttons.AddToolButton("OK", dialog.Confirm, isFilled: true);
        return dialog;
    }

    public void Open(FilenameSettings settings)
    {
        callback = settings.Callback;
        title.Text = settings.Title;
        name.Field.Text = settings.CopyOf is { } original ? GetFreeName(original) : "";
        name.Refuse(null);
    }

    protected override void OnInit()
    {
        name.Field.Changed += text => name.Refuse(library.IsTaken(text) ? "Saving will replace the game of this name." : null);
        // A click ends the edit too, but may be one on "Cancel".
        name.Field.Edited += _ =>
        {
            if (Stage.Input.IsDown(Key.Enter)) Confirm();
        };
    }

    protected override void OnSubscribe() => Stage.Input.Focus = name.Field;

    string GetFreeName(string original)
    {
        var taken = library.SavedNames.ToHashSet(StringComparer.OrdinalIgnoreCase);
        return Enumerable.Range(2, taken.Count + 1).Select(number => $"{original} {number}").First(free => !taken.Contains(free));
    }

    void Confirm()
    {
        var text = name.Field.Text;
        if (RulesLibrary.IsValidName(text))
        {
            Close();
            callback?.Invoke(text);
            return;
        }

        name.Refuse(string.IsNullOrWhiteSpace(text) ? "Enter a name." : "A name holds none of / \\ : * ? \" < > | or \"..\".");
        name.Field.Object.PunchScale(new(0.3f, 0), 1, swings: 1);
        // Enter has ended the edit.
        Stage.Post(() => Stage.Input.Focus = name.Field);
    }

    void Close() => Manager.Back();
}
