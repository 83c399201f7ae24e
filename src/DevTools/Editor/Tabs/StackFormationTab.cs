/*
 * Edits the stacking rules of the open document, and leaves validation to RulesReview, so the page
 * and the review of the whole rules give the same verdict.
 */
namespace Corvane.DevTools;

/// <summary>Edits what makes a card fit on another.</summary>
public sealed class StackFormationTab(GameEditorController controller) : GameEditorTab(controller)
{
    public override string Title => "Stacking";

    public override string? ValidateRules() => Rules.StackFormation.Review();

    protected override void OnUpdateValues(EditorForm form)
    {
        // Supplies only the values first shown; each handler looks the rules up again through the
        // controller when it stores.
        var shown = Rules.StackFormation;
        form.Column.AddHeading("What fits on a card");
        // Commits on each key, so the tab's mark and the note can follow the typing.
        form.AddInt("Max cards", shown.FormationMax, value => Rules.StackFormation.FormationMax = value, commitsEachKey: true);
        form.AddRuleValue("Same colour", shown.SameColor, value => Rules.StackFormation.SameColor = value);
        form.AddRuleValue("Same suit", shown.SameSuit, value => Rules.StackFormation.SameSuit = value);
        form.AddCheck("Ascending", shown.IsAscend, isOn => Rules.StackFormation.IsAscend = isOn);
        form.Column.AddRemark("Yes and No together mean either. Max cards is stored, but the game doesn't read it.");
    }
}
