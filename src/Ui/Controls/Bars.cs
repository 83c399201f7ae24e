/*
 * Assembles bars from panels, rows and size hints, and returns the part that the caller goes on
 * working with: the title's caption, the tab bar's controller or the segments. The title bar and
 * its buttons are finished here, while tabs and segments are only given their frame and filled by
 * their own classes.
 */
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The bars of a page: its title above, a choice of parts, and the way to the other start screens below.</summary>
public static class Bars
{
    /// <summary>Adds a page's title bar, with an optional back or cancel button on the left and a done button on the right.</summary>
    public static Caption AddTitleBar(this SceneObject page, string? titleKey = null, Action? back = null, Action? done = null, Action? cancel = null)
    {
        // Both sides get this width even when they hold no button, which keeps the title in the
        // middle of the bar.
        const float side = 96;
        var bar = page.AddChild("Bar");
        bar.Add(new SizeHint { MinHeight = 64, PreferredHeight = 64 });
        bar.Add(new Row { Align = new(0.5f) });
        var left = AddSide("Left", 0);
        var title = bar.AddText(titleKey, ProjectFontStyle.Title3Bold).Centred();
        title.Wraps = false;
        title.LeastSize = 13;
        title.Margins = new(Left: 4, Right: 4);
        // Asks for no width of its own and takes what the sides leave: in a bar 400 wide, at most
        // 400 - 2 × 96 = 208.
        title.Object.Add(new SizeHint { PreferredWidth = 0, FlexibleWidth = 1 });
        var right = AddSide("Right", 1);
        // Back and cancel share the left side, so passing both puts them next to each other within
        // its 96. A button whose action is null is not made.
        if (back != null) left.AddBarButton("Back", back).AddIcon("chevron-left", color: CommonThemeColor.Label3);
        if (cancel != null) AddWord(left, "Cancel", "common_cancel", ProjectFontStyle.BodyDefault, cancel);
        if (done != null) AddWord(right, "Done", "common_done", ProjectFontStyle.HeadlineBold, done);
        return title;

        static void AddWord(SceneObject at, string name, string key, ProjectFontStyle style, Action clicked)
        {
            var text = at.AddBarButton(name, clicked).AddText(key, style, CommonThemeColor.Label3).Centred();
            text.Wraps = false;
            text.LeastSize = 11;
        }

        // An align of 0 puts the side's button at the outer left, 1 at the outer right.
        SceneObject AddSide(string name, float align)
        {
            var made = bar.AddChild(name);
            made.Add(new SizeHint { MinWidth = side, PreferredWidth = side, FlexibleWidth = 0 });
            made.Add(new Row { Align = new(align, 0.5f) });
            return made;
        }
    }

    /// <summary>Adds the bar that leads to the other start screens, below a page and as wide as the window.</summary>
    public static TabBarController AddTabBar(this SceneObject page, params TabBarButtonLook[] looks)
    {
        // The line and the tabs become siblings of the page, not children, so the page must
        // already have a parent. The line has to be added first to come between the page and the
        // tabs.
        page.Parent!.AddChild("Line", line =>
        {
            line.Add(new Panel()).Themed(UiElementsThemeColorKey.tab_bar_separator);
            line.Add(new SizeHint { MinHeight = 1, FlexibleWidth = 1 });
        });
        var bar = page.Parent.AddChild("Tabs");
        bar.Add(new Panel()).Themed(UiElementsThemeColorKey.tab_bar_background);
        bar.Add(new SizeHint { MinHeight = 64, PreferredHeight = 64, FlexibleWidth = 1, FlexibleHeight = 0 });
        bar.Add(new Row { StretchesHeight = true });
        return bar.Add(new TabBarController { Looks = looks });
    }

    /// <summary>Adds a row of segments, to be filled with <see cref="SegmentedControls.Init"/>.</summary>
    public static SegmentedControls AddSegments(this SceneObject page)
    {
        const float height = 44, edge = 3;
        var control = page.AddChild("Segments");
        control.Add(new Panel(Color.White, height / 2)).Themed(UiElementsThemeColorKey.segmented_controls_bg);
        control.Add(new SizeHint { MinHeight = height, PreferredHeight = height, FlexibleHeight = 0 });
        // The control has no row of its own: separators, track and items each fill it and overlap.
        // Only the items are laid out side by side.
        var separators = control.AddChild("Separators").Fill(edge, 0, edge, 0);
        // Inset on all four sides, so the selection within it is 44 - 2 × 3 = 38 high.
        var track = control.AddChild("Track").Fill(edge, edge, edge, edge);
        var selection = track.AddChild("Selection").Fill();
        // Takes no clicks, so that it cannot keep them from the segment at the same place.
        selection.Add(new Panel(Color.White, height) { TakesClicks = false, Shadow = new(6, 1, Color.Black.Alpha(0.12f)) }).Themed(CommonThemeColor.Background2);
        var items = control.AddChild("Items").Fill(edge, 0, edge, 0);
        items.Add(new Row { StretchesHeight = true });
        return control.Add(new SegmentedControls { Items = items, Separators = separators, Selection = selection });
    }

    /// <summary>
    /// Returns the button's object, whose row centres the icon or word that the caller adds.
    /// </summary>
    static SceneObject AddBarButton(this SceneObject side, string name, Action clicked)
    {
        var button = side.AddChild(name);
        var ground = button.Add(new Panel(Color.White, 12)).Themed(UiElementsThemeColorKey.button_empty_color);
        // At least 44 wide, and wider for a long word: one of 50 makes 66 with the padding of 8 on
        // either side.
        button.Add(new SizeHint { MinWidth = 44, MinHeight = 44, PreferredHeight = 44 });
        button.Add(new Row { Align = new(0.5f), Padding = new(8, 0, 8, 0) });
        button.Add(new Button { Target = ground, Colors = Buttons.OnlyUnderPointer }).Does(clicked);
        return button;
    }
}
