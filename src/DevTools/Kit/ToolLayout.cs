using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Rows, columns and texts of the tools, which are denser than the game's. Texts are plain English, not keys.</summary>
public static class ToolLayout
{
    /// <summary>The height of every button and field.</summary>
    public const float ControlHeight = 30;

    public static SceneObject AddToolRow(this SceneObject parent, string name = "Row", float spacing = 8)
    {
        var row = parent.AddChild(name);
        row.Add(new Row { Align = new(0, 0.5f), Spacing = spacing });
        return row;
    }

    public static SceneObject AddToolColumn(this SceneObject parent, string name = "Column", float spacing = 8)
    {
        var column = parent.AddChild(name);
        column.Add(new Column { StretchesWidth = true, Spacing = spacing });
        return column;
    }

    /// <summary>Adds a row that is named after its label; what is added to it stands at its right end.</summary>
    public static SceneObject AddFormRow(this SceneObject parent, string label)
    {
        var row = parent.AddToolRow(label);
        row.Add(new SizeHint { MinHeight = ControlHeight });
        row.AddLabel(label).Object.Stretched();
        return row;
    }

    /// <summary>Adds a column that takes the height that is left, and scrolls when that is not enough.</summary>
    public static SceneObject AddToolScroll(this SceneObject parent, Margins padding = default, float spacing = 8)
    {
        var view = parent.AddChild("Scroll");
        view.Add(new SizeHint { FlexibleWidth = 1, FlexibleHeight = 1 });
        var content = view.Add(new ScrollView()).Content;
        content.Add(new Column { StretchesWidth = true, Spacing = spacing, Padding = padding });
        return content;
    }

    public static void AddDivider(this SceneObject column) => column.AddChild("Divider", line =>
    {
        line.Add(new Panel(ToolColors.Line) { TakesClicks = false });
        line.Add(new SizeHint { MinHeight = 1, PreferredHeight = 1 });
    });

    public static Caption AddHeading(this SceneObject parent, string text) => parent.AddLabel(text, size: 15, weight: 700);

    /// <summary>Adds a small, muted explanation.</summary>
    public static Caption AddRemark(this SceneObject parent, string text = "") => parent.AddLabel(text, ToolColors.Muted, size: 12);

    public static Caption AddLabel(this SceneObject parent, string text = "", Color? color = null, float size = 13, int weight = 500) =>
        parent.AddChild("Text").Add(new Caption
        {
            Text = text,
            Size = size,
            Weight = weight,
            Color = color ?? ToolColors.Ink,
            Align = new(0, 0.5f),
            HasMarks = false,
            TakesClicks = false,
        });

    /// <summary>Lets an object share the width that is left in its row, in equal parts with others that do.</summary>
    public static SceneObject Stretched(this SceneObject item)
    {
        var hint = item.Get<SizeHint>() ?? item.Add(new SizeHint());
        hint.MinWidth = hint.PreferredWidth = 0;
        hint.FlexibleWidth = 1;
        return item;
    }

    /// <summary>Gives an object a fixed size in its row or column; -1 leaves a side to its content.</summary>
    public static SceneObject Sized(this SceneObject item, float width = -1, float height = -1)
    {
        var hint = item.Get<SizeHint>() ?? item.Add(new SizeHint());
        hint.MinWidth = hint.PreferredWidth = width;
        hint.MinHeight = hint.PreferredHeight = height;
        hint.FlexibleWidth = hint.FlexibleHeight = 0;
        return item;
    }
}
