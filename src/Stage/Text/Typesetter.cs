using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;
using Topten.RichTextKit;
using Topten.RichTextKit.Utils;

namespace Corvane.Stages;

/// <summary>Gives the letters of a stage's captions their typefaces and places.</summary>
public sealed class Typesetter
{
    // So far Inter reaches above and below the baseline, in parts of its size. Its capitals stand exactly in the middle.
    // Every text is measured by this, whatever its script, so that a word stands as high in a button as its translation.
    const float Ascent = 0.96875f, Descent = 0.2415f;

    readonly TextBlock block = new() { FontMapper = new Letters.Mapper(), Alignment = TextAlignment.Left };
    readonly SKTextBlobBuilder builder = new();
    readonly SKFont font = new() { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };
    readonly Marks marks = new();
    readonly List<LetterPiece> pieces = [];
    readonly HashSet<string> complaints = [];
    int[] characters = new int[64];
    int[] places = new int[64];
    string language = "en";
    (Color? Color, float? Alpha) pieceColor;

    public Typesetter() => FontFallback.CharacterMatcher = new Letters.Matcher();

    /// <summary>The language of the stage's texts, like "de" or "zh-Hans": Chinese and Japanese readers expect other forms of the same characters.</summary>
    public string Language
    {
        get => language;
        set
        {
            if (language == value) return;
            language = value;
            Version++;
            Stage.Current.Changes.Layout(null);
        }
    }

    /// <summary>Changes when all text must be set anew.</summary>
    internal int Version { get; private set; }

    /// <summary>Sets a caption's text in a size. Lines wrap at a width, or never; after so many lines the rest is cut off with an ellipsis.</summary>
    internal SetText Set(Caption caption, float size, float? width = null, int? mostLines = null)
    {
        block.Clear();
        var rightToLeft = Read(caption, size);
        if (block.Length == 0) return SetText.Empty;
        block.MaxWidth = width + SetText.Slack;
        block.MaxLines = mostLines;
        block.BaseDirection = rightToLeft ? TextDirection.RTL : TextDirection.Auto;
        return Place(caption);
    }

    /// <summary>Hands the text to the layout in runs of one lettering and typeface; answers whether it reads from right to left.</summary>
    bool Read(Caption caption, float size)
    {
        var text = caption.Text;
        if (characters.Length <= text.Length) (characters, places) = (new int[text.Length * 2], new int[text.Length * 2]);
        var spoken = caption.Language ?? language;
        marks.Start(new(size, caption.Weight, caption.Italic, caption.LetterSpacing), size / caption.Size);
        var inter = Typefaces.Inter(caption.Weight, caption.TabularFigures);
        var run = new Letters(marks.Lettering, inter);
        var (count, start, mirrored) = (0, 0, false);
        for (var at = 0; at < text.Length;)
        {
            if (text[at] == '<' && caption.HasMarks)
            {
                var length = marks.Read(text.AsSpan(at));
                at += length;
                if (length > 0)
                {
                    inter = Typefaces.Inter(marks.Lettering.Weight, caption.TabularFigures);
                    continue;
                }
                if (at + 1 < text.Length && (char.IsAsciiLetter(text[at + 1]) || text[at + 1] == '/'))
                    Complain($"A mark makes no sense in \"{text}\"", caption);
            }
            Rune.DecodeFromUtf16(text.AsSpan(at), out var rune, out var chars);
            if (caption.UpperCase) rune = Rune.ToUpperInvariant(rune);
            var face = rune.Value < 0x250 && run.Typeface == inter ? inter : Choose(rune, inter, run, spoken, caption);
            if (run.Typeface != face || run.Lettering != marks.Lettering)
            {
                block.AddText(new Slice<int>(characters, start, count - start), run);
                (run, start) = (new(marks.Lettering, face), count);
            }
            mirrored |= rune.Value is >= 0x590 and < 0x900 or >= 0xFB1D and < 0xFEFD;
            (characters[count], places[count++]) = (rune.Value == '\t' ? ' ' : rune.Value, at);
            at += chars;
        }
        places[count] = text.Length;
        block.AddText(new Slice<int>(characters, start, count - start), run);
        return mirrored && spoken.StartsWith("ar");
    }

    /// <summary>The typeface of a character: Inter, or another one when Inter lacks it.</summary>
    SKTypeface Choose(Rune character, SKTypeface inter, Letters before, string spoken, Caption caption)
    {
        // Blanks, accents and joiners stay with the letters before them: only so are these joined and combined.
        var follows = Rune.IsWhiteSpace(character) || Rune.GetUnicodeCategory(character) is
            UnicodeCategory.NonSpacingMark or
            UnicodeCategory.SpacingCombiningMark or
            UnicodeCategory.Format;
        if (follows && before.Lettering == marks.Lettering && Has(before.Typeface, character)) return before.Typeface;
        if (Rune.IsControl(character) || Has(inter, character)) return inter;
        if (Typefaces.Other(character.Value, marks.Lettering.Weight >= 600, spoken) is { } other) return other;
        if (!follows) Complain($"No typeface on this machine has all letters of \"{spoken}\"", caption);
        return inter;
    }

