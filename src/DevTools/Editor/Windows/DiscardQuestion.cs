using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>Asks before unsaved changes are lost, in front of the object that it is added to.</summary>
public sealed class DiscardQuestion : Component, IEscapeBlocker
{
    public bool BlocksEscape => true;

    public static void Ask(SceneObject parent, string document, Action discard)
    {
        parent.Find("Question")?.Destroy();
        var question = parent.AddChild("Question");
        question.Add(new DiscardQuestion());
        var sheet = question.AddToolDialog();
        sheet.AddHeading($"The rules \"{document}\" have unsaved changes");
        var buttons = sheet.AddDialogButtons();
        buttons.AddToolButton("Discard them", () =>
        {
            question.Destroy();
            discard();
        });
        buttons.AddToolButton("Cancel", question.Destroy, isFilled: true);
    }

    /// <summary>Late, so that the windows behind the question have let this Escape pass.</summary>
    protected override void OnLateUpdate()
    {
        if (Stage.Input.WentDown(Key.Escape)) Object.Destroy();
    }
}
