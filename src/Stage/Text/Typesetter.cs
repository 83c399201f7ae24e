using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;
using Topten.RichTextKit;
using Topten.RichTextKit.Utils;

namespace Corvane.Stages;

/// <summary>Chooses the fonts for a stage's captions and lays out their text.</summary>
public sealed class Typesetter
{
    // Inter's ascent and descent, as fractions of its size. Its capitals are exactly centred between them.
    // Every text is measured by this, whatever its script, so that a word stands as high in a button as its translation.
    const float Ascent = 0.96875f, Descent = 0.2415f;

    /// <summary>A tolerance, as a fraction of the size, so that a rectangle sized to its text holds it despite rounding.</summary>
    internal const float Slack = 0.003f;

    const char LineEnd = '\u2028';

    /// <summary>Invisible; no line breaks before or after it.</summary>
    const char WordJoiner = '\u2060';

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

    /// <summary>The language of the stage's texts, like "de" or "zhhans": Chinese and Japanese readers expect other forms of the same characters.</summary>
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

    /// <summary>Changes when all text must be set again.</summary>
    internal int Version { get; private set; }

    /// <summary>Loads the typefaces and tables that the first caption needs; start-up calls it on a worker thread.</summary>
    internal static void Prepare()
    {
        foreach (var weight in (int[])[500, 600, 700]) Typefaces.Inter(weight, true);
        var block = new TextBlock { FontMapper = new Letters.Mapper() };
        block.AddText("A", new Letters(new(17, 500), Typefaces.Inter(500, true), true));
        block.Layout();
    }

    /// <summary>Sets a caption's text in a size. Lines wrap at a width, or never; after so many lines the rest is cut off with an ellipsis.</summary>
    internal SetText Set(Caption caption, float size, float? width = null, int? mostLines = null)
    {
        block.Clear();
        var rightToLeft = Read(caption, size);
        if (block.Length == 0) return SetText.Empty;
        // The layout counts the space after a line's last letter, which isn't seen.
        block.MaxWidth = width + SpacingIn(block.StyleRuns[0].Style) + size * Slack;
        block.MaxLines = mostLines;
        block.BaseDirection = rightToLeft ? TextDirection.RTL : TextDirection.Auto;
        // A word that just fits would leave the colon after it to the next line.
        if (width > size && block.Lines.Any(BeginsWithMark)) block.MaxWidth -= size;
        return Place(caption, size);
    }