    bool Has(SKTypeface face, Rune character)
    {
        font.Typeface = face;
        return font.ContainsGlyph(character.Value);
    }

    /// <summary>Takes the letters from the layout, line by line.</summary>
    SetText Place(Caption caption)
    {
        var lines = new CaptionLine[block.Lines.Count];
        var widest = 0f;
        foreach (var line in block.Lines) widest = Math.Max(widest, WidthOf(line));
        using var outline = caption.HasShadow ? new SKPathBuilder() : null;
        var (start, baseline, bottom, below, tears) = (0, 0f, 0f, 0f, false);
        for (var i = 0; i < lines.Length; i++)
        {
            var line = block.Lines[i];
            var (size, above, under) = Measure(line);
            // Only between lines do the tall letters of some scripts get more room.
            var step = i == 0 ? size * Ascent : (below + above) * caption.LineSpacing;
            if (i > 0) lines[i - 1] = lines[i - 1] with { Height = step };
            baseline += step;
            below = under;
            bottom = baseline + size * Descent;
            var end = line.End;
            lines[i] = new(places[start], places[end] - places[start], 0);
            tears |= i > 0 && IsInsideWord(start);
            start = end;
            Place(line, (widest - WidthOf(line)) * caption.Align.X, baseline - line.YCoord - line.BaseLine, outline);
        }
        lines[^1] = lines[^1] with { Height = bottom - lines.Sum(l => l.Height) };
        FinishPiece();
        LetterPiece[] all = [.. pieces];
        pieces.Clear();
        return new(lines, all, new(widest, bottom), tears, outline?.Detach());
    }

    /// <summary>The largest size in a line, and how far its letters may reach above and below the baseline.</summary>
    static (float Size, float Above, float Below) Measure(TextLine line)
    {
        var (size, above, below) = (0f, 0f, 0f);
        foreach (var run in line.Runs)
        {
            var own = run.Style.FontSize;
            size = Math.Max(size, own);
            // What typefaces say about themselves ranges from tight to absurd.
            above = Math.Max(above, Math.Clamp(-run.Ascent, own * Ascent, own * 1.1f));
            below = Math.Max(below, Math.Clamp(run.Descent, own * Descent, own * 0.4f));
        }
        return (size, above, below);
    }

    void Place(TextLine line, float right, float down, SKPathBuilder? outline)
    {
        foreach (var run in line.Runs)
        {
            if (run.RunKind == FontRunKind.TrailingWhitespace || run.Glyphs.Length == 0) continue;
            var lettering = ((Letters)run.Style).Lettering;
            if ((lettering.Color, lettering.Alpha) != pieceColor) FinishPiece();
            pieceColor = (lettering.Color, lettering.Alpha);
            font.Typeface = run.Typeface;
            font.Size = lettering.Size;
            font.SkewX = lettering.Italic ? -0.2f : 0;
            font.Embolden = lettering.Weight >= 600 && run.Typeface.FontWeight < 600;
            var letters = builder.AllocatePositionedRun(font, run.Glyphs.Length);
            run.Glyphs.AsSpan().CopyTo(letters.Glyphs);
            var positions = letters.Positions;
            for (var i = 0; i < positions.Length; i++)
                positions[i] = run.GlyphPositions[i] + new SKPoint(right, down - lettering.Raised);
            if (outline == null) continue;
            using var path = font.GetTextPath(MemoryMarshal.AsBytes(run.Glyphs.AsSpan()), SKTextEncoding.GlyphId, positions);
            outline.AddPath(path);
        }
    }

    void FinishPiece()
    {
        if (builder.Build() is { } letters) pieces.Add(new(letters, pieceColor.Color, pieceColor.Alpha));
    }

    /// <summary>The width without the blanks at the end, and without the space that the last letter keeps from a next one.</summary>
    static float WidthOf(TextLine line) => line.Width - (line.Runs.Count > 0 ? ((Letters)line.Runs[^1].Style).LetterSpacing : 0);

    /// <summary>Whether a line that begins here tore a word apart. Scripts without blanks may break nearly anywhere.</summary>
    bool IsInsideWord(int at) =>
        characters[at] < 0xE00 && characters[at - 1] < 0xE00 &&
        Rune.IsLetterOrDigit(new(characters[at])) && Rune.IsLetterOrDigit(new(characters[at - 1]));

    void Complain(string about, Caption caption)
    {
        if (complaints.Add(about)) caption.Stage.Log.Warning($"{about} ({caption})");
    }
}
