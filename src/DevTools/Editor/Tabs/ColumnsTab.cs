/*
 * Offers a button for each column type and, below them, a part that is refilled whenever the
 * selection changes. GameEditorTabs calls ShowColumn when the canvas reports a new selection,
 * while creating and deleting are left to the controller.
 */
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Creates and deletes columns, and shows the fields of the selected one.</summary>
public sealed class ColumnsTab(GameEditorController controller) : GameEditorTab(controller)
{
    EditorForm? selection;

    public override string Title => "Columns";

    public override string? ValidateRules() => Rules.ReviewColumns();

    /// <summary>Shows the fields of a column, or with null how to select one.</summary>
    public void ShowColumn(GameEditorColumnView? view)
    {
        // A selection can be reported before this page has been built for a document; there is no
        // part to fill then, and OnUpdateValues catches up later.
        if (selection == null) return;
        selection.Clear();
        if (view == null)
        {
            selection.Column.AddRemark("Click a column on the table to edit it, and drag it to move it.");
            return;
        }

        var head = selection.Column.AddToolRow("Selected");
        head.AddHeading(view.Object.Name).Object.Stretched();
        head.AddToolButton("Delete", Controller.RemoveSelected);
        selection.Column.AddToolColumn("Fields").Add(new ColumnDataTab(Controller, view));
    }

    protected override void OnUpdateValues(EditorForm form)
    {
        form.Column.AddRemark("Add a column");
        var buttons = form.Column.AddToolRow("Add", spacing: 6);
        foreach (var type in Enum.GetValues<ColumnType>().Where(type => type != ColumnType.None))
            buttons.AddToolButton(type.ToString(), () => Controller.CreateColumn(type)).Get<SizeHint>()!.FlexibleWidth = 1;
        form.Column.AddDivider();

        selection = form.AddPart("Column");
        // Rebuilding the page discards the old fields, so those of the column still selected are
        // shown again.
        ShowColumn(Controller.Canvas.Selected);
    }
}
