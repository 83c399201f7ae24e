using Corvane.Core;
using Corvane.DailyChallenges;
using SkiaSharp;

namespace Corvane.Workshop.Packs;

/// <summary>Makes the package of the twelve cups from their drawings: a texture for the calendar and a large one for the cup screen.</summary>
static class CupsCommand
{
    const int CalendarPixels = 512, LargePixels = 1024;

    public static int Run()
    {
        var months = Enumerable.Range(1, 12);
        var large = months.Select(month => (DailyChallengeResourceManager.GetLargeCupName(month), CreateTexture(month, LargePixels)));
        var small = months.Select(month => (DailyChallengeResourceManager.GetCupName(month), CreateTexture(month, CalendarPixels)));
        // December's small cup comes last: by reading it, the game knows that its copy is whole.
        var package = QZRPackageWriter.Pack(large.Concat(small));
        var file = Path.Combine("assets", DailyChallengeConstants.CupsImagePath);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, package);
        Console.WriteLine($"{file}: {package.Length:N0} bytes");
        return 0;
    }

    static byte[] CreateTexture(int month, int side)
    {
        var drawing = $"assets/pictures/cups/{month}.svg";
        using var bitmap = TextureCommand.Read(drawing, side) ?? throw new InvalidDataException($"{drawing} is no picture.");
        var pixels = bitmap.Pixels;
        for (var top = 0; top < side; top += 4)
            for (var left = 0; left < side; left += 4)
                FillBlock(pixels, [.. Enumerable.Range(0, 16).Select(i => (top + i / 4) * side + left + i % 4)]);
        return PVRTextureWriter.Write([.. pixels.SelectMany(pixel => new[] { pixel.Red, pixel.Green, pixel.Blue, pixel.Alpha })], side, side);
    }

    /// <summary>A block of 4 by 4 pixels has only two colours to mix. Transparent black would take one of them, and make the cup's edge jagged.</summary>
    static void FillBlock(SKColor[] pixels, int[] block)
    {
        const byte faint = 32;
        var strongest = block.Select(i => pixels[i]).MaxBy(pixel => pixel.Alpha);
        foreach (var i in block.Where(i => pixels[i].Alpha < faint)) pixels[i] = strongest.WithAlpha(pixels[i].Alpha);
    }
}
