using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>Decodes the pictures of awards.</summary>
public static class SpriteExtensions
{
    const float AwardPixelsPerUnit = 300;

    /// <summary>Decodes a PVR texture, or else a PNG or JPEG; null if the bytes are none. A worker thread passes the stage's log.</summary>
    public static Picture? ToSprite(this byte[] bytes, bool isPvr, float pixelsPerUnit, Log? log = null)
    {
        if (!isPvr) return Picture.FromBytes(bytes, pixelsPerUnit);
        try
        {
            return new PVRImage(bytes).LoadIntoTexture(pixelsPerUnit);
        }
        catch (Exception error)
        {
            (log ?? Log.Here).Error(error, "[Awards] ToTexturePvr");
            return null;
        }
    }

    /// <summary>Reads and decodes one entry of a container on a worker thread; null if it is missing or damaged.</summary>
    internal static Task<Picture?> ReadSpriteAsync(string file, uint entry, Log log) => Task.Run(() =>
    {
        try
        {
            using var container = new QZRPackageParser();
            return container.Initialize(File.ReadAllBytes(file)) ? container.ResourceBytes(entry)?.ToSprite(isPvr: true, AwardPixelsPerUnit, log) : null;
        }
        catch (Exception error) when (error is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            log.Error(error, file);
            return null;
        }
    });
}
