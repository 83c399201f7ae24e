using System.Numerics;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Awards;

/// <summary>Reads, copies and encodes the pixels of images.</summary>
public static class TextureUtils
{
    const float PixelsPerUnit = 100;

    /// <summary>Returns the mean of all pixels, each channel on its own.</summary>
    public static Color GetAvergaeColor(SKImage texture)
    {
        using var pixels = DeCompress(texture);
        var sum = pixels.Pixels.Aggregate(Vector4.Zero, (total, pixel) => total + new Vector4(pixel.Red, pixel.Green, pixel.Blue, pixel.Alpha) / byte.MaxValue);
        var mean = sum / (pixels.Width * pixels.Height);
        return new(mean.X, mean.Y, mean.Z, mean.W);
    }

    /// <summary>Returns a readable copy in 32-bit RGBA, however the image is stored.</summary>
    public static SKBitmap DeCompress(SKImage texture)
    {
        var pixels = new SKBitmap(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        texture.ReadPixels(pixels.Info, pixels.GetPixels());
        return pixels;
    }

    public static SKImage CloneToNew(SKImage texture)
    {
        using var pixels = DeCompress(texture);
        return SKImage.FromBitmap(pixels);
    }

    public static Picture Texture2dToSprite(SKImage texture)
    {
        using var pixels = DeCompress(texture);
        return Picture.FromPixels(pixels.GetPixelSpan(), pixels.Width, pixels.Height, PixelsPerUnit);
    }

    /// <summary>Returns the image as a PNG.</summary>
    public static byte[] Texture2dToBytes(SKImage texture)
    {
        using var png = texture.Encode();
        return png.ToArray();
    }

    /// <summary>Decodes a PNG or JPEG; null if the bytes are none.</summary>
    public static Picture? BytesToTexture2d(byte[] bytes, string textureName = "") => Picture.FromBytes(bytes, name: textureName);
}
