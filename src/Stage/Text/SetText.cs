using System.Numerics;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>One line of a caption: where it begins in the text, how many chars it has, its line break included, and its height.</summary>
public readonly record struct CaptionLine(int Start, int Length, float Height);

/// <summary>Letters of one colour; without one they have the caption's.</summary>
readonly record struct LetterPiece(SKTextBlob Letters, Color? Color, float? Alpha);

/// <summary>Text whose letters have their places; 0, 0 is its upper left corner and down is positive.</summary>
sealed record SetText(CaptionLine[] Lines, LetterPiece[] Pieces, Vector2 Size, bool TearsWords, SKPath? Outline) : IDisposable
{
    /// <summary>A box that was made as large as its text must hold it, whatever rounding did to the sum.</summary>
    public const float Slack = 0.05f;

    public static SetText Empty { get; } = new([], [], Vector2.Zero, false, null);

    public bool FitsInto(Vector2 box) => !TearsWords && Size.X <= box.X + Slack && Size.Y <= box.Y + Slack;

    public void Dispose()
    {
        foreach (var piece in Pieces) piece.Letters.Dispose();
        Outline?.Dispose();
    }
}
