using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Core;

/// <summary>Makes pictures of the bytes that the modules find in their packages. Any thread may call it.</summary>
public static class Sprites
{
    /// <summary>Decodes a PVR texture, or else a PNG or JPEG; returns null when the bytes are none, or the picture is too large.</summary>
    public static Picture? ToSprite(byte[] bytes, bool isPvr, float pixelsPerUnit, string name = "") =>
        isPvr ? ToTexturePvr(bytes, pixelsPerUnit, name) : ToTexture(bytes, pixelsPerUnit, name);

    static Picture? ToTexture(byte[] bytes, float pixelsPerUnit, string name)
    {
        var bounds = SKBitmap.DecodeBounds(bytes);
        return Payload.FitsPicture(bounds.Width, bounds.Height) ? Picture.FromBytes(bytes, pixelsPerUnit, name) : null;
    }

    static Picture? ToTexturePvr(byte[] bytes, float pixelsPerUnit, string name)
    {
        try
        {
            return new PVRImage(bytes).LoadIntoTexture(pixelsPerUnit, name);
        }
        catch (Exception error) when (error is InvalidDataException or NotSupportedException)
        {
            Log.Here.Error(error, "[LiveOpsUtils] ToTexturePvr");
            return null;
        }
    }
}
