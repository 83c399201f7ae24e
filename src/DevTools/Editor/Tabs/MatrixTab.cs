/*
 * Shows one of the two placement matrices as a grid of ticks, the subclasses choosing which
 * through the Matrix property. Each change reads the whole grid back, and the page counts as
 * complete once the Tableau row allows some type.
 */
using Corvane.Game.Engine;

namespace Corvane.DevTools;

/// <summary>Edits a placement matrix.</summary>
public abstract class MatrixTab(GameEditorController controller, string heading) : GameEditorTab(controller)
{
    protected abstract PlaceRuleMatrix Matrix { get; set; }

    public override string? ValidateRules() => Matrix.Review();

    protected override void OnUpdateValues(EditorForm form)
    {
        form.Column.AddHeading(heading);
        var grid = new GuiColumnTypeMatrix(form.Column);
        grid.SetMatrix(Matrix);
        // Attached after SetMatrix, so filling the grid can't count as an edit.
        grid.MatrixChanged += (_, _) =>
        {
            // The new matrix must be stored before the edit is reported, because the validation
            // that follows reads it from the rules.
            Matrix = grid.GetMatrix();
            form.OnEdited();
        };
        form.Column.AddRemark("A column takes such a move only when its own type is ticked in its row.");
    }
}

public sealed class SingleCardMatrixTab(GameEditorController controller) : MatrixTab(controller, "Where one card may go")
{
    public override string Title => "One card";

    protected override PlaceRuleMatrix Matrix { get => Rules.SingleCardMatrix; set => Rules.SingleCardMatrix = value; }
}

public sealed class StackMatrixTab(GameEditorController controller) : MatrixTab(controller, "Where several cards may go")
{
    public override string Title => "Stack";

    protected override PlaceRuleMatrix Matrix { get => Rules.StackMatrix; set => Rules.StackMatrix = value; }
}
