/*
 * Reads a drawing or a bitmap file at a wanted size and writes it as a compressed texture. Run
 * checks that the file exists, has Read scale it and hands the bytes to PVRTextureWriter; with
 * nothing to read it reports that and returns 1. Read also serves the commands for awards, cups
 * and the icon, and its caller must dispose the bitmap.
 */
using Corvane.Core;
using SkiaSharp;
using Svg.Skia;

namespace Corvane.Workshop.Packs;

/// <summary>Turns a picture into a compressed texture.</summary>
static class TextureCommand
{
    public static int Run(string picture, string file, int longSide)
    {
        using var pixels = File.Exists(picture) ? Read(picture, longSide) : null;
        if (pixels == null)
        {
            Console.Error.WriteLine($"{picture} is no picture.");
            return 1;
        }
        var texture = PVRTextureWriter.Write(pixels.GetPixelSpan(), pixels.Width, pixels.Height);
        File.WriteAllBytes(file, texture);
        Console.WriteLine($"{file}: {pixels.Width} by {pixels.Height}, {texture.Length:N0} bytes");
        return 0;
    }

    /// <summary>Returns the pixels of a picture at a size, or null when the file is none.</summary>
    public static SKBitmap? Read(string picture, int longSide)
    {
        if (Path.GetExtension(picture) != ".svg")
        {
            using var read = SKBitmap.Decode(picture);
            return read?.Resize(Target(read.Width, read.Height), new SKSamplingOptions(SKCubicResampler.Mitchell));
        }
        using var svg = new SKSvg();
        if (svg.Load(picture) is not { } drawing) return null;
        var bounds = drawing.CullRect;
        var info = Target(bounds.Width, bounds.Height);
        // The canvas blends in premultiplied alpha; ReadPixels below converts the result to the
        // unpremultiplied RGBA of info.
        using var surface = SKSurface.Create(info.WithAlphaType(SKAlphaType.Premul));
        surface.Canvas.Scale(info.Width / bounds.Width, info.Height / bounds.Height);
        surface.Canvas.DrawPicture(drawing, -bounds.Left, -bounds.Top);
        var pixels = new SKBitmap(info);
        surface.ReadPixels(info, pixels.GetPixels(), info.RowBytes, 0, 0);
        return pixels;

        SKImageInfo Target(float width, float height)
        {
            // The longer side becomes longSide and the other follows in proportion: 300 by 150 at
            // 512 gives 512 by 256.
            var scale = longSide / Math.Max(width, height);
            return new((int)MathF.Round(width * scale), (int)MathF.Round(height * scale), SKColorType.Rgba8888, SKAlphaType.Unpremul);
        }
    }
}
