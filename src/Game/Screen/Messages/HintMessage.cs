using System.Numerics;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>A short message that rises into place and leaves upwards.</summary>
public sealed class HintMessage : Component
{
    public enum States
    {
        None,
        Showing,
        Shown,
        Hiding,
    }

    const float Height = 44, TwoLinesHeight = 60, Padding = 20;

    Motion? motion;
    float rest, mostWidth = 300;

    public required Group Group { get; init; }
    public required Caption Text { get; init; }
    public HintAnimationSettings Settings { get; set; } = new();

    public States State { get; private set; }

    /// <summary>Whether it goes by itself; otherwise it waits for <see cref="Hide"/>.</summary>
    public bool IsAutoHide { get; set; }

    /// <summary>Its height above its place, which a resized window moves even while it rises or leaves.</summary>
    float Rise
    {
        get;
        set
        {
            field = value;
            Object.Y = rest + value;
        }
    }

    public static HintMessage Build(SceneObject o)
    {
        o.Anchor = new(0.5f, 0);
        o.Add(new Panel(Felt.PanelColor.Alpha(0.9f), TwoLinesHeight / 2)).Shaded();
        return o.Add(new HintMessage
        {
            Group = o.Add(new Group { Alpha = 0, TakesClicks = false }),
            Text = o.AddChild("Text").Fill(Padding, 0, Padding).Add(new Caption { Size = 15, LeastSize = 11, Weight = 600, Align = new(0.5f) }),
        });
    }

    /// <summary>Centres it at a height, and sets the width that it must keep to.</summary>
    public void PlaceInMiddle(float bottom, float width) => Place(new(0, bottom), pivot: new(0.5f, 0), width);

    /// <summary>Puts it beside a neighbour that is anchored as it is, and sets the width that it must keep to.</summary>
    public void PlaceBeside(SceneObject neighbour, float gap, float width) =>
        Place(neighbour.Position + new Vector2(-neighbour.Width / 2 - gap, neighbour.Height / 2), pivot: new(1, 0.5f), width);

    /// <summary>Changes what it says, with values in the places of the text.</summary>
    public void Write(string key, params object[] values)
    {
        Text.Says(key, values);
        Fit();
    }

    /// <param name="isDebug">Shows it in half the time.</param>
    public void Show(bool isDebug = false)
    {
        motion?.Kill();
        State = States.Showing;
        Group.Alpha = 0;
        Rise = -Height;
        motion = Go(0, 1, Settings.ShowMessageDuration / (isDebug ? 2 : 1)).OnCompleted(() =>
        {
            State = States.Shown;
            if (IsAutoHide)
                Hide();
        });
    }

    public void Hide()
    {
        if (State is States.None or States.Hiding) return;
        motion?.Kill();
        State = States.Hiding;
        motion = Go(Rise + Height, 0, Settings.HideMessageDuration).Delay(IsAutoHide ? Settings.AutoHideDelay : 0)
            .OnCompleted(() => State = States.None);
    }

    /// <summary>Hides it at once.</summary>
    public void HideDebug()
    {
        motion?.Kill();
        State = States.None;
        Group.Alpha = 0;
    }

    void Place(Vector2 place, Vector2 pivot, float width)
    {
        rest = place.Y;
        mostWidth = width;
        Object.Pivot = pivot;
        Fit();
        Object.Position = new(place.X, rest + Rise);
    }

    Motion Go(float rise, float alpha, double seconds) => new Sequence()
        .Append(Moves.Number(this, seconds, static m => m.Rise, static (m, to) => m.Rise = to, rise))
        .Join(Group.FadeTo(alpha, seconds))
        .On(this);

    void Fit()
    {
        var width = MathF.Min(Text.PreferredWidth + 2 * Padding + 8, mostWidth);
        Object.Size = new(width, Text.PreferredWidth + 2 * Padding > width ? TwoLinesHeight : Height);
    }
}
