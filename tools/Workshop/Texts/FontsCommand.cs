using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;
using Corvane.Ui;
using HarfBuzzSharp;

namespace Corvane.Workshop.Texts;

/// <summary>Cuts Noto Sans to what the texts need, for each language that Inter lacks.</summary>
public static partial class FontsCommand
{
    const string Target = "assets/fonts";

    /// <summary>Where Debian's packages fonts-noto-core, -extra, -cjk and -cjk-extra put their files.</summary>
    const string Source = "/usr/share/fonts";

    /// <summary>
    /// The file for each language, with the typeface's number in it, and the alphabets that are kept whole:
    /// their letters combine, and some combinations are drawn with a character that is in no text.
    /// </summary>
    static readonly (string Language, string File, int Number, Range Alphabet)[] Typefaces =
    [
        ("ar", "truetype/noto/NotoSansArabic-{0}.ttf", 0, 0x600..0x700),
        ("hi", "truetype/noto/NotoSansDevanagari-{0}.ttf", 0, 0x900..0x980),
        ("th", "truetype/noto/NotoSansThai-{0}.ttf", 0, 0xE00..0xE80),
        ("ja", "opentype/noto/NotoSansCJK-{0}.ttc", 0, default),
        ("ko", "opentype/noto/NotoSansCJK-{0}.ttc", 1, default),
        ("zhhans", "opentype/noto/NotoSansCJK-{0}.ttc", 2, default),
        ("zhhant", "opentype/noto/NotoSansCJK-{0}.ttc", 3, default),
    ];

    public static int Run()
    {
        Directory.CreateDirectory(Target);
        foreach (var (language, file, number, alphabet) in Typefaces)
        {
            var characters = ReadCharacters("assets", language);
            for (var letter = alphabet.Start.Value; letter < alphabet.End.Value; letter++) characters.Add(new(letter));
            foreach (var weight in (string[])["Medium", "Bold"])
            {
                var cut = Cut(Path.Combine(Source, string.Format(file, weight)), number, characters);
                var target = $"{Target}/{language}-{weight}.otf";
                File.WriteAllBytes(target, cut);
                Console.WriteLine($"{target}: {cut.Length:N0} bytes");
            }
        }
        return 0;
    }

    /// <summary>Returns the characters of a language's texts, those of the events included.</summary>
    public static HashSet<Rune> ReadCharacters(string assets, string language)
    {
        var texts = Read<LocalizationData>(Path.Combine(assets, "texts", language + ".json")).LocalizationList.Select(text => text.Value);
        var events = Directory.GetFiles(Path.Combine(assets, "events"), "texts.json", SearchOption.AllDirectories)
            .SelectMany(file => Read<Dictionary<string, Dictionary<string, string>>>(file).Values, (_, text) => text[language]);
        return [.. texts.Concat(events).SelectMany(text => text.EnumerateRunes())];

        static T Read<T>(string file) => JsonSerializer.Deserialize<T>(File.ReadAllText(file))!;
    }

    static unsafe byte[] Cut(string file, int number, IEnumerable<Rune> characters)
    {
        using var source = HarfBuzzSharp.Blob.FromFile(file);
        using var typeface = new Face(source, number);
        var wanted = hb_subset_input_create_or_fail();
        hb_subset_input_set_flags(wanted, WithoutHints);
        foreach (var character in characters) hb_set_add(hb_subset_input_unicode_set(wanted), character.Value);
        var cut = hb_subset_or_fail(typeface.Handle, wanted);
        hb_subset_input_destroy(wanted);
        if (cut == 0) throw new InvalidDataException($"{file} can't be cut.");
        var result = hb_face_reference_blob(cut);
        var bytes = new ReadOnlySpan<byte>(hb_blob_get_data(result, out var length), length).ToArray();
        hb_blob_destroy(result);
        hb_face_destroy(cut);
        return bytes;
    }

    // HarfBuzzSharp has no methods for these functions of its library.
    const string HarfBuzz = "libHarfBuzzSharp";

    /// <summary>The game draws letters without the hints for coarse screens.</summary>
    const int WithoutHints = 1;

    [LibraryImport(HarfBuzz)]
    private static partial nint hb_subset_input_create_or_fail();

    [LibraryImport(HarfBuzz)]
    private static partial void hb_subset_input_set_flags(nint input, int flags);

    [LibraryImport(HarfBuzz)]
    private static partial nint hb_subset_input_unicode_set(nint input);

    [LibraryImport(HarfBuzz)]
    private static partial void hb_set_add(nint set, int character);

    [LibraryImport(HarfBuzz)]
    private static partial nint hb_subset_or_fail(nint face, nint input);

    [LibraryImport(HarfBuzz)]
    private static partial void hb_subset_input_destroy(nint input);

    [LibraryImport(HarfBuzz)]
    private static partial nint hb_face_reference_blob(nint face);

    [LibraryImport(HarfBuzz)]
    private static unsafe partial byte* hb_blob_get_data(nint blob, out int length);

    [LibraryImport(HarfBuzz)]
    private static partial void hb_blob_destroy(nint blob);

    [LibraryImport(HarfBuzz)]
    private static partial void hb_face_destroy(nint face);
}
