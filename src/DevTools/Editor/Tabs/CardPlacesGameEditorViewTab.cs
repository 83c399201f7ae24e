using Corvane.Game.Engine;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Edits, for each type of column, the rules that say where its cards lie.</summary>
public sealed class CardPlacesGameEditorViewTab(GameEditorController controller) : GameEditorViewTab(controller)
{
    public override string Title => "Card places";

    protected override void OnUpdateValues(EditorForm form)
    {
        form.Column.AddHeading("Where the cards of a column lie");
        var types = form.Column.AddToolRow("Types", spacing: 4);
        var group = types.Add(new ToggleGroup { MustHaveOne = false });
        var list = form.AddPart("Card rules");
        foreach (var type in Enum.GetValues<ColumnType>())
        {
            var tab = types.AddChip(type.ToString(), group);
            tab.Get<Row>()!.Padding = new(6, 0, 6, 0);
            tab.Get<SizeHint>()!.FlexibleWidth = 1;
            tab.Changed += isOn =>
            {
                list.Clear();
                if (isOn) GuiCardPositionList.Build(list, GetEntry(type).CardRules);
            };
        }
    }

    /// <summary>A missing entry is added; while it has no rules it changes nothing, so the document isn't marked.</summary>
    GameViewData.ColumnTypeCardPositions GetEntry(ColumnType type)
    {
        var entries = SelectedView.ColumnTypeRules;
        if (entries.Find(entry => entry.ColumnType == type) is { } known) return known;

        entries.Add(new() { ColumnType = type });
        return entries[^1];
    }
}
