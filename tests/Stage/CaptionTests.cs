/*
 * Checks how a Caption breaks, measures, shrinks and draws its text. Make builds a caption inside
 * an object of a given size, and the tests then read the layout back as Lines, ShownSize and the
 * preferred sizes, going through host.Do wherever they touch a caption. LinesOf joins the lines
 * with bars, so that expected breaks can be written into the test data itself. Where only the
 * drawn result counts, a Sheet takes the host's place and PixelsOf reduces its picture to a hash
 * that can be compared.
 */
using System.Numerics;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Tests;

public class CaptionTests
{
    /// <summary>
    /// Start and Length of a line index the text as it was set, marks included. The slices put
    /// together must give back the whole string, so line ends, tags and spaces at a break each
    /// belong to a line, and each 😀 counts as two chars.
    /// </summary>
    [Theory]
    [InlineData("Choose how many suits you want to play with")]
    [InlineData("Two emoji 😀😀 count as four chars, and wrap with the other words")]
    [InlineData("A new\nline, a <b>bold</b> word and a <color=#E9C46A>golden</color> one")]
    [InlineData("اختر عدد الأشكال التي تريد اللعب بها")]
    public void Lines_cover_the_text_in_chars(string text)
    {
        using var host = new HeadlessHost();
        var caption = Make(host, text, new(120, 20));
        host.Do(() =>
        {
            // A single line would cover the text trivially, so the width of 120 has to force a
            // break first.
            Assert.True(caption.Lines.Count > 1);
            Assert.Equal(text, string.Concat(caption.Lines.Select(l => text.Substring(l.Start, l.Length))));
            Assert.Equal(caption.PreferredHeight, caption.Lines.Sum(l => l.Height), 3);
        });
    }

