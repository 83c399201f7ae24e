using System.Buffers.Binary;
using SkiaSharp;

namespace Corvane.Core;

/// <summary>Reads font files that came from a server.</summary>
public static class DownloadedFont
{
    const int HeaderSize = 12;

    /// <summary>Returns the typeface of a TTF or OTF file in an entry of a container; null when there is none, or it is damaged.</summary>
    public static SKTypeface? Read(QZRPackageParser container, string name)
    {
        try
        {
            if (container.ResourceBytes(name) is not { Length: >= HeaderSize } bytes) return null;
            var typeface = SKTypeface.FromData(SKData.CreateCopy(bytes));
            // Half a file opens too, without the tables that it lacks, and its letters are empty.
            return typeface?.TableCount == BinaryPrimitives.ReadUInt16BigEndian(bytes.AsSpan(4)) ? typeface : null;
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }
}
