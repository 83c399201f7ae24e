using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Sheets of rows, as settings and lists are made of.</summary>
public static class Rows
{
    const float Height = 56;

    /// <summary>Adds a white sheet for rows, with a line between each two.</summary>
    public static SceneObject AddRows(this SceneObject page)
    {
        var rows = page.AddChild("Rows");
        rows.Add(new Panel(Color.White, 20)).Themed(CommonThemeColor.Background2);
        rows.Add(new Column { StretchesWidth = true, Padding = Margins.All(6) });
        rows.Add(new LinesBetween { Inset = 22 }).Themed(CommonThemeColor.Separator);
        return rows;
    }

    /// <summary>Adds a row that leads somewhere; it may show a value.</summary>
    public static ListRow AddRow(this SceneObject rows, string key, Action? clicked = null)
    {
        // The chevron's picture has its own margin on the right.
        var row = rows.AddBareRow(key, endPadding: 10);
        var value = row.AddText(null, color: CommonThemeColor.Label2);
        value.Align = new(1, 0.5f);
        value.Wraps = false;
        value.LeastSize = 13;
        row.AddIcon("chevron-right", 20, CommonThemeColor.LumoGray2);
        var button = row.Add(new Button { Colors = Buttons.OnlyUnderPointer }).Does(clicked);
        return row.Add(new ListRow { Button = button, Value = value });
    }

    /// <summary>Adds a row with a switch; a click anywhere on the row toggles it.</summary>
    public static SettingsToggle AddSwitch(this SceneObject rows, string key)
    {
        const float width = 48, height = 28, gap = 3;
        var row = rows.AddBareRow(key);
        var track = row.AddChild("Switch");
        track.Add(new Panel(Color.White, height / 2) { TakesClicks = false }).Themed(CommonThemeColor.LumoGray3);
        track.Add(new SizeHint { MinWidth = width, MinHeight = height, PreferredWidth = width, PreferredHeight = height });
        var on = track.AddChild("On").Fill();
        on.Add(new Panel(Color.White, height / 2) { TakesClicks = false }).Themed(CommonThemeColor.MainColor);
        var isOn = on.Add(new Group());
        var thumb = track.AddChild("Thumb");
        thumb.Size = new(height - 2 * gap);
        thumb.X = (width - height) / 2;
        thumb.Add(new Panel(Color.White, height) { TakesClicks = false });
        var toggle = new SettingsToggle { Thumb = thumb, Colors = Buttons.OnlyUnderPointer };
        // When the row comes into view, what is in it isn't active yet, and shows the value at once.
        toggle.OnSet += now => isOn.FadeTo(now ? 1 : 0, isOn.IsActive ? 0.2 : 0).RealTime();
        return row.Add(toggle);
    }

    static SceneObject AddBareRow(this SceneObject rows, string key, float endPadding = 16)
    {
        var row = rows.AddChild(key);
        row.Add(new Panel(Color.White, 14)).Themed(CommonThemeColor.Background);
        row.Add(new SizeHint { MinHeight = Height, PreferredHeight = Height });
        row.Add(new Row { Align = new(0, 0.5f), Spacing = 8, Padding = new(16, 0, endPadding, 0) });
        var name = row.AddText(key);
        name.LeastSize = 13;
        name.Object.Add(new SizeHint { FlexibleWidth = 1 });
        return row;
    }
}

/// <summary>A row that can be clicked, and may show a value at its end.</summary>
public sealed class ListRow : Component
{
    public required Button Button { get; init; }
    public required Caption Value { get; init; }
}

/// <summary>Draws a fine line between each two of its object's visible children.</summary>
public sealed class LinesBetween : Graphic
{
    /// <summary>The distance of the lines from both edges.</summary>
    public float Inset { get; init; }

    protected override void Draw(Painter painter)
    {
        painter.Ink(default);
        var (top, thickness) = (Object.Bounds.Max.Y, 1 / painter.PixelsPerUnit.Y);
        SceneObject? above = null;
        foreach (var row in Object.Children)
        {
            if (!row.Active) continue;
            if (above != null)
            {
                var y = MathF.Round((top - row.BoundsIn(Object).Max.Y) / thickness) * thickness;
                painter.Canvas.DrawRect(Inset, y, painter.Size.X - 2 * Inset, thickness, painter.Paint);
            }
            above = row;
        }
    }
}
