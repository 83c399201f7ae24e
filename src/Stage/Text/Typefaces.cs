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
    static readonly Lazy<Dictionary<int, SKTypeface>> shipped = new(ReadShipped);
    static readonly ConcurrentDictionary<int, SKTypeface> tabular = [];
    static readonly ConcurrentDictionary<(Script Script, bool Bold), SKTypeface?> scripts = [];
    static readonly ConcurrentDictionary<(int Character, bool Bold, string Language), SKTypeface?> others = [];

    /// <summary>Inter in the nearest weight that there is; with tabular figures all digits are equally wide.</summary>
    public static SKTypeface Inter(int weight, bool withTabularFigures)
    {
        var faces = shipped.Value;
        if (faces.Count == 0) return SKTypeface.Default;
        var nearest = weight switch { < 275 => 250, < 350 => 300, < 450 => 400, < 550 => 500, < 650 => 600, _ => 700 };
        if (!faces.TryGetValue(nearest, out var face)) face = faces.Values.First();
        return withTabularFigures ? tabular.GetOrAdd(nearest, static (_, plain) => MakeTabular(plain), face) : face;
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

    /// <summary>Whose letters a character belongs to. The Chinese ones, and their punctuation, look different in each language that uses them.</summary>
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
    /// answer with a coarse typeface unless asked for a better one, which they may lack.
    /// </summary>
    readonly record struct Script(string Language, int Sample, string? Family = null);

    /// <summary>The font files lie in the one resource of a DLL: an index of paths, offsets and sizes, then the data.</summary>
    static unsafe Dictionary<int, SKTypeface> ReadShipped()
    {
        var faces = new Dictionary<int, SKTypeface>();
        // The resource stays mapped for as long as the program runs, so Skia reads the fonts where they lie.
        if (typeof(Typefaces).Assembly.GetManifestResourceStream("Inter") is not UnmanagedMemoryStream dll) return faces;
        using var file = new PEReader(dll.PositionPointer, (int)dll.Length);
        var metadata = file.GetMetadataReader();
        var section = file.GetSectionData(file.PEHeaders.CorHeader!.ResourcesDirectory.RelativeVirtualAddress);
        var resource = metadata.ManifestResources.Select(metadata.GetManifestResource)
            .First(r => metadata.GetString(r.Name) == "!AvaloniaResources");
        var start = section.Pointer + resource.Offset + sizeof(int);
        using var index = new BinaryReader(new UnmanagedMemoryStream(start, section.Length - resource.Offset));
        var data = start + sizeof(int) + index.ReadInt32();
        _ = index.ReadInt32();
        for (var left = index.ReadInt32(); left > 0; left--)
        {
            var path = index.ReadString();
            var (offset, size) = (index.ReadInt32(), index.ReadInt32());
            if (!path.EndsWith(".ttf")) continue;
            var face = SKTypeface.FromData(SKData.Create((IntPtr)(data + offset), size));
            if (face != null) faces[face.FontWeight] = face;
        }
        return faces;
    }

    /// <summary>
    /// The same typeface with the tabular digits in place of the plain ones. Text layout can't ask for them,
    /// so a copy of the font file gets another table of characters.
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
        var list = -1;
        for (var i = 0; i < BinaryPrimitives.ReadUInt16BigEndian(old[2..]); i++)
        {
            var at = Read(old, 4 + i * 8 + 4);
            if (BinaryPrimitives.ReadUInt16BigEndian(old[at..]) == format) list = at;
        }
        if (list < 0 || digits.Length != 10) return null;
        var ranges = new List<(int First, int Last, int Glyph)>();
        for (var i = 0; i < Read(old, list + 12); i++)
        {
            var at = list + 16 + i * 12;
            var (first, last, glyph) = (Read(old, at), Read(old, at + 4), Read(old, at + 8));
            if (first < '0') ranges.Add((first, Math.Min(last, '0' - 1), glyph));
            if (last > '9') ranges.Add((Math.Max(first, '9' + 1), last, glyph + Math.Max(0, '9' + 1 - first)));
        }
        for (var i = 0; i < 10; i++) ranges.Add(('0' + i, '0' + i, digits[i]));
        ranges.Sort();
        int[] header = [1, (3 << 16) | 10, 12, format << 16, 16 + ranges.Count * 12, 0, ranges.Count];
        var map = new byte[(header.Length + ranges.Count * 3) * 4];
        var next = 0;
        foreach (var value in header.Concat(ranges.SelectMany(r => new[] { r.First, r.Last, r.Glyph })))
            BinaryPrimitives.WriteInt32BigEndian(map.AsSpan(4 * next++), value);
        return map;
    }

    static int? FindTable(byte[] file, string name)
    {
        for (var at = 12; at < 12 + BinaryPrimitives.ReadUInt16BigEndian(file.AsSpan(4)) * 16; at += 16)
            if (Encoding.ASCII.GetString(file, at, 4) == name)
                return at;
        return null;
    }

    static int Read(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadInt32BigEndian(bytes[at..]);
}
