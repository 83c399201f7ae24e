using System.Text;

namespace Corvane.Core;

/// <summary>How large the bytes from a server may get, and how their text is read.</summary>
public static class Payload
{
    /// <summary>The limit for a response body, and for what gzip data, a container's entry or a picture unpacks to.</summary>
    public const int MaxBytes = 64 * 1024 * 1024;

    /// <summary>Decodes UTF-8; "" for no bytes.</summary>
    public static string Text(ReadOnlySpan<byte> utf8) => Encoding.UTF8.GetString(WithoutByteOrderMark(utf8));

    /// <summary>Skips the mark that some tools write before UTF-8, and that a JSON parser refuses.</summary>
    public static ReadOnlySpan<byte> WithoutByteOrderMark(ReadOnlySpan<byte> utf8) =>
        utf8.StartsWith(Encoding.UTF8.Preamble) ? utf8[Encoding.UTF8.Preamble.Length..] : utf8;

    /// <summary>Whether a picture stays within <see cref="MaxBytes"/> when it is decoded.</summary>
    internal static bool FitsPicture(int width, int height) => (long)width * height <= MaxBytes / 4;

    /// <exception cref="InvalidDataException">The size is above <see cref="MaxBytes"/>.</exception>
    internal static void CheckSize(long bytes)
    {
        if (bytes > MaxBytes) throw new InvalidDataException($"The data is larger than {MaxBytes >> 20} MB.");
    }
}
