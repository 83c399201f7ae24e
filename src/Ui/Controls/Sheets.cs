using System.Numerics;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The grounds that a window's pieces stand on, one below the other.</summary>
public static class Sheets
{
    /// <summary>How far rows and texts spread in a wide window.</summary>
    const float WidestPage = 560;

    const float WidestDialog = 360;

    /// <summary>Fills the window with a page of its own; what is added to the answer stands below one another in the middle.</summary>
    public static SceneObject AddPage(this SceneObject window)
    {
        window.Fill().Add(new Panel()).Themed(CommonThemeColor.Background);
        var frame = window.AddChild("Frame").Fill();
        frame.Add(new CorvaneSafeArea());
        frame.Add(new Column { Align = new(0.5f, 1), Padding = new(16, 0, 16, 0) });
        var page = frame.AddChild("Page");
        page.Add(new Column { StretchesWidth = true });
        page.Add(new SizeHint { PreferredWidth = WidestPage, FlexibleWidth = 0, FlexibleHeight = 1 });
        return page;
    }

    /// <summary>Dims the windows below and adds a sheet in the middle, as long as what is in it. Both fade in and out with the window.</summary>
    public static SceneObject AddDialog(this SceneObject window)
    {
        var back = window.Fill().AddChild("Back").Fill();
        back.Add(new Panel()).Themed(UiElementsThemeColorKey.modal_blackout_full);
        var frame = window.AddChild("Frame").Fill();
        frame.Add(new CorvaneSafeArea());
        frame.Add(new Column { Align = new(0.5f), Padding = Margins.All(16) });
        var sheet = frame.AddChild("Sheet");
        sheet.Add(new Panel(Color.White, 20)).Themed(UiElementsThemeColorKey.popup_background);
        sheet.Add(new Column { StretchesWidth = true, Spacing = 10, Padding = new(24, 24, 24, 28) });
        sheet.Add(new SizeHint { PreferredWidth = WidestDialog, FlexibleWidth = 0 });
        window.Add(new LumoPopupAnimation { Back = back.Add(new Group()), Content = sheet.Add(new Group()) });
        return sheet;
    }

    /// <summary>Adds the bar at the top of a page: what it is called, a way back on the left, a way out on the right.</summary>
    public static Caption AddTitleBar(this SceneObject page, string? titleKey = null, Action? back = null, Action? done = null)
    {
        const float side = 96;
        var bar = page.AddChild("Bar");
        bar.Add(new SizeHint { MinHeight = 64, PreferredHeight = 64 });
        bar.Add(new Row { Align = new(0.5f) });
        var left = AddSide("Left", 0);
        var title = bar.AddText(titleKey, ProjectFontStyle.Title3Bold).Centred();
        (title.Wraps, title.LeastSize) = (false, 13);
        title.Object.Add(new SizeHint { PreferredWidth = 0, FlexibleWidth = 1 });
        var right = AddSide("Right", 1);
        if (back != null) left.AddBarButton("Back", back).AddIcon("chevron-left", color: CommonThemeColor.Label3);
        if (done == null) return title;
        var text = right.AddBarButton("Done", done).AddText("common_done", ProjectFontStyle.HeadlineBold, CommonThemeColor.Label3).Centred();
        (text.Wraps, text.LeastSize) = (false, 11);
        return title;

        SceneObject AddSide(string name, float align)
        {
            var made = bar.AddChild(name);
            made.Add(new SizeHint { MinWidth = side, PreferredWidth = side, FlexibleWidth = 0 });
            made.Add(new Row { Align = new(align, 0.5f) });
            return made;
        }
    }

    /// <summary>Adds a part that takes the room that is left, and scrolls when there is not enough.</summary>
    public static SceneObject AddScroll(this SceneObject page)
    {
        var view = page.AddChild("Scroll");
        view.Add(new SizeHint { FlexibleHeight = 1 });
        var content = view.Add(new ScrollView()).Content;
        content.Add(new Column { StretchesWidth = true, Spacing = 16, Padding = new(0, 24, 0, 0) });
        return content;
    }

    static SceneObject AddBarButton(this SceneObject side, string name, Action clicked)
    {
        var button = side.AddChild(name);
        var ground = button.Add(new Panel(Color.White, 12)).Themed(UiElementsThemeColorKey.button_empty_color);
        button.Add(new SizeHint { MinWidth = 44, MinHeight = 44, PreferredHeight = 44 });
        button.Add(new Row { Align = new(0.5f), Padding = new(8, 0, 8, 0) });
        button.Add(new Button { Target = ground, Colors = Buttons.OnlyUnderPointer }).Does(clicked);
        return button;
    }
}