    /// <summary>Hands the text to the layout in runs of one lettering and typeface; returns whether it reads from right to left.</summary>
    bool Read(Caption caption, float size)
    {
        var text = caption.Text;
        // Every character may get a joiner.
        if (characters.Length <= 2 * text.Length) (characters, places) = (new int[text.Length * 4], new int[text.Length * 4]);
        var spoken = caption.Language ?? language;
        marks.Start(new(size, caption.Weight, caption.Italic, caption.LetterSpacing), size / caption.Size);
        var inter = Typefaces.Inter(caption.Weight, caption.TabularFigures);
        var run = new Letters(marks.Lettering, inter, true);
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
            var place = at;
            at += chars;
            if (Shown(rune) is not { } shown) continue;
            rune = caption.UpperCase ? Rune.ToUpperInvariant(shown) : shown;
            if (count > 0 && caption.Wraps && StayTogether(characters[count - 1], rune.Value, spoken)) (characters[count], places[count++]) = (WordJoiner, place);
            var face = rune.Value < 0x250 && run.Typeface == inter && caption.Typeface == null ? inter : Choose(rune, inter, run, spoken, caption);
            if (run.Typeface != face || run.Lettering != marks.Lettering)
            {
                block.AddText(new Slice<int>(characters, start, count - start), run);
                run = new(marks.Lettering, face, face == inter);
                start = count;
            }
            mirrored |= rune.Value is >= 0x590 and < 0x900 or >= 0xFB1D and < 0xFEFD;
            characters[count] = rune.Value;
            places[count++] = place;
        }
        places[0] = 0;
        places[count] = text.Length;
        block.AddText(new Slice<int>(characters, start, count - start), run);
        return mirrored && spoken == "ar";
    }

    /// <summary>
    /// Whether two characters belong to one Korean word or one Japanese phrase, which the layout would break anywhere.
    /// Both may begin with Latin letters or digits. A phrase ends with its hiragana, unless that is a polite prefix of the next one.
    /// </summary>
    static bool StayTogether(int before, int after, string spoken)
    {
        if (IsHangul(after)) return IsHangul(before) || IsLatinOrDigit(before);
        if (spoken != "ja" || !IsJapanese(after) || !IsJapanese(before) && !IsLatinOrDigit(before)) return false;
        return IsHiragana(after) || !IsHiragana(before) || before is 'お' or 'ご';

        static bool IsLatinOrDigit(int character) => character < 0x80 && char.IsAsciiLetterOrDigit((char)character);
        static bool IsHangul(int character) => character is >= 0xAC00 and < 0xD7B0;
        static bool IsHiragana(int character) => character is >= 0x3041 and < 0x30A0;
        static bool IsJapanese(int character) => character is >= 0x3041 and < 0x3100 or >= 0x4E00 and < 0xA000 or >= '0' and <= '9';
    }

    /// <summary>What is shown for a character; null when that is nothing.</summary>
    static Rune? Shown(Rune character) => character.Value switch
    {
        '\t' => new(' '),
        // To the layout a new paragraph would be a new reading direction, so there are only new lines.
        '\n' or '\u2029' => new(LineEnd),
        _ => Rune.IsControl(character) ? null : character,
    };

    /// <summary>The typeface of a character: the caption's own, Inter, or another one when both lack it.</summary>
    SKTypeface Choose(Rune character, SKTypeface inter, Letters before, string spoken, Caption caption)
    {
        // Blanks, accents and joiners stay with the letters before them: only so are these joined and combined.
        var follows = Rune.IsWhiteSpace(character) || Rune.GetUnicodeCategory(character) is
            UnicodeCategory.NonSpacingMark or
            UnicodeCategory.SpacingCombiningMark or
            UnicodeCategory.Format;
        if (follows && before.Lettering == marks.Lettering && Has(before.Typeface, character)) return before.Typeface;
        if (caption.Typeface is { } own && Has(own, character)) return own;
        if (character.Value == LineEnd || Has(inter, character)) return inter;
        if (Typefaces.Other(character.Value, marks.Lettering.Weight >= 600, spoken) is { } other) return other;
        if (!follows) Complain($"No typeface on this machine has all letters of \"{spoken}\"", caption);
        return inter;
    }

    bool Has(SKTypeface face, Rune character)
    {
        font.Typeface = face;
        return font.ContainsGlyph(character.Value);
    }

    /// <summary>Whether a colon, comma or full stop was torn off the line before.</summary>
    bool BeginsWithMark(TextLine line) => line.Start > 0 && characters[line.Start - 1] != LineEnd
        && characters[line.Start] is ':' or ',' or '.' or '：' or '，' or '、' or '．' or '。';

    /// <summary>Takes the letters from the layout, line by line.</summary>
    SetText Place(Caption caption, float size)
    {
        var lines = new CaptionLine[block.Lines.Count];
        var widest = 0f;
        for (var i = 0; i < lines.Length; i++) widest = Math.Max(widest, WidthOf(block.Lines[i]));
        using var outline = caption.HasShadow ? new SKPathBuilder() : null;
        var singly = caption.Gradient is { PerLetter: true };
        var (start, top, baseline, bottom, below, wraps, tears) = (0, 0f, 0f, 0f, 0f, false, false);
        for (var i = 0; i < lines.Length; i++)
        {
            var line = block.Lines[i];
            var (largest, above, under) = Measure(line);
            var step = largest * Ascent;
            if (i == 0)
            {
                top = step;
            }
            else
            {
                // Only between lines do the tall letters of some scripts get more room.
                var needed = (below + above) * Math.Min(1, caption.LineSpacing);
                step = Math.Max(needed, (bottom - baseline + step) * caption.LineSpacing);
                lines[i - 1] = lines[i - 1] with { Height = step };
            }
            baseline += step;
            below = under;
            bottom = baseline + largest * Descent;
            var end = line.End;
            lines[i] = new(places[start], places[end] - places[start], top + bottom - baseline);
            wraps |= i > 0 && characters[start - 1] != LineEnd;
            tears |= i > 0 && IsInsideWord(start);
            start = end;
            Place(line, (widest - WidthOf(line)) * caption.Side, baseline - line.YCoord - line.BaseLine, outline, singly);
        }
        FinishPiece();
        LetterPiece[] all = [.. pieces];
        pieces.Clear();
        return new(lines, all, new(widest, bottom), wraps, tears, outline == null ? null : new(outline.Detach(), size));
    }

    /// <summary>The largest size in a line, and how far its letters may reach above and below the baseline.</summary>
    static (float Size, float Above, float Below) Measure(TextLine line)
    {
        var (size, above, below) = (0f, 0f, 0f);
        for (var i = 0; i < line.Runs.Count; i++)
        {
            var run = line.Runs[i];
            var own = run.Style.FontSize;
            size = Math.Max(size, own);
            // The metrics that fonts report vary widely, so they are clamped.
            above = Math.Max(above, Math.Clamp(-run.Ascent, own * Ascent, own * 1.1f));
            below = Math.Max(below, Math.Clamp(run.Descent, own * Descent, own * 0.4f));
        }
        return (size, above, below);
    }

    void Place(TextLine line, float right, float down, SKPathBuilder? outline, bool singly)
    {
        for (var at = 0; at < line.Runs.Count; at++)
        {
            var run = line.Runs[at];
            if (run.RunKind == FontRunKind.TrailingWhitespace || run.Glyphs.Length == 0) continue;
            var lettering = ((Letters)run.Style).Lettering;
            if ((lettering.Color, lettering.Alpha) != pieceColor) FinishPiece();
            pieceColor = (lettering.Color, lettering.Alpha);
            font.Typeface = run.Typeface;
            font.Size = lettering.Size;
            font.SkewX = lettering.Italic ? -0.2f : 0;
            font.Embolden = lettering.Weight >= 600 && run.Typeface.FontWeight < 600;
            run.MoveGlyphs(right, down - lettering.Raised);
            var glyphs = run.Glyphs.AsSpan();
            var positions = run.GlyphPositions.AsSpan();
            if (singly)
            {
                for (var i = 0; i < glyphs.Length; i++) PlaceAlone(glyphs.Slice(i, 1), positions.Slice(i, 1));
            }
            else
            {
                builder.AddPositionedRun(glyphs, font, positions);
            }
            if (outline == null) continue;
            using var path = font.GetTextPath(MemoryMarshal.AsBytes(glyphs), SKTextEncoding.GlyphId, positions);
            outline.AddPath(path);
        }
    }

    void PlaceAlone(ReadOnlySpan<ushort> glyph, ReadOnlySpan<SKPoint> position)
    {
        font.MeasureText(glyph, out var place);
        place.Offset(position[0]);
        builder.AddPositionedRun(glyph, font, position);
        FinishPiece(place);
    }

    void FinishPiece(SKRect place = default)
    {
        if (builder.Build() is { } letters)
            pieces.Add(new() { Letters = letters, Color = pieceColor.Color, Alpha = pieceColor.Alpha, Place = place });
    }

    /// <summary>The width without the blanks at the end, and without the space that the last letter keeps from a next one.</summary>
    static float WidthOf(TextLine line) => line.Width - (line.Runs.Count > 0 ? SpacingIn(line.Runs[^1].Style) : 0);

    static float SpacingIn(IStyle letters) => ((Letters)letters).LetterSpacing;

    /// <summary>Whether a line that begins here tore a word apart. Scripts without blanks may break nearly anywhere.</summary>
    bool IsInsideWord(int at)
    {
        if (characters[at] == WordJoiner || characters[at - 1] == WordJoiner) return true;
        return IsOfWord(characters[at]) && IsOfWord(characters[at - 1]);

        static bool IsOfWord(int character) => character < 0xE00 && Rune.IsLetterOrDigit(new(character));
    }

    void Complain(string about, Caption caption)
    {
        if (complaints.Add(about)) caption.Stage.Log.Warning($"{about} ({caption})");
    }
}
