using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The containers of a window's controls: pages, dialogs and their parts.</summary>
public static class Sheets
{
    /// <summary>How far rows and texts spread in a wide window.</summary>
    const float WidestPage = 592;

    /// <summary>Fills the window with a page, and returns the centred column for its content.</summary>
    public static SceneObject AddPage(this SceneObject window)
    {
        window.Fill().Add(new Panel()).Themed(CommonThemeColor.Background);
        var frame = window.AddChild("Frame").Fill();
        frame.Add(new CorvaneSafeArea());
        frame.Add(new Column { Align = new(0.5f, 1) });
        var page = frame.AddChild("Page");
        page.Add(new Column { StretchesWidth = true, Padding = new(16, 0, 16, 0) });
        page.Add(new SizeHint { PreferredWidth = WidestPage, FlexibleWidth = 0, FlexibleHeight = 1 });
        return page;
    }

    /// <summary>Dims the windows below and adds a sheet in the middle, as long as what is in it. Both fade in and out with the window.</summary>
    public static SceneObject AddDialog(this SceneObject window)
    {
        var back = window.Fill().AddChild("Back").Fill();
        back.Add(new Panel()).Themed(UiElementsThemeColorKey.modal_blackout_full).Shaded();
        var frame = window.AddChild("Frame").Fill();
        frame.Add(new CorvaneSafeArea());
        var room = frame.AddChild("Room").Fill();
        room.Add(new Column { Align = new(0.5f), Padding = Margins.All(16) });
        room.Add(new ShrinkToFit());
        var sheet = room.AddChild("Sheet");
        sheet.Add(new Panel(Color.White, 20)).Themed(UiElementsThemeColorKey.popup_background);
        sheet.Add(new Column { StretchesWidth = true, Spacing = 10, Padding = new(24, 24, 24, 28) });
        sheet.Add(new DialogWidth(sheet.Add(new SizeHint { FlexibleWidth = 0 }))).Choose(hasButtonRow: false);
        window.Add(new LumoPopupAnimation { Back = back.Add(new Group()), Content = sheet.Add(new Group()) });
        return sheet;
    }

    /// <summary>Adds a part in two halves: one below the other, or side by side in a window as low as a phone on its side.</summary>
    public static (SceneObject First, SceneObject Second) AddHalves(this SceneObject page)
    {
        var both = page.AddChild("Halves");
        both.Add(new SizeHint { FlexibleHeight = 1 });
        var halves = (Add("First", 1), Add("Second", 0));
        both.Add(new Halves { Below = both.Add(new Column { StretchesWidth = true, Padding = new(0, 16, 0, 0) }), Beside = both.Add(new Row { Align = new(0.5f), Spacing = 24 }) });
        return halves;

        SceneObject Add(string name, float flexible)
        {
            var half = both.AddChild(name);
            half.Add(new Column { StretchesWidth = true, Align = new(0.5f), Spacing = 8 });
            half.Add(new SizeHint { PreferredWidth = 0, FlexibleWidth = 1, FlexibleHeight = flexible });
            return half;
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

    /// <summary>Adds room for two buttons of a dialog, one below the other, or side by side in a window as low as a phone on its side.</summary>
    public static SceneObject AddButtons(this SceneObject sheet)
    {
        var both = sheet.AddChild("Buttons");
        both.Add(new Halves
        {
            Below = both.Add(new Column { StretchesWidth = true, Spacing = 10 }),
            Beside = both.Add(new Row { StretchesWidth = true, Spacing = 10 }),
            Dialog = sheet.GetAbove<DialogWidth>(),
        });
        return both;
    }
}

/// <summary>Sets the width of a dialog's sheet, which needs more for two buttons side by side.</summary>
sealed class DialogWidth(SizeHint hint) : Component
{
    public void Choose(bool hasButtonRow) => hint.PreferredWidth = hasButtonRow ? 480 : 360;
}

/// <summary>Chooses between two arrangements of its object's children as the window is turned.</summary>
sealed class Halves : Component
{
    const float LowestTall = 500;

    public required Column Below { get; init; }
    public required Row Beside { get; init; }

    /// <summary>The dialog that widens while the children stand side by side.</summary>
    public DialogWidth? Dialog { get; init; }

    protected override void OnEnabled()
    {
        Stage.Screen.Resized += Arrange;
        Arrange();
    }

    protected override void OnDisabled() => Stage.Screen.Resized -= Arrange;

    void Arrange()
    {
        var canvas = Object.GetAbove<Canvas>()!;
        Beside.Enabled = canvas.Object.Height < LowestTall;
        Below.Enabled = !Beside.Enabled;
        Dialog?.Choose(hasButtonRow: Beside.Enabled);
    }
}

/// <summary>Shows its object smaller, and so makes room in it, while its parent is too low for what it holds.</summary>
sealed class ShrinkToFit : Component
{
    protected override void OnLateUpdate()
    {
        var (room, needed) = (Object.Parent!.Size, Object.GetWish(Axis.Vertical).Preferred);
        var scale = Math.Min(1, room.Y / needed);
        if (Math.Abs(Object.Scale.X - scale) < 0.001f && Math.Abs(Object.Height * scale - room.Y) < 0.5f) return;
        Object.Scale = new(scale);
        Object.Growth = room * (1 / scale - 1);
    }
}
