using Corvane.Core;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Tests;

public class TextureTests
{
    /// <summary>Red and green halves, the lower row half clear.</summary>
    static byte[] Pixels(int width, int height) => [.. Enumerable.Range(0, width * height).SelectMany(i =>
        new[] { (byte)(i % width < width / 2 ? 255 : 0), (byte)(i % width < width / 2 ? 0 : 255), (byte)0, (byte)(i / width < height / 2 ? 255 : 128) })];

    [Fact]
    public void A_texture_shows_the_picture_it_was_made_of()
    {
        var image = new PVRImage(PVRTextureWriter.Write(Pixels(16, 8), 16, 8));
        Assert.Equal((PixelFormat.BC3, 16u, 8u, 1u), (image.PixelFormat, image.Width, image.Height, image.MipMapCount));

        using var host = new HeadlessHost(16, 8);
        host.Do(() =>
        {
            var camera = new SceneObject("Camera").Add(new Camera { Height = 8 });
            new SceneObject("Texture") { Size = new(16, 8) }.Add(new Image { Picture = image.LoadIntoTexture() });
        });
        host.Advance(0.1);
        using var shown = SKBitmap.FromImage(host.Picture());
        Assert.Equal((255, 0, 0), Rounded(shown.GetPixel(3, 1)));
        Assert.Equal((0, 255, 0), Rounded(shown.GetPixel(12, 1)));
        Assert.InRange(shown.GetPixel(3, 6).Red, 110, 145);

        static (int, int, int) Rounded(SKColor color) => (color.Red > 240 ? 255 : color.Red, color.Green > 240 ? 255 : color.Green, color.Blue);
    }

    [Fact]
    public void What_is_no_texture_is_refused()
    {
        var texture = PVRTextureWriter.Write(Pixels(16, 8), 16, 8);
        Assert.Throws<InvalidDataException>(() => new PVRImage(texture[..40]));
        Assert.Throws<InvalidDataException>(() => new PVRImage(new byte[100]));
        Assert.Throws<InvalidDataException>(() => new PVRImage(texture[..^1]).LoadIntoTexture());
        texture[28] = 255;
        texture[31] = 255;
        Assert.Throws<InvalidDataException>(() => new PVRImage(texture).LoadIntoTexture());
        texture[8] = 9;
        Assert.Contains("Unsupported PixelFormat! 9", Assert.Throws<NotSupportedException>(() => new PVRImage(texture).LoadIntoTexture()).Message);
    }
}
