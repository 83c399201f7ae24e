/*
 * Edits the rules for moving a run, in the same way as the stacking page: controls show the
 * current values, and each edit is stored in the open document before it is reported.
 */
namespace Corvane.DevTools;

/// <summary>Edits what makes cards a run that moves as one.</summary>
public sealed class StackMovementTab(GameEditorController controller) : GameEditorTab(controller)
{
    public override string Title => "Moving";

    /// <summary>
    /// Looks only at the maximum, colour and suit, so neither the direction nor the free cell
    /// setting can make this page incomplete.
    /// </summary>
    public override string? ValidateRules() => Rules.StackMovement.Review();

    protected override void OnUpdateValues(EditorForm form)
    {
        var shown = Rules.StackMovement;
        form.Column.AddHeading("What moves as one run");
        form.AddInt("Max cards", shown.MovableMax, value => Rules.StackMovement.MovableMax = value, commitsEachKey: true);
        form.AddRuleValue("Same colour", shown.SameColor, value => Rules.StackMovement.SameColor = value);
        form.AddRuleValue("Same suit", shown.SameSuit, value => Rules.StackMovement.SameSuit = value);
        form.AddCheck("Ascending", shown.IsAscend, isOn => Rules.StackMovement.IsAscend = isOn);
        form.AddCheck("Depends on free cells", shown.FreeCellDepended, isOn => Rules.StackMovement.FreeCellDepended = isOn);
        form.Column.AddRemark("Yes and No together mean either. The game reads only colour and suit here; a run's direction is that of Stacking.");
    }
}
