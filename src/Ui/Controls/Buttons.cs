using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Buttons. A sheet has one filled button; the next one is soft, the last one plain text.</summary>
public static class Buttons
{
    /// <summary>The width and height of a round button.</summary>
    public const float RoundSize = 44;

    /// <summary>How far a corner button reaches into its frame, from the top and from its side.</summary>
    public const float CornerReach = CornerMargin + RoundSize;

    const float Height = 52, CornerMargin = 16;

    /// <summary>The tints of a background that is visible only under the pointer.</summary>
    public static StateColors OnlyUnderPointer { get; } = new()
    {
        Normal = Color.White.Alpha(0),
        Over = Color.White.Alpha(0.6f),
        Pressed = Color.White,
        Selected = Color.White,
        Disabled = Color.White.Alpha(0),
    };

    public static Button AddFilledButton(this SceneObject parent, string? key = null, Action? clicked = null) =>
        parent.AddButton(key, UiElementsThemeColorKey.button_color, CommonThemeColor.Label4, clicked);

    public static Button AddSoftButton(this SceneObject parent, string? key = null, Action? clicked = null) =>
        parent.AddButton(key, UiElementsThemeColorKey.button_empty_color, UiElementsThemeColorKey.button_color, clicked);

    public static Button AddPlainButton(this SceneObject parent, string? key = null, Action? clicked = null)
    {
        var button = parent.AddButton(key, UiElementsThemeColorKey.button_empty_color, UiElementsThemeColorKey.button_color, clicked);
        button.Target = button.Get<Panel>();
        button.Colors = OnlyUnderPointer;
        return button;
    }

    /// <summary>Adds a button in colours that no theme has, for a ground that is not a sheet.</summary>
    public static Button AddColoredButton(this SceneObject parent, string key, Color ground, Color letters, Action? clicked = null) =>
        parent.AddButton(key, clicked, (panel, text) =>
        {
            panel.Color = ground;
            text.Color = letters;
        });

    /// <summary>Adds a round button with an icon from "pictures/icons".</summary>
    public static Button AddRoundButton(this SceneObject parent, string icon, Action? clicked = null)
    {
        var made = parent.AddChild(icon);
        made.Size = new(RoundSize);
        made.Add(new Panel(Color.White, RoundSize / 2)).Themed(CommonThemeColor.Background2);
        made.Add(new SizeHint { MinWidth = RoundSize, MinHeight = RoundSize, PreferredWidth = RoundSize, PreferredHeight = RoundSize });
        made.AddIcon(icon);
        return made.Add(new Button()).Does(clicked);
    }

    /// <summary>Adds a round button in the upper corner on one side of a frame, where every screen has it.</summary>
    public static Button AddCornerButton(this SceneObject frame, string icon, Edge side, Action? clicked = null)
    {
        var button = frame.AddRoundButton(icon, clicked);
        button.Object.Inset(side, CornerMargin, RoundSize);
        button.Object.Inset(Edge.Top, CornerMargin, RoundSize);
        return button;
    }

    /// <summary>Sets a button's text by its key.</summary>
    public static Button Says(this Button button, string key, params object[] values)
    {
        button.Object.GetBelow<Caption>(withInactive: true)!.Says(key, values);
        return button;
    }

    /// <summary>Sets a button's click handler, usually one from <see cref="Clicks.Click"/>.</summary>
    public static Button Does(this Button button, Action? clicked)
    {
        if (clicked != null) button.Clicked += clicked;
        return button;
    }

    /// <summary>Adds a button in colours of its own.</summary>
    public static Button AddButton(this SceneObject parent, string? key, ThemeKey ground, ThemeKey letters, Action? clicked) =>
        parent.AddButton(key, clicked, (panel, text) =>
        {
            panel.Themed(ground);
            text.Themed(letters);
        });

    static Button AddButton(this SceneObject parent, string? key, Action? clicked, Action<Panel, Caption> paint)
    {
        var made = parent.AddChild(key ?? "Button");
        var panel = made.Add(new Panel(Color.White, Height / 2));
        made.Add(new SizeHint { MinHeight = Height, PreferredHeight = Height, FlexibleHeight = 0 });
        made.Add(new Row { Padding = new(20, 0, 20, 0), StretchesWidth = true, StretchesHeight = true });
        var text = made.AddFeltText(key, ProjectFontStyle.HeadlineBold);
        paint(panel, text);
        text.Wraps = false;
        text.LeastSize = 11;
        var both = made.Add(new MultiGraphicsButton { Graphics = [panel, text] });
        return made.Add(new Button { Target = both }).Does(clicked);
    }
}
