using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>A question or message over the current window. It takes one answer; Escape declines, and Space closes it without one.</summary>
public abstract class DialogWindow : AbstractWindowViewController, IOpen<DialogRequest>
{
    /// <summary>What the dialog was last opened with.</summary>
    public DialogRequest Request { get; private set; } = new("");

    public void Open(DialogRequest request) => Request = request;

    /// <summary>Closes it without an answer.</summary>
    public void Close() => Manager.Back();

    protected override void OnSubscribe() => Manager.OnEscape = Object.Click(Decline);

    protected override void OnUpdate()
    {
        // With a button in focus, Space presses that button and doesn't come here.
        if (IsSubscribed && Stage.Input.WentDown(Key.Space)) Close();
    }

    /// <summary>Adds a title, a text and a filled button, and a soft one that declines if it has a key.</summary>
    protected Caption AddQuestion(string? titleKey, string? textKey, string yesKey, string? noKey)
    {
        var sheet = Object.AddDialog();
        var title = sheet.AddTitle(titleKey);
        sheet.AddNote(textKey);
        var buttons = sheet.AddButtons();
        buttons.AddFilledButton(yesKey, Object.Click(Confirm));
        if (noKey != null) buttons.AddSoftButton(noKey, Object.Click(Decline));
        return title;
    }

    protected virtual void Confirm()
    {
        Request.OnYesClick?.Invoke();
        Close();
    }

    protected virtual void Decline()
    {
        Request.OnCloseClick?.Invoke();
        Close();
    }
}
