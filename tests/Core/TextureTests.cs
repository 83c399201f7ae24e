/*
 * Checks that PVR textures of many pixel formats unpack to the right colours and that damaged,
 * oversized or unsuitable pictures are refused. The textures come from PVRTextureWriter, which
 * packs pixels, or from PVRImage.Create, which is given ready blocks. Show draws a texture through
 * a HeadlessHost and gives back the screen, so the tests see colours after drawing. Partly clear
 * pixels therefore come out darker, as they lie on black. DownloadedPicture is tested apart from
 * this, with the bytes a server might send.
 */
using System.Text;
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

        using var shown = Show(image, 16, 8);
        Assert.Equal((255, 0, 0), Rounded(shown.GetPixel(3, 1)));
        Assert.Equal((0, 255, 0), Rounded(shown.GetPixel(12, 1)));
        // Red at alpha 128 over black gives about 128; the range leaves room for what the
        // compression loses.
        Assert.InRange(shown.GetPixel(3, 6).Red, 110, 145);

        // The compression may shift a full channel a little, so above 240 counts as 255; low
        // channels are taken as they are and must be 0.
        static (int, int, int) Rounded(SKColor color) => (color.Red > 240 ? 255 : color.Red, color.Green > 240 ? 255 : color.Green, color.Blue);
    }

    /// <summary>Packed by another program from <see cref="Motif"/>: smooth changes above, two colours a block in the middle, one colour in four brightnesses below.</summary>
    [Theory]
    [InlineData(PixelFormat.ETC1, 10, 8,
        "Ee4WAUAACq9VzBYBAAAK/5m7FgH///9Q3ZkWAf///VCNTZVG//8A/5B2Q9rbbS+fjU2VRv//AP+XYWTatttPL4BYSEqcY8Y5gFhISpxjxjmAWEhKnGPGOYBYSEqcY8Y5")]
    [InlineData(PixelFormat.ETC2_RGB, 15, 0,
        "AX4EH94AH+chXgQ/vgIb50E+BF+eA/fnXx4Ef34F9CdhBInqWlqlpfviY37bbQsNYQSJ6lpapaX74mOOttsGC4BYSEqcY8Y5gFhISpxjxjmAWEhKnGPGOYBYSEqcY8Y5")]
    [InlineData(PixelFormat.ETC2_RGBA, 15, 0,
        "8STbaSQABJIBfgQf3gAf58kk22kkAASSIV4EP74CG+ehJNtpJAAEkkE+BF+eA/fneSTbaSQABJJfHgR/fgX0J/Ek22kkAASSYQSJ6lpapaXJJNtpJAAEkvviY37bbQsN"
        + "oSTbaSQABJJhBInqWlqlpXkk22kkAASS++JjjrbbBgvxJNtpJAAEkoBYSEqcY8Y5ySTbaSQABJKAWEFLnGPGOaEk22kkAASSgFhBS5xjxjl5JNtpJAAEkoBYQUucY8Y5")]
    [InlineData(PixelFormat.ETC2_RGB_A1, 40, 0,
        "JPQrCTNR35xc1CMJNRj5xE3zTYhzs759/LxDYf/359dhBQpoW9q+ffviUmgbLcNNYQUKaNpeffv74lJoJkuWmoFZQkieJVw5gFhPSKRhxjhyUToohDnCpYdfT0nFo4Y9")]
    public void Textures_of_phones_are_unpacked(PixelFormat format, int tolerance, int fromRow, string data)
    {
        var texture = new PVRImage(PVRImage.Create(format, 16, 12, Convert.FromBase64String(data)));
        using var shown = Show(texture, 16, 12);
        // Goes along a row and then down: after (15, 0) comes (0, 1), since 16 % 16 is 0 and 16 /
        // 16 is 1. ETC1 starts at row 8, so only the part with one colour in four brightnesses is
        // compared.
        for (var (x, y) = (0, fromRow); y < 12; (x, y) = ((x + 1) % 16, y + (x + 1) / 16))
        {
            // For ETC2_RGBA the alpha falls by 10 a column, from 255 to 105 at x = 15. For
            // ETC2_RGB_A1 a pixel is fully clear when x + 2y divides by 5, such as (1, 2).
            var alpha = format == PixelFormat.ETC2_RGBA ? 255 - x * 10 : format == PixelFormat.ETC2_RGB_A1 && (x + 2 * y) % 5 == 0 ? 0 : 255;
            var (r, g, b) = Motif(x, y);
            // Over black each channel shrinks with the alpha: 200 at alpha 105 is expected as 82.
            AssertNear((r * alpha / 255, g * alpha / 255, b * alpha / 255), shown.GetPixel(x, y), tolerance);
        }
    }

    /// <summary>Blocks written by hand: two colours that take turns, and a channel that has one value.</summary>
    [Theory]
    [InlineData(PixelFormat.BC1, "00F81F0044444444", 255, 0, 0, 0, 0, 255)]
    [InlineData(PixelFormat.YUY2, "EB801080EB801080EB801080EB801080EB801080EB801080515A51F0515A51F0", 255, 255, 255, 254, 0, 0)]
    [InlineData(PixelFormat.BC4, "C828000000000000", 200, 0, 0, 200, 0, 0)]
    [InlineData(PixelFormat.BC5, "C8280000000000006428000000000000", 200, 100, 0, 200, 100, 0)]
    [InlineData(PixelFormat.BC7, "C0FF1F080400FEFF0100000000000000", 255, 129, 1, 255, 129, 1)]
    public void Textures_of_desktops_are_unpacked(PixelFormat format, string block, int r0, int g0, int b0, int r1, int g1, int b1)
    {
        using var shown = Show(new(PVRImage.Create(format, 4, 4, Convert.FromHexString(block))), 4, 4);
        // The two pixels lie in columns 0 and 1, so that both of the colours that take turns are
        // seen.
        Assert.Equal(new SKColor((byte)r0, (byte)g0, (byte)b0), shown.GetPixel(0, 0));
        Assert.Equal(new SKColor((byte)r1, (byte)g1, (byte)b1), shown.GetPixel(1, 3));
    }

    /// <summary>Random blocks, chosen so that four pixels need nearly every table and branch of a decoder. Magenta stands for what can't be shown.</summary>
    [Theory]
    [InlineData(PixelFormat.PVRTC_2bpp_RGB, 4, 4, "CroxLpmi6fCZohLNS74yuIeRIAXiha7OxTfyHPq+rPk=", "9D716A 916876 936773 9F6875")]
    [InlineData(PixelFormat.PVRTC_2bpp_RGBA, 32, 8, "lN/pyV3YlZ78SHgRQM9u7Fk3iS5GlTfqnSPNpAjHWffdzbpKrf+b4cUEobiDl07yMz8hwzD1A/+n/ys5C/EVtA==", "7F69A5 E2B1C6 CE9480 6B00AD")]
    [InlineData(PixelFormat.PVRTC_4bpp_RGB, 8, 16, "z90o8XfRpqdHcatyE5QW2WgsrdxlqIzJwl/miVvD1tiTRl4eUfpwvblTy9ic0bzQ7SN8OwPXQaZQ3y4XapxMgw==", "64AE5F 000000 4E5671 B535B5")]
    [InlineData(PixelFormat.PVRTC_4bpp_RGBA, 16, 8, "gmdmkLbGqM28Lt+PHUiQviB8R+fPuwav+/RkEOnWl83pXvh1zNG742CF57pG0jyLfjeZXHmsacdhNpXBYZdj5g==", "8A7777 000000 3DD6E4 7BBD0C")]
    [InlineData(PixelFormat.ASTC_4x4, 16, 4, "/P3///////+A3BF8pjo6ZT5PV5EWA63pYYjriwfRZshCVIxSFMZUKFFMtRe+kJTFL4v9o0xquH2GtLqyZWv4cw==", "573117 25299D 555555 F143D3")]
    [InlineData(PixelFormat.ASTC_5x5, 20, 5, "LzfARq/455pLBanbH5hxZoIcZ7GZDU64NrpFgxtzMb4fBzmB0aVbxyJpJjWL/MOaEcxMK62VHydieLAChdj++Q==", "807780 FF00FF A3BA95 6F8A72")]
    [InlineData(PixelFormat.ASTC_6x6, 24, 6, "Lbe7JGVLppjT7mF8plIO1a6L/y4XjPKPJB52fZBCp6og8JUuV3BB+/kIzIKsKtGLiqQNCk2frVYfNS56wRe/mw==", "0C2FD5 252525 FF00FF FF00FF")]
    [InlineData(PixelFormat.ASTC_8x8, 32, 8, "RO3zaEqO4i1PFW00TSE/hOUh30wc9eCuegs5NOa7oGnRFWsSq/67p/6P7tVvrV3UdkBR6Ac6y7ZjTHciGYDOeA==", "868686 FF00FF FF00FF 003500")]
    [InlineData(PixelFormat.ASTC_10x10, 40, 10, "tAEeonekq5z5JP8UCs20KwT9XoEm0W0c9W2FHavuH6Vmgcw1zMyvWsBkK2fRXc+MmcKa+KuFQnQgNm9odLMxjw==", "C5C5C5 1C1C1C FF00FF 38B89C")]
    [InlineData(PixelFormat.ASTC_12x12, 48, 12, "FARHSuz6FpkwOidIpbkg9JwgNxqoVyuZEEX9uW+7UVvTATdU6v9KomPUBxPc59pvDzROos3lmoTk2rqOoy/FBA==", "957C9C 754CA1 63C1A5 988F98")]
    public void Blocks_of_all_kinds_are_unpacked(PixelFormat format, int width, int height, string data, string colors)
    {
        var blocks = Convert.FromBase64String(data);
        using var shown = Show(new(PVRImage.Create(format, width, height, blocks)), width, height);
        // The four samples are spread across the width and take different rows. For 32 by 8 they
        // are (4, 1), (12, 0), (20, 7) and (28, 6).
        foreach (var (i, color) in colors.Split(' ').Select(SKColor.Parse).Index())
        {
            // Processors differ in how they round a colour that is partly clear.
            AssertNear((color.Red, color.Green, color.Blue), shown.GetPixel((i * 2 + 1) * width / 8, (i * 7 + 1) % height), tolerance: 1);
        }
        Assert.Throws<InvalidDataException>(() => new PVRImage(PVRImage.Create(format, width, height, blocks[..^1])).LoadIntoTexture());
    }

    static void AssertNear((int R, int G, int B) expected, SKColor pixel, int tolerance)
    {
        // Alpha isn't compared; it shows only in how dark the colour has become.
        Assert.InRange(pixel.Red, expected.R - tolerance, expected.R + tolerance);
        Assert.InRange(pixel.Green, expected.G - tolerance, expected.G + tolerance);
        Assert.InRange(pixel.Blue, expected.B - tolerance, expected.B + tolerance);
    }

    /// <summary>
    /// The row of blocks, and in the middle row also whether the block's column is even, chooses
    /// the kind of content. (5, 4) is in the middle row and an odd column, and 9 % 3 is 0, so it is
    /// (250, 240, 30). (1, 8) is in the last row: 47 % 4 is 3, which adds 60 to each channel and
    /// gives (160, 120, 100).
    /// </summary>
    static (int R, int G, int B) Motif(int x, int y) => (y / 4, x / 4 % 2) switch
    {
        (0, _) => (x * 16, 255 - x * 8, y * 40),
        (1, 0) => (x + y) % 2 == 0 ? (200, 30, 20) : (20, 60, 220),
        (1, _) => (x + y) % 3 == 0 ? (250, 240, 30) : x % 2 == 0 ? (60, 10, 90) : (100, 50, 130),
        _ => (100 + (x * 7 + y * 5) % 4 * 20, 60 + (x * 7 + y * 5) % 4 * 20, 40 + (x * 7 + y * 5) % 4 * 20),
    };

    static SKBitmap Show(PVRImage texture, int width, int height)
    {
        using var host = new HeadlessHost(width, height);
        host.Do(() =>
        {
            // A camera as high as the window makes one unit one pixel, so the texture fills the
            // picture exactly.
            new SceneObject("Camera").Add(new Camera { Height = height });
            new SceneObject("Texture") { Size = new(width, height) }.Add(new Image { Picture = texture.LoadIntoTexture() });
        });
        host.Advance(0.1);
        using var picture = host.Picture();
        // The bitmap has its own copy of the pixels, so it outlives picture and host; the caller
        // disposes it.
        return SKBitmap.FromImage(picture);
    }

    [Fact]
    public void What_is_no_texture_is_refused()
    {
        var texture = PVRTextureWriter.Write(Pixels(16, 8), 16, 8);
        Assert.Null(DownloadedPicture.Read([0x89, 1, 2]));
        // This one and the next are refused by the constructor itself: one ends within the header,
        // the other has no PVR signature.
        Assert.Throws<InvalidDataException>(() => new PVRImage(texture[..40]));
        Assert.Throws<InvalidDataException>(() => new PVRImage(new byte[100]));
        Assert.Throws<InvalidDataException>(() => new PVRImage(texture[..^1]).LoadIntoTexture());
        // 48 bytes are the right size for 12 by 8 at half a byte a pixel; it is the width that is
        // refused, as PVRTC needs powers of two.
        Assert.Throws<InvalidDataException>(() => new PVRImage(PVRImage.Create(PixelFormat.PVRTC_4bpp_RGB, 12, 8, new byte[48])).LoadIntoTexture());
        // Bytes 28 to 31 of a PVR header hold the width, so it becomes 0xFF0000FF in either byte
        // order, far more than the data covers.
        texture[28] = 255;
        texture[31] = 255;
        Assert.Throws<InvalidDataException>(() => new PVRImage(texture).LoadIntoTexture());
    }

    [Fact]
    public void A_picture_whose_pixels_would_pass_the_limit_is_refused()
    {
        // Unpacked, a pixel takes 4 bytes and a row 16,384, so MaxBytes / 4 / width is the most
        // rows that fit, and four more pass the limit.
        const int width = 4096, height = Payload.MaxBytes / 4 / width + 4;
        using var blank = new SKBitmap(width, height, SKColorType.Gray8, SKAlphaType.Opaque);
        blank.Erase(SKColors.Black);
        using var png = blank.Encode(SKEncodedImageFormat.Png, 100);
        // BC1 takes half a byte a pixel, an eighth of the unpacked size, so the limit has to be
        // held against what the texture would grow to.
        var texture = new PVRImage(PVRImage.Create(PixelFormat.BC1, width, height, new byte[width * height / 2]));

        Assert.Null(DownloadedPicture.Read(png.ToArray()));
        Assert.Throws<InvalidDataException>(() => texture.LoadIntoTexture());
    }

    [Fact]
    public void A_server_sends_pixels_or_the_name_of_a_drawing_that_ships()
    {
        using var folder = new TempFolder();
        var outside = folder.File("drawing.svg");
        const string drawing = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 8 8'><path d='M0 0H8V8H0Z'/></svg>", icon = "pictures/icons/cup.svg";
        File.WriteAllText(outside, drawing);

        // Only a path to a drawing among the shipped assets is taken. These try the markup itself,
        // paths that lead elsewhere, another kind of file, missing names, null characters and
        // overlong names; each must give null and not an exception.
        string[] refused =
        [
            "", ".svg", drawing, drawing + "<!--.svg", outside, Path.GetRelativePath(Host.AssetsHere, outside), "Configs/Servers.json", "pictures/icons/none.svg",
            "pictures/icons/cup", icon + "\0", "\0" + icon, new string('a', 100_000) + ".svg", "pictures/icons/" + new string('a', 300) + ".svg", "\uFFFD.svg",
        ];
        Assert.All(refused, text => Assert.Null(Read(text)));

        using var pixels = new SKBitmap(2, 1);
        using var png = pixels.Encode(SKEncodedImageFormat.Png, 100);
        Assert.Equal(new(2, 1), DownloadedPicture.Read(png.ToArray())!.Size);

        // Packs free their pictures, and the game goes on using its own.
        var shared = Picture.Load(icon);
        Read(icon)!.Free();
        Assert.False(shared.IsGone);

        static Picture? Read(string text) => DownloadedPicture.Read(Encoding.UTF8.GetBytes(text));
    }

    [Theory]
    [InlineData(9, "DXT3|BC2")]
    [InlineData(50, "ASTC_6x6x6")]
    [InlineData(51, "51")]
    public void A_format_that_no_texture_has_is_named(uint id, string name)
    {
        // The pattern for 9 allows two names, as an enum value with two may print either; 51 has
        // no name and shows as its number.
        var image = new PVRImage(PVRImage.Create((PixelFormat)id, 4, 4, new byte[16]));
        Assert.False(image.IsValidTextureFormat());
        Assert.Matches($"Unsupported PixelFormat! ({name})", Assert.Throws<NotSupportedException>(() => image.LoadIntoTexture()).Message);
    }

    [Fact]
    public void A_header_in_the_other_byte_order_is_valid()
    {
        var texture = PVRImage.Create(PixelFormat.BC1, 4, 4, new byte[8]);
        // Only the signature is turned round. The width behind it stays as written and must still
        // be read as 4.
        texture.AsSpan(0, 4).Reverse();
        Assert.True(new PVRImage(texture) is { IsValid: true, EndianMatch: false, Width: 4 });
    }
}
