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
        var rect = SKRect.Create(painter.Size.X, painter.Size.Y);
        painter.Ink(rect);
        (painter.Paint.Style, painter.Paint.StrokeWidth, painter.Paint.StrokeCap) = (SKPaintStyle.Stroke, thickness, SKStrokeCap.Round);
        rect.Inflate(-thickness / 2, -thickness / 2);
        if (amount >= 1) painter.Canvas.DrawOval(rect, painter.Paint);
        else painter.Canvas.DrawArc(rect, -90, amount * 360, useCenter: false, painter.Paint);
    }
}

/// <summary>The rings of controls.</summary>
public static class Rings
{
    /// <summary>Adds what turns while the player waits.</summary>
    public static SceneObject AddSpinner(this SceneObject parent, float size = 44)
    {
        var spinner = parent.AddChild("Spinner");
        spinner.Size = new(size);
        spinner.Add(new SizeHint { MinWidth = size, MinHeight = size, PreferredWidth = size, PreferredHeight = size });
        spinner.Add(new Ring { Thickness = size / 11, TakesClicks = false }).Themed(CommonThemeColor.Separator);
        var arc = spinner.AddChild("Arc").Fill();
        arc.Add(new Ring { Thickness = size / 11, Amount = 0.25f, TakesClicks = false }).Themed(UiElementsThemeColorKey.screen_loader_icon);
        arc.Add(new LoaderRotationAnimation());
        return spinner;
    }
}
