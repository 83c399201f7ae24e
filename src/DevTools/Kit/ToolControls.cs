using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>Buttons, toggles and fields of the tools. Each object is named after its text.</summary>
public static class ToolControls
{
    const float Height = ToolLayout.ControlHeight, Corner = 8;

    /// <summary>Adds a soft button, or the one filled button of a sheet.</summary>
    public static Button AddToolButton(this SceneObject parent, string text, Action? clicked = null, bool isFilled = false)
    {
        var (ground, letters) = isFilled ? (ToolColors.Accent, Color.White) : (ToolColors.Soft, ToolColors.Accent);
        var (panel, label) = parent.AddPill(text, ground, letters, Height);
        var both = panel.Object.Add(new MultiGraphicsButton { Graphics = [panel, label] });
        return panel.Object.Add(new Button { Target = both }).Does(clicked);
    }

    /// <summary>Adds a square button with a sign from "pictures/icons".</summary>
    public static Button AddIconButton(this SceneObject parent, string icon, Action? clicked = null)
    {
        var button = parent.AddChild(icon).Sized(Height, Height);
        button.Add(new Panel(ToolColors.Line, Corner));
        button.AddSign(icon, 16, ToolColors.Muted);
        return button.Add(new Button { Colors = Buttons.OnlyUnderPointer }).Does(clicked);
    }

    /// <summary>Adds a line of a list that can be clicked; more may be added to its right end.</summary>
    public static Button AddListButton(this SceneObject parent, string text, Action? clicked = null)
    {
        var row = parent.AddListLine(text);
        row.AddLabel(text).OneLine().Object.Stretched();
        return row.Add(new Button { Colors = Buttons.OnlyUnderPointer }).Does(clicked);
    }

    /// <summary>Adds a check box with its label; a click on either switches it.</summary>
    public static Toggle AddCheck(this SceneObject parent, string text, bool isOn = false, Action<bool>? changed = null)
    {
        const float size = 18;
        var row = parent.AddListLine(text, padding: 6);
        var box = row.AddChild("Box").Sized(size, size);
        box.Add(new Panel(Color.White, 5) { Border = ToolColors.Edge, BorderWidth = 1.5f, TakesClicks = false });
        var mark = box.AddChild("Mark").Fill();
        mark.Add(new Panel(ToolColors.Accent, 5) { TakesClicks = false });
        mark.AddSign("check", 14, Color.White);
        if (text != "") row.AddLabel(text).Wraps = false;

        var toggle = row.Add(new Toggle { Mark = mark, IsOn = isOn, Colors = Buttons.OnlyUnderPointer });
        toggle.Changed += changed;
        return toggle;
    }

    /// <summary>Adds a tab that is filled while it is on.</summary>
    public static Toggle AddChip(this SceneObject parent, string text, ToggleGroup? group = null)
    {
        var chip = parent.AddTab(text, Height, off: (ToolColors.Ground, ToolColors.Ink), on: (ToolColors.Accent, Color.White));
        chip.Group = group;
        return chip;
    }

    /// <summary>Adds a tab for the dark strip.</summary>
    public static Toggle AddStripTab(this SceneObject parent, string text)
    {
        var tab = parent.AddTab(text, 26, off: ("#2C3648", Color.White.Alpha(0.72f)), on: (ToolColors.Accent, Color.White));
        tab.Colors = Buttons.OnlyUnderPointer;
        tab.Changed += isOn => tab.Colors = isOn ? new() : Buttons.OnlyUnderPointer;
        return tab;
    }

    /// <summary>Adds a text field; with a width of -1 it takes what is left of its row.</summary>
    public static TextField AddToolField(this SceneObject parent, string text = "", float width = 88, string name = "Field")
    {
        var box = parent.AddInputBox(name, width);
        var field = box.Add(new TextField { Text = text });
        field.Caption.Size = 13;
        field.Caption.Weight = 500;
        field.Caption.Color = ToolColors.Ink;
        field.Caption.Align = new(0, 0.5f);
        return field;
    }

    /// <summary>Adds a drop-down and the label of its value; <paramref name="addItems"/> fills a column each time it opens.</summary>
    public static (DropDown DropDown, Caption Value) AddDropDown(this SceneObject parent, Action<SceneObject> addItems, float width = 184)
    {
        var box = parent.AddInputBox("Drop-down", width);
        box.Add(new Row { Align = new(0, 0.5f), Spacing = 4, Padding = new(12, 0, 8, 0) });
        var value = box.AddLabel().OneLine();
        value.Object.Stretched();
        box.AddSign("chevron-down", 14, ToolColors.Muted);
        return (box.Add(new DropDown { BuildList = BuildList }), value);

        void BuildList(SceneObject list)
        {
            list.Add(ToolColors.FloatingSheet(corner: 10));
            list.Add(new Column { StretchesWidth = true, Padding = Margins.All(4) });
            addItems(list);
        }
    }

    /// <summary>Adds one of the signs in "pictures/icons".</summary>
    public static Image AddSign(this SceneObject parent, string icon, float size, Color color)
    {
        var sign = parent.AddChild(icon).Sized(size, size);
        sign.Size = new(size);
        return sign.Add(new Image($"pictures/icons/{icon}") { Color = color, KeepAspect = true, TakesClicks = false });
    }

    /// <summary>Keeps a text on one line, and ends it with dots where it is too long.</summary>
    public static Caption OneLine(this Caption caption)
    {
        caption.Wraps = false;
        caption.Overflow = Overflow.Ellipsis;
        return caption;
    }

    static Toggle AddTab(this SceneObject parent, string text, float height, (Color Ground, Color Letters) off, (Color Ground, Color Letters) on)
    {
        var (panel, label) = parent.AddPill(text, off.Ground, off.Letters, height);
        var tab = panel.Object.Add(new Toggle());
        tab.Changed += isOn => (panel.Color, label.Color) = isOn ? on : off;
        return tab;
    }

    static (Panel Panel, Caption Label) AddPill(this SceneObject parent, string text, Color ground, Color letters, float height)
    {
        var pill = parent.AddChild(text).Sized(height: height);
        pill.Add(new Row { Align = new(0.5f), Spacing = 4, Padding = new(10, 0, 10, 0) });
        var label = pill.AddLabel(text, letters, weight: 600).Centred();
        label.Wraps = false;
        label.LeastSize = 10;
        return (pill.Add(new Panel(ground, Corner)), label);
    }

    static SceneObject AddListLine(this SceneObject parent, string name, float padding = 10)
    {
        var line = parent.AddChild(name).Sized(height: Height);
        line.Add(new Panel(ToolColors.Soft, Corner));
        line.Add(new Row { Align = new(0, 0.5f), Spacing = 8, Padding = new(padding, 0, padding, 0) });
        return line;
    }

    static SceneObject AddInputBox(this SceneObject parent, string name, float width)
    {
        var box = parent.AddChild(name).Sized(width, Height);
        box.Add(new Panel(Color.White, Corner) { Border = ToolColors.Edge, BorderWidth = 1 });
        return width < 0 ? box.Stretched() : box;
    }
}
