using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Ui;

/// <summary>A ring, or the part of one that has been reached, beginning at the top; its ends are round.</summary>
public sealed class Ring : Graphic
{
    float amount = 1, thickness = 6;

    /// <summary>How much of the way round is drawn, from 0 to 1.</summary>
    public float Amount
    {
        get => amount;
        set => Set(ref amount, Math.Clamp(value, 0, 1));
    }

    public float Thickness
    {
        get => thickness;
        set => Set(ref thickness, value);
    }

    protected override void Draw(Painter painter)
    {
        if (amount <= 0) return;
        var side = Math.Min(painter.Size.X, painter.Size.Y);
        var rect = SKRect.Create((painter.Size.X - side) / 2, (painter.Size.Y - side) / 2, side, side);
        painter.Ink(rect);
        painter.Paint.Style = SKPaintStyle.Stroke;
        painter.Paint.StrokeWidth = thickness;
        painter.Paint.StrokeCap = SKStrokeCap.Round;
        rect.Inflate(-thickness / 2, -thickness / 2);
        if (amount >= 1) painter.Canvas.DrawOval(rect, painter.Paint);
        else painter.Canvas.DrawArc(rect, -90, amount * 360, useCenter: false, painter.Paint);
    }
}

/// <summary>Adds progress rings and spinners.</summary>
public static class Rings
{
    /// <summary>Adds a ring that fills clockwise around a text.</summary>
    public static RoundedProgressBar AddProgressRing(this SceneObject parent, float size = 88, ThemeKey? color = null)
    {
        var (ring, progress) = AddRing(parent, "Progress", size, color ?? CommonThemeColor.MainColor, 0);
        var value = ring.AddChild("Text")
            .Add(new Caption { LeastSize = 8, Weight = 700, Wraps = false, TakesClicks = false })
            .Themed(CommonThemeColor.Label).Centred();
        var bar = ring.Add(new RoundedProgressBar
        {
            Back = ring.Get<Ring>()!,
            Progress = progress,
            Value = value,
            Layout = ring.Get<SizeHint>()!,
            IsFontSizeAdjusting = true,
        });
        bar.UpdateSize();
        return bar;
    }

    /// <summary>Adds a loading spinner.</summary>
    public static void AddSpinner(this SceneObject parent, float size = 44, ThemeKey? color = null) =>
        AddRing(parent, "Spinner", size, color ?? UiElementsThemeColorKey.screen_loader_icon, 0.25f).Part.Object.Add(new LoaderRotationAnimation());

    /// <summary>Adds a pale ring, of which a part is coloured.</summary>
    static (SceneObject Ring, Ring Part) AddRing(SceneObject parent, string name, float size, ThemeKey color, float amount)
    {
        var ring = parent.AddChild(name);
        ring.Size = new(size);
        ring.Add(new SizeHint { MinWidth = size, MinHeight = size, PreferredWidth = size, PreferredHeight = size });
        ring.Add(new Ring { Thickness = size / 11, TakesClicks = false }).Themed(CommonThemeColor.Separator);
        var part = ring.AddChild("Part").Fill().Add(new Ring { Thickness = size / 11, Amount = amount, TakesClicks = false });
        return (ring, part.Themed(color));
    }
}
