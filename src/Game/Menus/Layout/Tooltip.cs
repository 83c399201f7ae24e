using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>A dark bubble that grows from a point and hangs below it. A click on it closes it.</summary>
public sealed class Tooltip : Component
{
    const double ShowDuration = 0.3;
    const float Width = 248, ArrowSize = 14, ArrowDrop = 24, ArrowInset = 28;

    Motion? scaling;
    Routine? hiding;

    /// <summary>The seconds after which it hides by itself; null for never.</summary>
    public double? ShowTime { get; set; }

    /// <summary>True from <see cref="Show"/> until it has shrunk away.</summary>
    public bool Shown => Object.Active;

    public static Tooltip Build(SceneObject parent, string key)
    {
        var point = parent.AddChild("Tooltip");
        point.Active = false;
        point.Size = Vector2.Zero;
        point.Scale = Vector2.Zero;
        var arrow = point.AddChild("Arrow");
        arrow.Size = new(ArrowSize);
        arrow.Y = -ArrowDrop;
        arrow.Angle = 45;
        arrow.Add(new Panel(Color.White, 3) { TakesClicks = false }).Themed(CommonThemeColor.Label);
        var bubble = point.AddChild("Bubble");
        bubble.Pivot = Vector2.One;
        bubble.Position = new(ArrowInset, -ArrowDrop);
        bubble.Width = Width;
        bubble.Add(new Panel(Color.White, 14)).Themed(CommonThemeColor.Label);
        bubble.Add(new Column { StretchesWidth = true, Padding = new(16, 12, 16, 12) });
        bubble.Add(new Fit { Height = FitTo.Preferred });
        bubble.AddText(key, ProjectFontStyle.SubheadlineDefault, CommonThemeColor.Label4);
        var tooltip = point.Add(new Tooltip());
        bubble.Add(new Button()).Does(() => tooltip.Hide(instant: false));
        return tooltip;
    }

    /// <summary>Points it at a place in the world.</summary>
    public void SetPosition(Vector2 position) => Object.WorldPosition = position;

    /// <summary>Shows it, and starts its <see cref="ShowTime"/> again.</summary>
    public void Show(bool instant)
    {
        Object.Active = true;
        ScaleTo(1, instant, null);
        if (ShowTime is { } seconds) hiding = Run(HideAfter(seconds));
    }

    public void Hide(bool instant) => ScaleTo(0, instant, () => Object.Active = false);

    protected override void OnEnabled() => Stage.Screen.Resized += OnWindowResized;

    protected override void OnDisabled() => Stage.Screen.Resized -= OnWindowResized;

    /// <summary>What it pointed at has moved.</summary>
    void OnWindowResized() => Hide(instant: true);

    void ScaleTo(float scale, bool instant, Action? arrived)
    {
        hiding?.Stop();
        scaling?.Kill();
        scaling = Object.ScaleTo(scale, ShowDuration).Ease(Ease.OutCubic).RealTime().OnCompleted(() => arrived?.Invoke());
        if (instant) scaling.Complete();
    }

    IEnumerator<Wait> HideAfter(double seconds)
    {
        yield return Wait.RealSeconds(seconds);
        Hide(instant: false);
    }
}
