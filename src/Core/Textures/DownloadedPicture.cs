using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Makes pictures of bytes that came from a server. Drawings are only named there: SVG text from outside could take all memory.</summary>
public static class DownloadedPicture
{
    /// <summary>
    /// Reads a PNG, a JPEG, or the name of a drawing that ships with the game, like "pictures/icons/cup.svg". Returns null for anything else.
    /// The picture is the caller's own, who may free it.
    /// </summary>
    public static Picture? Read(byte[] bytes, string name = "", float pixelsPerUnit = 1)
    {
        if (bytes is [0x89 or 0xFF, ..]) return Sprites.ToSprite(bytes, isPvr: false, pixelsPerUnit, name);
        var drawing = Payload.Text(bytes);
        if (!drawing.EndsWith(".svg", StringComparison.Ordinal)) return null;
        try
        {
            return Picture.FromSvg(File.ReadAllText(new DataFolder(Host.AssetsHere).GetPath(drawing)), name);
        }
        catch (Exception error) when (error is ArgumentException or IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