    [Fact]
    public void A_rectangle_of_the_preferred_size_holds_the_text_as_it_is()
    {
        using var host = new HeadlessHost();
        foreach (var text in (string[])["Play", "1,234,567", "A rather long button", "Спросить ещё раз"])
        {
            // Spacing and margins must be part of the preferred size. LeastSize permits shrinking,
            // so a size that is too small by a trifle shows up as a second line or as smaller
            // letters.
            var caption = Make(host, text, new(500, 50), c => (c.LeastSize, c.LetterSpacing, c.Margins) = (5, 0.03f, Margins.All(7.3f)));
            host.Do(() =>
            {
                caption.Object.Size = new(caption.PreferredWidth, caption.PreferredHeight);
                // Make sets no Size, so 17 is the size that a caption starts with: nothing was
                // shrunk.
                Assert.Equal((1, 17), (caption.Lines.Count, caption.ShownSize));
            });
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Letters_shrink_until_the_text_fits_but_no_further_than_allowed(bool wraps)
    {
        using var host = new HeadlessHost();
        var caption = Make(host, "A sentence that is far too long for so little room", new(140, 44), c => (c.LeastSize, c.Wraps) = (4, wraps));
        host.Do(() =>
        {
            var fitting = caption.ShownSize;
            // Below 17 the letters have shrunk, and above 4 they have not just dropped to the
            // least size allowed.
            Assert.InRange(fitting, 4.5f, 16.5f);
            // The size found must itself count as fitting: when it is asked for outright, it is
            // shown unchanged.
            caption.Size = fitting;
            Assert.Equal(fitting, caption.ShownSize);
            caption.Size = fitting * 1.1f;
            Assert.True(caption.ShownSize < caption.Size);
            // Now the least size is too large for the text to fit, and it wins over fitting. Had
            // 10 been the fitting size, Size would be 11, LeastSize 10.5, and 10.5 would be shown.
            caption.LeastSize = fitting * 1.05f;
            Assert.Equal(caption.LeastSize, caption.ShownSize);
        });
    }

    [Fact]
    public void A_long_word_shrinks_rather_than_being_torn()
    {
        using var host = new HeadlessHost();
        var caption = Make(host, "Kartenspielregeln", new(100, 100), c => c.LeastSize = 4);
        host.Do(() =>
        {
            Assert.Single(caption.Lines);
            // Zero turns shrinking off instead of allowing it without limit, so the word is now
            // torn into two lines.
            caption.LeastSize = 0;
            Assert.Equal(2, caption.Lines.Count);
        });
    }

    /// <summary>
    /// What the marks come to is compared by width with a caption that takes its text literally. A
    /// closing tag whose opening tag made no sense is shown too, as in the first case.
    /// </summary>
    [Theory]
    [InlineData("<color=#XY>a</color> <b>b</b>", "<color=#XY>a</color> b")]
    [InlineData("<huge>a < b</b>", "<huge>a < b</b>")]
    [InlineData("<alpha=#80>a<size=200", "a<size=200")]
    public void Marks_that_make_no_sense_are_shown(string text, string shown)
    {
        using var host = new HeadlessHost();
        var warnings = 0;
        // The listener is there before the captions are made, so it hears of warnings from making,
        // laying out and measuring alike. One text gives one warning, even if several of its marks
        // make no sense.
        host.Stage.Log.Written += entry => warnings += entry.Level == LogLevel.Warning ? 1 : 0;
        // Both captions have the weight 700, so that a valid <b> does not make its letters wider
        // than those of the plain caption.
        var marked = Make(host, text, new(400, 50), c => c.Weight = 700);
        var plain = Make(host, shown, new(400, 50), c => (c.Weight, c.HasMarks) = (700, false));
        host.Do(() => Assert.Equal(plain.PreferredWidth, marked.PreferredWidth, 2));
        Assert.Equal(1, warnings);
    }

    [Fact]
    public void Measuring_for_another_width_leaves_what_is_shown_alone()
    {
        using var sheet = new Sheet();
        var caption = Make(sheet.Host, "A few words on several lines", new(60, 100), c => c.HasShadow = true);
        // Make leaves the object without a parent. It has to hang in the sheet to be in the
        // picture.
        sheet.Host.Do(() => caption.Object.SetParent(sheet.Root));
        var before = PixelsOf(sheet);
        // Both questions differ from the layout shown, which is 60 wide: one wraps at 90, the
        // other measures foreign text that is wider than the caption. If either left its result
        // behind, the second picture would differ.
        sheet.Host.Do(() => Assert.True(caption.HeightIn(90) < caption.PreferredHeight && caption.WidthOf("Other words") > 60));
        Assert.Equal(before, PixelsOf(sheet));
    }

    /// <summary>
    /// The mirrored window gets a caption with opposite values: X = -50 times the scale of -1 lands
    /// at 50, the left side appears on the right, and so does the left margin. Both pictures must
    /// then be equal to the pixel, shadow included, which flipped letters would prevent.
    /// </summary>
    [Fact]
    public void In_a_mirrored_parent_text_changes_sides_but_stays_readable()
    {
        var seen = new[] { false, true }.Select(mirrored =>
        {
            using var sheet = new Sheet(300, 100);
            sheet.Host.Do(() =>
            {
                sheet.Root.AddChild("Window", o => o.Scale = new(mirrored ? -1 : 1, 1)).Fill().AddChild("Caption", o =>
                {
                    (o.Size, o.X) = (new(150, 80), mirrored ? -50 : 50);
                    o.Add(new Caption
                    {
                        Text = "To the right,\nin two lines",
                        Align = new(mirrored ? 0 : 1, 0.5f),
                        Margins = mirrored ? new() { Left = 7 } : new() { Right = 7 },
                        HasShadow = true,
                    });
                });
            });
            return PixelsOf(sheet);
        });
        Assert.Single(seen.Distinct());
    }

    /// <summary>
    /// The bars mark the expected breaks, and a space at a break stays on the upper line. The first
    /// two cases hold the same 31 chars: centred they are split into 15 and 16, at side 0 into 24
    /// and 7.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 100, "Now finish the |last run to win.")]
    [InlineData(0, 100, "Now finish the last run |to win.")]
    [InlineData(0, 100, "A line that fills this |width now.")]
    [InlineData(1, 100, "A line that fills this |width now.")]
    [InlineData(0, 36, "Drag a card onto the |bigger one.")]
    public void Centred_lines_are_about_equally_long_and_others_fill_the_width_but_for_a_short_last_one(float side, float height, string lines)
    {
        using var host = new HeadlessHost();
        var caption = Make(host, lines.Replace("|", ""), new(200, height), c => (c.Align, c.LeastSize) = (new(side), 8));
        host.Do(() => Assert.Equal(lines, LinesOf(caption)));
    }

    /// <summary>
    /// Japanese has no spaces here, so the break has to be found between phrases. In Korean it
    /// comes at a space, and a Latin letter such as K stays with the syllables that follow it.
    /// </summary>
    [Theory]
    [InlineData("ja", "1枚の統計を|リセットしますか？")]
    [InlineData("ja", "スートはKから|Aまで並べましょう")]
    [InlineData("ko", "변경 사항은 다음 |게임부터입니다.")]
    [InlineData("ko", "같은 무늬로 |K부터 맞추세요")]
    public void Japanese_breaks_between_phrases_and_Korean_between_words(string language, string lines)
    {
        using var host = new HeadlessHost();
        var caption = Make(host, lines.Replace("|", ""), new(170, 60), c => (c.Language, c.Align) = (language, new(0.5f)));
        host.Do(() => Assert.Equal(lines, LinesOf(caption)));
    }

    [Theory]
    [InlineData("Exceptional: this")]
    [InlineData("Exceptional， this")]
    public void No_line_begins_with_a_mark_that_ends_a_word(string text)
    {
        using var host = new HeadlessHost();
        // Going through the widths one by one moves the break across the text, so that at some
        // width it would fall just before the mark.
        for (var width = 60; width < 150; width++)
        {
            var caption = Make(host, text, new(width, 100));
            host.Do(() => Assert.DoesNotMatch(@"\|[:，]", LinesOf(caption)));
        }
    }

    /// <summary>
    /// Equal widths reveal which typeface gave the letters. The comparison is exact on purpose: the
    /// same letters from the same typeface add up to the same number.
    /// </summary>
    [Theory]
    [InlineData("ja", false)]
    [InlineData("th", true)]
    public void A_typeface_of_a_caption_s_own_leaves_the_letters_that_it_lacks_to_the_usual_one(string file, bool lacksLatin)
    {
        using var host = new HeadlessHost();
        var usual = Make(host, "Play", new(100, 50));
        var own = Make(host, "Play", new(100, 50), c => c.Typeface = SKTypeface.FromFile(Path.Combine(host.AssetsFolder, "fonts", file + "-Medium.otf")));
        Assert.Equal(lacksLatin, host.Do(() => own.PreferredWidth == usual.PreferredWidth));
    }

    /// <summary>
    /// A clock keeps its width while it runs: "11:11" is as wide as "88:88", to two decimals.
    /// </summary>
    [Fact]
    public void Digits_are_equally_wide()
    {
        using var host = new HeadlessHost();
        var widths = Enumerable.Range(0, 10).Select(d => Make(host, $"{d}{d}:{d}{d}", new(100, 50)))
            .Select(c => host.Do(() => MathF.Round(c.PreferredWidth, 2)));
        Assert.Single(widths.Distinct());
    }

    [Fact]
    public void A_running_number_costs_little_memory()
    {
        using var host = new HeadlessHost();
        var caption = Make(host, "", new(100, 50));
        // The strings are made beforehand, so that their memory is not counted.
        string[] texts = [.. Enumerable.Range(0, 60).Select(i => $"12:{i:D2}")];
        var most = host.Do(() =>
        {
            // The first round pays for what is only needed once, such as compiling the methods.
            // Both readings have to stay within this one call, because the counter is that of the
            // current thread.
            Count();
            var before = GC.GetAllocatedBytesForCurrentThread();
            Count();
            return (GC.GetAllocatedBytesForCurrentThread() - before) / texts.Length;
        });
        Assert.InRange(most, 0, 4096);

        void Count()
        {
            foreach (var text in texts)
            {
                caption.Text = text;
                // Reading the lines makes sure that each text is laid out, not merely stored.
                _ = caption.Lines;
            }
        }
    }

    [Fact]
    public void No_text_breaks_the_layout()
    {
        // Includes halves of surrogate pairs, unfinished tags, joiners without neighbours and
        // marks that change the direction of writing.
        string[] parts =
        [
            "a", "Word ", "long-word", "\n", "\r\n", "\t", "  ", "<b>", "</b>", "<size=50%>", "<size=", "مرحبا", "(", "שלום", " 12:34 ", "हिन्दी", "्", "ไทย่",
            "日本語", "。", "\u200b", "\u200d", "😀", "👩‍👩‍👧", "\ud800", "\udc00", "\u0301", "\u2029", "\0", "\u202e", "\u202c", "\u2067", "\u2069", "\uFFFF",
        ];
        using var host = new HeadlessHost();
        var caption = Make(host, "", Vector2.Zero);
        // A fixed seed gives the same 3000 texts in each run, so a failure can be repeated. One
        // caption serves for them all, so what one text leaves behind meets the next.
        var chance = new Random(5);
        host.Do(() =>
        {
            for (var i = 0; i < 3000; i++)
            {
                // Next(12) gives 0 to 11 parts, so empty texts occur, as do widths and heights of
                // zero below.
                caption.Text = string.Concat(Enumerable.Range(0, chance.Next(12)).Select(_ => parts[chance.Next(parts.Length)]));
                caption.Overflow = (Overflow)chance.Next(3);
                caption.LeastSize = chance.Next(3) * 5;
                caption.Language = chance.Next(2) == 0 ? "ar" : null;
                caption.Object.Size = new(chance.Next(300), chance.Next(100));
                _ = caption.Lines;
                // This also catches NaN, which compares as smaller than 0.
                Assert.InRange(caption.PreferredHeight, 0, 10000);
            }
        });
    }

    static string LinesOf(Caption caption) => string.Join('|', caption.Lines.Select(line => caption.Text.Substring(line.Start, line.Length)));

    /// <summary>
    /// Equal hashes mean equal pixels, without any tolerance. The span points into the picture's
    /// memory, so it is hashed before the picture is disposed of.
    /// </summary>
    static string PixelsOf(Sheet sheet)
    {
        using var picture = sheet.Host.Picture();
        using var pixels = picture.PeekPixels();
        return Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(pixels.GetPixelSpan()));
    }

    /// <summary>
    /// The settings in more are applied before the caption joins its object, and may replace the
    /// text. The object has its size by then but no parent.
    /// </summary>
    static Caption Make(HeadlessHost host, string text, Vector2 size, Action<Caption>? more = null) => host.Do(() =>
    {
        var caption = new Caption { Text = text };
        more?.Invoke(caption);
        return new SceneObject("Caption") { Size = size }.Add(caption);
    });
}
