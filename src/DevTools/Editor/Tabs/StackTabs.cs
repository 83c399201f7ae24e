/*
 * Holds the stacking and moving pages, which have the same shape: each fills its form from one
 * group of rules and stores each edit back into the open document. Both hand their maximum, colour
 * and suit to the Validate method of their shared base, so they word the same problem alike.
 */
using Corvane.Game.Engine;

namespace Corvane.DevTools;

/// <summary>Edits what makes a card fit on another.</summary>
public sealed class StackFormationTab(GameEditorController controller) : StackTab(controller)
{
    public override string Title => "Stacking";

    /// <summary>
    /// Reads the rules afresh on each call, since GameEditorTabs validates after every edit and
    /// change of tab.
    /// </summary>
    public override string? ValidateRules() => Validate(Rules.StackFormation.FormationMax, Rules.StackFormation.SameColor, Rules.StackFormation.SameSuit);

    protected override void OnUpdateValues(EditorForm form)
    {
        var shown = Rules.StackFormation;
        form.Column.AddHeading("What fits on a card");
        // The handlers go through Rules instead of the shown values, so they write to the document
        // that is open when the edit is made.
        form.AddInt("Max cards", shown.FormationMax, value => Rules.StackFormation.FormationMax = value, commitsEachKey: true);
        form.AddRuleValue("Same colour", shown.SameColor, value => Rules.StackFormation.SameColor = value);
        form.AddRuleValue("Same suit", shown.SameSuit, value => Rules.StackFormation.SameSuit = value);
        form.AddCheck("Ascending", shown.IsAscend, isOn => Rules.StackFormation.IsAscend = isOn);
        form.Column.AddRemark("Yes and No together mean either. Max cards is stored, but the game doesn't read it.");
    }
}

/// <summary>Edits what makes cards a run that moves as one.</summary>
public sealed class StackMovementTab(GameEditorController controller) : StackTab(controller)
{
    public override string Title => "Moving";

    /// <summary>
    /// Direction and free cells are left out, as either setting of those is complete.
    /// </summary>
    public override string? ValidateRules() => Validate(Rules.StackMovement.MovableMax, Rules.StackMovement.SameColor, Rules.StackMovement.SameSuit);

    protected override void OnUpdateValues(EditorForm form)
    {
        var shown = Rules.StackMovement;
        form.Column.AddHeading("What moves as one run");
        // Each key is committed, so a problem with the number shows while it is still being typed.
        form.AddInt("Max cards", shown.MovableMax, value => Rules.StackMovement.MovableMax = value, commitsEachKey: true);
        form.AddRuleValue("Same colour", shown.SameColor, value => Rules.StackMovement.SameColor = value);
        form.AddRuleValue("Same suit", shown.SameSuit, value => Rules.StackMovement.SameSuit = value);
        form.AddCheck("Ascending", shown.IsAscend, isOn => Rules.StackMovement.IsAscend = isOn);
        form.AddCheck("Depends on free cells", shown.FreeCellDepended, isOn => Rules.StackMovement.FreeCellDepended = isOn);
        form.Column.AddRemark("Yes and No together mean either. The game reads only colour and suit here; a run's direction is that of Stacking.");
    }
}

/// <summary>A page for rules that compare two cards.</summary>
public abstract class StackTab(GameEditorController controller) : GameEditorTab(controller)
{
    protected static string? Validate(int maxCards, RuleValue sameColor, RuleValue sameSuit)
    {
        // The order decides what is reported: with a maximum of 0 and no colour ticked, only the
        // maximum is named, and the colour follows once that is mended.
        if (maxCards == 0) return "Max cards must be above 0.";
        if (sameColor == 0) return "Same colour needs Yes, No or both.";
        return sameSuit == 0 ? "Same suit needs Yes, No or both." : null;
    }
}
