using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>One column on the editor's canvas: its placeholder, a short name, and a frame while it is selected.</summary>
public sealed class GameEditorColumnView(ColumnData columnData, SceneObject frame) : Component
{
    const float FrameWidth = 0.08f;

    public ColumnData ColumnData => columnData;

    public ColumnType ColumnType => columnData.ColumnType;

    /// <summary>Its place in the layout.</summary>
    public Vector2 Place { get; set; }

    public required HitBox Box { get; init; }

    /// <param name="parent">The table.</param>
    /// <param name="column">The column in the open document.</param>
    /// <param name="number">Its place among the columns of its type, from 1.</param>
    public static GameEditorColumnView Build(SceneObject parent, ColumnData column, int number)
    {
        var (letter, ground) = column.ColumnType switch
        {
            ColumnType.Foundation => ("F", "#0C4338"),
            ColumnType.Waste => ("W", "#27497A"),
            ColumnType.FreeCell => ("C", "#1D6470"),
            _ => ("T", "#1F7D66"),
        };
        var view = parent.AddChild($"{column.ColumnType} {number}");
        view.Size = CardView.Size;
        view.Add(new Panel(ground, CardView.Corner) { TakesClicks = false, Shadow = new(0.16f, 0.05f, Color.Black.Alpha(0.3f)) });
        view.AddChild("Placeholder").Fill().Add(new Image(PileSkin.GetColumnSprite(column.ColumnType)) { TakesClicks = false });

        // Text is set in points, and then scaled to the table's units.
        const float pointsPerUnit = 40;
        var label = view.AddLabel($"{letter}{number}", Color.White, size: 14, weight: 700).OneLine().Object;
        label.Anchor = label.Pivot = new(0, 1);
        label.Size = new(64, 20);
        label.Scale = new(1 / pointsPerUnit);
        label.Position = new(0.18f, -0.14f);

        var frame = view.AddChild("Selection");
        frame.Size = CardView.Size + new Vector2(2 * FrameWidth);
        frame.Add(new Panel(Color.Clear, CardView.Corner + FrameWidth)
        {
            Border = Color.White,
            BorderWidth = FrameWidth,
            TakesClicks = false,
            Sorting = new("Default", 1),
        });
        frame.Active = false;
        return view.Add(new GameEditorColumnView(column, frame) { Box = view.Add(new HitBox { Size = CardView.Size }) });
    }

    public void SetSelected(bool isSelected) => frame.Active = isSelected;
}
