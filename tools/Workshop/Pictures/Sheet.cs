using SkiaSharp;
using Svg.Skia;

namespace Corvane.Workshop.Pictures;

/// <summary>A sheet of paper on which SVG pictures are laid out, to be looked at as PNG.</summary>
sealed class Sheet : IDisposable
{
    readonly SKSurface surface;
    readonly SKFont font = new(SKTypeface.Default, 13) { Edging = SKFontEdging.Antialias };
    readonly Dictionary<string, SKSvg> pictures = [];

    public Sheet(int width, int height, SKColor ground)
    {
        surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Clear(ground);
    }

    /// <summary>Draws a picture so that it fills the place, whatever its own proportions.</summary>
    public void Draw(string svg, SKRect place, SKColor? tint = null)
    {
        var drawing = Read(svg);
        var size = drawing.CullRect;
        var matrix = SKMatrix.CreateScaleTranslation(
            place.Width / size.Width, place.Height / size.Height,
            place.Left - size.Left * place.Width / size.Width, place.Top - size.Top * place.Height / size.Height);
        using var paint = new SKPaint { ColorFilter = tint is { } color ? SKColorFilter.CreateBlendMode(color, SKBlendMode.SrcIn) : null };
        surface.Canvas.DrawPicture(drawing, in matrix, paint);
    }

    /// <summary>Draws a picture as large as the place allows, in its own proportions.</summary>
    public void DrawInside(string svg, SKRect place) => Draw(svg, place.AspectFit(Read(svg).CullRect.Size));

    /// <summary>Writes a word, centred at the point.</summary>
    public void Label(string text, float x, float y, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        surface.Canvas.DrawText(text, x, y, SKTextAlign.Center, font, paint);
    }

    public void Save(string path)
    {
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        png.SaveTo(file);
        Console.WriteLine(path);
    }

    SKPicture Read(string svg)
    {
        if (!pictures.TryGetValue(svg, out var picture))
        {
            pictures[svg] = picture = new SKSvg();
            picture.FromSvg(svg);
        }
        return picture.Picture ?? throw new InvalidDataException($"This is no picture: {svg[..Math.Min(svg.Length, 200)]}");
    }

    public void Dispose()
    {
        foreach (var picture in pictures.Values)
            picture.Dispose();
        font.Dispose();
        surface.Dispose();
    }
}
