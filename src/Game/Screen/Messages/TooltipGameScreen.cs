using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>A bubble whose arrow points at a button. It goes after a while, or at a click anywhere, which does nothing else.</summary>
public sealed class TooltipGameScreen : Component
{
    const double ShowSeconds = 0.3, VisibleSeconds = 3;
    const float Width = 220, ScreenMargin = 7, ArrowLength = 8;

    Motion? motion;

    /// <summary>Stands at the arrow's tip, and scales the arrow with the bubble.</summary>
    public required SceneObject Tip { get; init; }

    public required SceneObject Arrow { get; init; }

    public required SceneObject Bubble { get; init; }

    public required Caption Text { get; init; }

    public static TooltipGameScreen Build(SceneObject o)
    {
        o.Fill().Active = false;
        o.Add(new EmptyGraphic());
        var tip = o.AddChild("Tip");
        var bubble = tip.AddChild("Bubble");
        bubble.Add(new Panel(Color.White, 14) { Shadow = new(12, 3, Color.Black.Alpha(0.25f)) });
        var arrow = tip.AddChild("Arrow");
        arrow.Size = new(12);
        arrow.Angle = 45;
        arrow.Add(new Panel(Color.White, 2));
        var text = bubble.AddFeltText(null, ProjectFontStyle.CalloutDefault, Felt.Dark).Shaded();
        text.Object.Fill(14, 0, 14);
        var tooltip = o.Add(new TooltipGameScreen { Tip = tip, Arrow = arrow, Bubble = bubble, Text = text });
        o.Add(new Button()).Does(tooltip.Hide);
        return tooltip;
    }

    /// <param name="key">What it says.</param>
    /// <param name="button">What it points at.</param>
    /// <param name="beside">Whether it stands beside the button, towards the middle of the window, instead of above it.</param>
    public void Show(string key, SceneObject button, bool beside)
    {
        Object.Active = true;
        Text.Says(key);
        Bubble.Size = new(Width, Text.HeightIn(Width - 28) + 20);
        var target = button.BoundsIn(Object);
        var away = beside ? new Vector2(target.Center.X > 0 ? -1 : 1, 0) : Vector2.UnitY;
        Tip.Position = target.Center + away * (target.Size / 2 + new Vector2(6));
        Arrow.Position = away * ArrowLength;
        var reach = Vector2.Max((Object.Size - Bubble.Size) / 2 - new Vector2(ScreenMargin), Vector2.Zero);
        var middle = Tip.Position + away * (Bubble.Size / 2 + new Vector2(ArrowLength));
        Bubble.Position = Vector2.Clamp(middle, -reach, reach) - Tip.Position;

        motion?.Kill();
        Tip.Scale = default;
        motion = new Sequence().Append(Tip.ScaleTo(1, ShowSeconds)).Pause(VisibleSeconds).On(this).OnCompleted(Hide);
    }

    public void Hide()
    {
        motion?.Kill();
        motion = Tip.ScaleTo(0, ShowSeconds).OnCompleted(() => Object.Active = false);
    }

    /// <summary>The button has moved away from the arrow.</summary>
    protected override void OnResized()
    {
        if (Tip.Scale.X == 1) Hide();
    }
}
