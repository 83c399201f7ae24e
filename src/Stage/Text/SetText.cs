using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>One line of a caption: where it begins in the text, how many chars it has, its line break included, and its height.</summary>
public readonly record struct CaptionLine(int Start, int Length, float Height);

/// <summary>Letters that are drawn at once, because they have one colour; without a colour they have the caption's.</summary>
struct LetterPiece
{
    public SKTextBlob Letters;
    public Color? Color;
    public float? Alpha;

    /// <summary>Where a single letter stands, when each has a gradient of its own.</summary>
    public SKRect Place;

    public Shading Shading;
}

/// <summary>
/// Text that has been laid out; 0, 0 is its upper left corner and down is positive. It records whether a line
/// was wrapped, and whether a word was too long for the width and had to be broken.
/// </summary>
sealed record SetText(CaptionLine[] Lines, LetterPiece[] Pieces, Vector2 Size, bool Wraps, bool TearsWords, LetterShadow? Shadow) : IDisposable
{
    public static SetText Empty { get; } = new([], [], Vector2.Zero, false, false, null);

    /// <summary>Whether the last line has less than a quarter of the longest one's letters.</summary>
    public bool EndsShort => Lines[^1].Length * 4 < Lines.Max(line => line.Length);

    public void Dispose()
    {
        foreach (var piece in Pieces) piece.Letters.Dispose();
        Shadow?.Dispose();
    }
}
