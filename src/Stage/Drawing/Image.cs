using SkiaSharp;

namespace Corvane.Stages;

/// <summary>How an image is uncovered as its amount grows.</summary>
public enum ImageFill
{
    Whole,

    /// <summary>From the left, or from the right.</summary>
    Horizontal,

    /// <summary>Around the middle, like the hand of a clock.</summary>
    Radial,
}

/// <summary>Shows a picture in its object's rectangle.</summary>
public sealed class Image : Graphic
{
    Picture? picture;
    ImageFill fill;
    Edge origin;
    Margins? stretch;
    float amount = 1;
    bool clockwise = true, keepAspect, grey;
    Shown shown;
    SKPath? wedge;
    (SKRect, float, Edge, bool) wedgeOf;

    public Image(Picture? picture = null) => this.picture = picture;

    /// <summary>What it shows. The picture before is seen until a new one is painted, unless null was set in between.</summary>
    public Picture? Picture
    {
        get => picture.Alive();
        set
        {
            if (value == null) shown = default;
            Set(ref picture, value);
        }
    }

    /// <summary>The edges, in units, that keep their size while the middle is stretched.</summary>
    public Margins? Stretch
    {
        get => stretch;
        set => Set(ref stretch, value);
    }

    public ImageFill Fill
    {
        get => fill;
        set => Set(ref fill, value);
    }

    /// <summary>How much of it is uncovered, from 0 to 1.</summary>
    public float Amount
    {
        get => amount;
        set => Set(ref amount, Math.Clamp(value, 0, 1));
    }

    /// <summary>Where a fill begins.</summary>
    public Edge Origin
    {
        get => origin;
        set => Set(ref origin, value);
    }

    public bool Clockwise
    {
        get => clockwise;
        set => Set(ref clockwise, value);
    }

    /// <summary>Whether the picture keeps its proportions and stands in the middle of the rectangle.</summary>
    public bool KeepAspect
    {
        get => keepAspect;
        set => Set(ref keepAspect, value);
    }

    /// <summary>Whether it is shown without colours.</summary>
    public bool Grey
    {
        get => grey;
        set => Set(ref grey, value);
    }

    /// <summary>Gives the object the picture's own size and pivot.</summary>
    public void SetNaturalSize()
    {
        if (Picture is not { } shows) return;
        Object.Pivot = shows.Pivot;
        Object.Size = shows.Size / shows.PixelsPerUnit;
    }

    /// <summary>Rasterises the picture at about its size on a worker thread, so that the frame that first shows it need not wait.</summary>
    public void PaintAhead()
    {
        const float leastWidth = 64;
        if (!Stage.Host.PaintsFrames) return;
        var width = Math.Max(leastWidth, Object.Width * (Object.GetAbove<Canvas>()?.PixelsPerUnit ?? 1));
        if ((grey ? Picture?.Grey : Picture) is { } shows) Task.Run(() => shows.PaintAhead(width));
    }

    protected internal override bool IsOpaque =>
        Gradient == null && !keepAspect && stretch == null && (fill == ImageFill.Whole || amount >= 1) &&
        Picture is { } shows && shown.IsOpaque(grey ? shows.Grey.Art : shows.Art);

    protected internal override void Draw(Painter painter)
    {
        if (Picture is not { } shows || amount <= 0 || painter.Color.A <= 0) return;
        if (Gradient == null)
        {
            Draw(painter, shows);
            return;
        }
        var (canvas, area) = (painter.Canvas, SKRect.Create(painter.Size.X, painter.Size.Y));
        canvas.SaveLayer(area, null);
        Draw(painter, shows);
        canvas.SetMatrix(Painter.ToSkia(painter.Matrix));
        painter.Paint.Reset();
        painter.Paint.Shader = Shading.For(Gradient, area, Color.White);
        painter.Paint.BlendMode = SKBlendMode.Modulate;
        canvas.DrawRect(area, painter.Paint);
        canvas.Restore();
    }

    void Draw(Painter painter, Picture shows)
    {
        var art = grey ? shows.Grey.Art : shows.Art;
        var size = painter.Size;
        if (keepAspect) size = shows.Size * Math.Min(size.X / shows.Size.X, size.Y / shows.Size.Y);
        if (shown.For(art, stretch == null ? size : shows.Size / shows.PixelsPerUnit, painter.Color, painter) is not { } raster) return;

        var corner = (painter.Size - size) / 2;
        var rect = SKRect.Create(corner.X, corner.Y, size.X, size.Y);
        var covered = fill != ImageFill.Whole && amount < 1;
        if (covered)
        {
            painter.Canvas.Save();
            if (fill == ImageFill.Horizontal) painter.Canvas.ClipRect(Part(rect), antialias: true);
            else painter.Canvas.ClipPath(Wedge(rect), antialias: true);
        }
        if (stretch is { } edges) painter.DrawStretched(raster, rect, edges, shows.Size.X / shows.PixelsPerUnit, painter.Color);
        else painter.Draw(raster, rect, painter.Color);
        if (covered) painter.Canvas.Restore();
    }

    SKRect Part(SKRect rect)
    {
        var width = rect.Width * amount;
        return SKRect.Create(origin == Edge.Right ? rect.Right - width : rect.Left, rect.Top, width, rect.Height);
    }

    SKPath Wedge(SKRect rect)
    {
        if (wedge != null && wedgeOf == (rect, amount, origin, clockwise)) return wedge;
        wedgeOf = (rect, amount, origin, clockwise);
        var start = origin switch { Edge.Bottom => 90, Edge.Left => 180, Edge.Top => 270, _ => 0 };
        var reach = rect.Width + rect.Height;
        using var path = new SKPathBuilder();
        path.MoveTo(rect.MidX, rect.MidY);
        path.ArcTo(SKRect.Create(rect.MidX - reach, rect.MidY - reach, 2 * reach, 2 * reach), start, amount * (clockwise ? 360 : -360), false);
        path.Close();
        wedge?.Dispose();
        return wedge = path.Detach();
    }
}
