using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using System.Text;
using HarfBuzzSharp;
using SkiaSharp;

namespace Corvane.Stages;

/// <summary>
/// The typefaces that all stages share. Inter ships with the program, and so do two weights for each language that it lacks.
/// What neither has comes from the system.
/// </summary>
static class Typefaces
{
    static readonly Lazy<Dictionary<string, SKData>> files = new(FindFiles);
    static readonly ConcurrentDictionary<(string Weight, bool Tabular), SKTypeface> shipped = [];
    static readonly ConcurrentDictionary<(string Language, bool Bold), SKTypeface?> languages = [];
    static readonly ConcurrentDictionary<(int Character, bool Bold, string Language), SKTypeface?> others = [];

    /// <summary>Inter in the nearest weight that there is; with tabular figures all digits are equally wide.</summary>
    public static SKTypeface Inter(int weight, bool withTabularFigures)
    {
        var name = weight switch { < 275 => "Thin", < 350 => "Light", < 450 => "Regular", < 550 => "Medium", < 650 => "SemiBold", _ => "Bold" };
        return shipped.GetOrAdd((name, withTabularFigures), static key =>
            key.Tabular ? MakeTabular(Inter(key.Weight)) : Inter(key.Weight));
    }

    /// <summary>A typeface for a character that Inter lacks: the language's own, or else one of the system; null when neither has it.</summary>
    public static SKTypeface? Other(int character, bool bold, string language) =>
        others.GetOrAdd((character, bold, language), static key =>
            Own(key.Language, key.Bold) is { } own && Has(own, key.Character) ? own : Match(key.Character, key.Bold, key.Language));

    /// <summary>The typeface that ships for a language; null for those that Inter serves.</summary>
    static SKTypeface? Own(string language, bool bold) =>
        languages.GetOrAdd((language, bold), static key =>
            SKTypeface.FromFile(Path.Combine(Host.ShippedFolder, "fonts", $"{key.Language}-{(key.Bold ? "Bold" : "Medium")}.otf")));

    static SKTypeface? Match(int character, bool bold, string language)
    {
        var style = new SKFontStyle(bold ? SKFontStyleWeight.Bold : SKFontStyleWeight.Medium, SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        var reader = language switch { "zhhans" => "zh-CN", "zhhant" => "zh-TW", _ => language };
        var match = SKFontManager.Default.MatchCharacter(null, style, [reader], character);
        return match != null && Has(match, character) ? match : null;
    }

    static bool Has(SKTypeface face, int character)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(character);
    }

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
