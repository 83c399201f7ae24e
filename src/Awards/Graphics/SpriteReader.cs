using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>Reads the pictures of awards out of their containers, on a worker thread.</summary>
static class SpriteReader
{
    const float PixelsPerUnit = 300;

    /// <summary>Pixels at which a picture is painted as it is decoded: about its width in a cell.</summary>
    const int FirstWidth = 128;

    /// <summary>Returns the PVR texture in one entry; null if it is missing or damaged.</summary>
    public static Task<Picture?> ReadAsync(string file, uint entry, Stage stage) => Task.Run(() =>
    {
        try
        {
            using var container = new QZRPackageParser();
            if (!container.Initialize(DataFolder.Read(file)) || container.ResourceBytes(entry) is not { } texture) return null;
            var picture = new PVRImage(texture).LoadIntoTexture(PixelsPerUnit);
            if (!stage.Host.PaintsFrames) return picture;
            picture?.PaintAhead(FirstWidth);
            picture?.Grey.PaintAhead(FirstWidth);
            return picture;
        }
        catch (Exception error)
        {
            // Whatever a download holds, its askers get an answer.
            stage.Log.Error(error, $"[Awards] ToTexturePvr {file}");
            return null;
        }
    });
}
