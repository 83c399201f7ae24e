using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using System.Text;
using HarfBuzzSharp;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>The typefaces that all stages share: Inter, which ships with the program, and the system's for every other script.</summary>
static class Typefaces
{
    static readonly Lazy<Dictionary<string, SKData>> files = new(FindFiles);
    static readonly ConcurrentDictionary<(string Weight, bool Tabular), SKTypeface> shipped = [];
    static readonly ConcurrentDictionary<(Script Script, bool Bold), SKTypeface?> scripts = [];
    static readonly ConcurrentDictionary<(int Character, bool Bold, string Language), SKTypeface?> others = [];

    /// <summary>Inter in the nearest weight that there is; with tabular figures all digits are equally wide.</summary>
    public static SKTypeface Inter(int weight, bool withTabularFigures)
    {
        var name = weight switch { < 275 => "Thin", < 350 => "Light", < 450 => "Regular", < 550 => "Medium", < 650 => "SemiBold", _ => "Bold" };
        return shipped.GetOrAdd((name, withTabularFigures), static key =>
            key.Tabular ? MakeTabular(Inter(key.Weight)) : Inter(key.Weight));
    }

    /// <summary>A typeface of the system that has a character which Inter lacks, as readers of a language expect it; null when there is none.</summary>
    public static SKTypeface? Other(int character, bool bold, string language) =>
        others.GetOrAdd((character, bold, language), static key =>
        {
            // All of a script comes from one typeface: asked for each character alone, the system mixes them.
            var script = ScriptOf(key.Character, key.Language);
            var main = scripts.GetOrAdd((script, key.Bold), static key => Match(key.Script.Sample, key.Bold, key.Script));
            return main != null && Has(main, key.Character) ? main : Match(key.Character, key.Bold, script);
        });

    /// <summary>Whether Inter or a typeface of the system has a character.</summary>
    public static bool AnyHas(int character, string language) => Has(Inter(500, true), character) || Other(character, false, language) != null;

    /// <summary>Returns a character's script. Han characters and their punctuation have different forms in each language that uses them.</summary>
    static Script ScriptOf(int character, string language) => character switch
    {
        >= 0x0590 and < 0x0600 => new("he", 'א', "Noto Sans Hebrew"),
        >= 0x0600 and < 0x0780 or >= 0xFB50 and < 0xFE00 or >= 0xFE70 and < 0xFF00 => new("ar", 'ع', "Noto Sans Arabic"),
        >= 0x0900 and < 0x0980 => new("hi", 'क', "Noto Sans Devanagari"),
        >= 0x0E00 and < 0x0E80 => new("th", 'ก', "Noto Sans Thai"),
        >= 0x1100 and < 0x1200 or >= 0x3130 and < 0x3190 or >= 0xAC00 and < 0xD7B0 => new("ko", '가'),
        >= 0x3040 and < 0x3100 => new("ja", 'あ'),
        >= 0x2E80 and < 0xA000 or >= 0xF900 and < 0xFB00 or >= 0xFF00 and < 0xFFF0 or >= 0x20000 and < 0x33480 => language switch
        {
            "ko" => new("ko", '가'),
            "ja" => new("ja", 'あ'),
            "zhhant" or "zh-Hant" or "zh-TW" or "zh-HK" => new("zh-TW", '們'),
            _ => new("zh-CN", '们'),
        },
        _ => new("en", '→'),
    };

    static SKTypeface? Match(int character, bool bold, Script script)
    {
        var style = bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        var match = SKFontManager.Default.MatchCharacter(script.Family, style, [script.Language], character);
        return match != null && Has(match, character) ? match : null;
    }

