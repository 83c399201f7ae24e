using Corvane.Workshop.Packs;
using SkiaSharp;

namespace Corvane.Workshop.Pictures;

/// <summary>Makes the icon of the programs for Windows from its drawing: a directory of sizes, followed by a PNG for each.</summary>
static class IconCommand
{
    const string Drawing = "assets/pictures/icon.svg", IconFile = "src/icon.ico";
    const int HeaderBytes = 6, EntryBytes = 16;

    /// <summary>What Windows asks for at the usual display scales.</summary>
    static readonly int[] Sides = [16, 20, 24, 32, 40, 48, 64, 96, 256];

    public static int Run()
    {
        var pictures = Array.ConvertAll(Sides, CreatePng);
        using var icon = new BinaryWriter(File.Create(IconFile));
        icon.Write((ushort)0); // reserved
        icon.Write((ushort)1); // an icon, not a cursor
        icon.Write((ushort)Sides.Length);
        var offset = HeaderBytes + EntryBytes * Sides.Length;
        foreach (var (side, png) in Sides.Zip(pictures))
        {
            icon.Write([(byte)side, (byte)side, 0, 0]); // 0 stands for 256; no palette
            icon.Write((ushort)1); // planes
            icon.Write((ushort)32); // bits for a pixel
            icon.Write(png.Length);
            icon.Write(offset);
            offset += png.Length;
        }
        foreach (var png in pictures) icon.Write(png);
        Console.WriteLine($"{IconFile}: {offset:N0} bytes");
        return 0;
    }

    static byte[] CreatePng(int side)
    {
        using var pixels = TextureCommand.Read(Drawing, side) ?? throw new InvalidDataException($"{Drawing} is no picture.");
        using var png = pixels.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
