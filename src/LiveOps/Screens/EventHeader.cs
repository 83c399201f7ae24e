using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The top of an event screen: the way back, the event's name with its countdown, and the info button.</summary>
public sealed record EventHeader(SceneObject Bar, Button BackButton, Button InfoButton, LumoTimer Timer, LayoutElementTopSafeArea SafeArea)
{
    const float BarHeight = 84, PlateInset = Buttons.CornerReach + 12;

    /// <summary>How far it reaches down from the top of the window.</summary>
    public float Height => SafeArea.Height + BarHeight;

    /// <summary>Adds it to a window. Over a light picture its texts stand on a white plate.</summary>
    public static EventHeader AddTo(SceneObject window, LiveOpsLocalization texts, bool onPlate)
    {
        var header = window.AddChild("Header").Fill();
        header.Add(new Column { StretchesWidth = true });
        var safeArea = header.AddChild("Covered").Add(new LayoutElementTopSafeArea(window));
        var bar = header.AddChild("Bar");
        bar.Add(new SizeHint { MinHeight = BarHeight, PreferredHeight = BarHeight, FlexibleHeight = 0 });
        var shadow = new Shadow(12, 3, "#062A2330");

        var back = AddButton("back", Edge.Left);
        var middle = bar.AddChild("Middle").Fill(PlateInset, 2, PlateInset, 2);
        middle.Add(new Row { Align = new(0.5f) });
        var plate = middle.AddChild("Plate");
        plate.Add(new Column { StretchesWidth = true, Align = new(0.5f), Padding = new(24, 8, 24, 8) });
        plate.Add(new SizeHint { MinHeight = 48, FlexibleWidth = 0 });
        if (onPlate) plate.Add(new Panel(Color.White, 24) { Shadow = shadow, TakesClicks = false });
        plate.AddEventTitle(ProjectFontStyle.Title2Bold, onPlate ? "#1B2230" : Color.White);
        var timer = LumoTimer.Build(plate.AddChild("Timer"), texts.FormatTimer, onPlate ? "#6B7480" : Color.White.Alpha(0.8f), align: 0.5f, withClock: true);
        return new(bar, back, AddButton("info", Edge.Right), timer, safeArea);

        Button AddButton(string icon, Edge side)
        {
            var button = bar.AddCornerButton(icon, side);
            button.Get<Panel>()!.Shadow = shadow;
            return button;
        }
    }
}