    static bool Has(SKTypeface face, int character)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(character);
    }

    /// <summary>
    /// The language that stands for a script, and a letter that every typeface for it has. Some Linux systems
    /// return a low-quality typeface unless asked for a better one, which they may lack.
    /// </summary>
    readonly record struct Script(string Language, int Sample, string? Family = null);

    static SKTypeface Inter(string weight) =>
        (files.Value.TryGetValue($"/Assets/Inter-{weight}.ttf", out var file) ? SKTypeface.FromData(file) : null) ?? SKTypeface.Default;

    /// <summary>The font files lie in the one resource of a DLL: an index of paths, offsets and sizes, then the data.</summary>
    static unsafe Dictionary<string, SKData> FindFiles()
    {
        // The resource stays mapped for as long as the program runs, so Skia reads the fonts where they lie.
        var dll = (UnmanagedMemoryStream)typeof(Typefaces).Assembly.GetManifestResourceStream("Inter")!;
        using var library = new PEReader(dll.PositionPointer, (int)dll.Length);
        var metadata = library.GetMetadataReader();
        var resource = metadata.GetManifestResource(metadata.ManifestResources.First());
        var section = library.GetSectionData(library.PEHeaders.CorHeader!.ResourcesDirectory.RelativeVirtualAddress);
        var start = section.Pointer + resource.Offset + sizeof(int);
        using var index = new BinaryReader(new UnmanagedMemoryStream(start, section.Length - resource.Offset - sizeof(int)));
        var data = start + sizeof(int) + index.ReadInt32();
        _ = index.ReadInt32();
        var found = new Dictionary<string, SKData>();
        for (var left = index.ReadInt32(); left > 0; left--)
            found[index.ReadString()] = SKData.Create((IntPtr)(data + index.ReadInt32()), index.ReadInt32());
        return found;
    }

    /// <summary>
    /// The same typeface with the tabular digits in place of the plain ones. Text layout can't ask for them,
    /// so a copy of the font file gets a modified character map.
    /// </summary>
    static SKTypeface MakeTabular(SKTypeface face)
    {
        using var stream = face.OpenStream(out _);
        var file = new byte[stream.Length];
        stream.Read(file, file.Length);
        if (FindTable(file, "cmap") is not { } entry) return face;
        var map = TabularMap(file.AsSpan(Read(file, entry + 8), Read(file, entry + 12)), TabularDigits(file));
        if (map == null) return face;
        byte[] patched = [.. file, .. new byte[-file.Length & 3], .. map];
        BinaryPrimitives.WriteInt32BigEndian(patched.AsSpan(entry + 8), patched.Length - map.Length);
        BinaryPrimitives.WriteInt32BigEndian(patched.AsSpan(entry + 12), map.Length);
        return SKTypeface.FromData(SKData.CreateCopy(patched)) ?? face;
    }

    /// <summary>The glyphs that the font's own "tnum" feature puts in place of 0 to 9.</summary>
    static unsafe int[] TabularDigits(byte[] file)
    {
        fixed (byte* start = file)
        {
            using var blob = new HarfBuzzSharp.Blob((IntPtr)start, file.Length, MemoryMode.ReadOnly);
            using var face = new Face(blob, 0);
            using var font = new Font(face);
            using var buffer = new HarfBuzzSharp.Buffer();
            buffer.AddUtf16("0123456789");
            buffer.GuessSegmentProperties();
            font.Shape(buffer, new Feature(Tag.Parse("tnum"), 1));
            return [.. buffer.GlyphInfos.Select(g => (int)g.Codepoint)];
        }
    }

    /// <summary>A table of characters with one list of ranges (first character, last character, first glyph), digits exchanged.</summary>
    static byte[]? TabularMap(ReadOnlySpan<byte> old, int[] digits)
    {
        const int format = 12;
        var (list, next) = (-1, 0);
        for (var i = 0; i < BinaryPrimitives.ReadUInt16BigEndian(old[2..]); i++)
        {
            var at = Read(old, 4 + i * 8 + 4);
            if (BinaryPrimitives.ReadUInt16BigEndian(old[at..]) == format) list = at;
        }
        if (list < 0 || digits.Length != 10) return null;
        var ranges = new List<int>();
        for (var i = 0; i < Read(old, list + 12); i++)
        {
            var at = list + 16 + i * 12;
            var (first, last, glyph) = (Read(old, at), Read(old, at + 4), Read(old, at + 8));
            if (first < '0') ranges.AddRange([first, Math.Min(last, '0' - 1), glyph]);
            if (last < '0') continue;
            for (; digits.Length > next; next++) ranges.AddRange(['0' + next, '0' + next, digits[next]]);
            if (last > '9') ranges.AddRange([Math.Max(first, '9' + 1), last, glyph + Math.Max(0, '9' + 1 - first)]);
        }
        int[] values = [1, (3 << 16) | 10, 12, format << 16, 16 + ranges.Count * 4, 0, ranges.Count / 3, .. ranges];
        var map = new byte[values.Length * 4];
        for (var i = 0; i < values.Length; i++) BinaryPrimitives.WriteInt32BigEndian(map.AsSpan(i * 4), values[i]);
        return map;
    }

    static int? FindTable(byte[] file, string name)
    {
        for (var at = 12; at < 12 + BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(4)) * 16; at += 16)
            if (Encoding.ASCII.GetString(file, at, 4) == name) return at;
        return null;
    }

    static int Read(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadInt32BigEndian(bytes[at..]);
}
