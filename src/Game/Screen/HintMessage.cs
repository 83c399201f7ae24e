/*
 * Shows a short text by fading a group in and scheduling its fade-out at the same moment. The
 * pending fade-out is kept in a field, so that a new message or an early hide can cancel it. The
 * group takes no clicks, so the message does not block the table.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>A short message over the table that goes by itself.</summary>
public sealed class HintMessage : Component
{
    const double FadeSeconds = 0.15, StaySeconds = 2;

    Motion? leaving;

    public required Group Group { get; init; }
    public required Caption Text { get; init; }

    public static HintMessage Build(SceneObject o)
    {
        (o.Anchor, o.Pivot, o.Position, o.Size) = (new(0.5f, 0), new(0.5f, 0), new(0, 84), new(300, 44));
        var group = o.Add(new Group { Alpha = 0, TakesClicks = false });
        o.Add(new Panel("#062A23D9", 22));
        var text = o.AddChild("Text").Fill(16, 0, 16, 0);
        return o.Add(new HintMessage
        {
            Group = group,
            Text = text.Add(new Caption { Size = 15, Weight = 600, LeastSize = 11, Align = new(0.5f), TakesClicks = false }),
        });
    }

    /// <summary>Shows the text of a key, with values in its places.</summary>
    public void Show(string key, params object[] values)
    {
        Text.Says(key, values);
        // Without this, a message shown 1.5 seconds after another would start to fade after only
        // 0.5 seconds, on the older one's schedule.
        leaving?.Kill();
        Group.FadeTo(1, FadeSeconds);
        // The delay runs from this call, so it includes the fade-in: about 1.85 of the 2 seconds
        // are at full strength.
        leaving = Group.FadeTo(0, FadeSeconds).Delay(StaySeconds);
    }

    public void Hide()
    {
        leaving?.Kill();
        leaving = Group.FadeTo(0, FadeSeconds);
    }
}
