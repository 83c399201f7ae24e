/*
 * Holds the shipped texts to rules on completeness, placeholders, scripts, fonts and line breaks.
 * Load reads the languages once into the static Texts, whose keys also supply the cases of the
 * tests that run per language. English is the yardstick for keys and placeholders, and the C#
 * sources under src are searched for the keys that they name.
 */
using System.Text.RegularExpressions;
using Corvane.Core;
using Corvane.Ui;
using Corvane.Workshop.Texts;
using SkiaSharp;

namespace Corvane.Tests;

public partial class ShippedTextsTests
{
    static readonly Dictionary<string, LocalizationItem[]> Texts = Load();

    public static TheoryData<string> Languages => [.. Texts.Keys];

    [Fact]
    public void The_game_speaks_these_languages() =>
        Assert.Equal("en de es fr ptbr ptpt ru ar hi th vi ja ko zhhans zhhant", string.Join(' ', Texts.Keys));

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_language_has_every_text_with_no_places_that_English_lacks(string language)
    {
        var english = Texts["en"].ToDictionary(text => text.Key, text => text.Value);
        // A place counts with its format, so {0:N0} is a problem where English has {0}. A repeated
        // or a left-out place passes, since Except looks for foreign ones only.
        var problems = Texts[language]
            .Where(text => text.Value.Length == 0 || Places(text.Value).Except(Places(english.GetValueOrDefault(text.Key, ""))).Any())
            .Select(text => $"\"{text.Value}\" for {text.Key}");
        Assert.Empty(problems);
        // The English keys are sorted here but the other side is not, so each language's list must
        // itself be in ordinal key order.
        Assert.Equal(english.Keys.Order(StringComparer.Ordinal), Texts[language].Select(text => text.Key));

        static IEnumerable<string> Places(string text) => Place().Matches(text).Select(place => place.Value);
    }

    [Theory]
    [MemberData(nameof(Languages))]
    public void The_game_brings_the_letters_of_its_texts(string language)
    {
        var assets = Path.Combine(AppContext.BaseDirectory, "assets");
        var needed = FontsCommand.ReadCharacters(assets, language).Where(letter => !IsInInter(letter.Value)).ToList();
        foreach (var weight in (string[])["Medium", "Bold"])
        {
            var file = Path.Combine(assets, "fonts", $"{language}-{weight}.otf");
            // A font file that can't be loaded gives the empty typeface, which lacks the needed
            // letters and so lists them in the failure.
            using var font = new SKFont(SKTypeface.FromFile(file) ?? SKTypeface.Empty);
            Assert.Equal("", string.Concat(needed.Where(letter => !font.ContainsGlyph(letter.Value))));
        }

        // Latin, Greek and Cyrillic letters, and signs.
        static bool IsInInter(int character) => character is < 0x530 or >= 0x1E00 and < 0x2C00;
    }

    [Theory]
    [InlineData("ar", @"\p{IsArabic}")]
    [InlineData("hi", @"\p{IsDevanagari}")]
    [InlineData("th", @"\p{IsThai}")]
    [InlineData("ru", @"\p{IsCyrillic}")]
    [InlineData("ko", @"\p{IsHangulSyllables}")]
    public void No_letter_of_a_script_strays_into_another_language(string language, string letter) =>
        Assert.Empty(Texts.Where(other => other.Key != language).SelectMany(other => other.Value).Where(text => Regex.IsMatch(text.Value, letter)).ToList());

    /// <summary>
    /// An ordinary space before a dash or after a one-letter word lets the line break there; a
    /// no-break space doesn't match the pattern.
    /// </summary>
    [Fact]
    public void No_Russian_line_can_begin_with_a_dash_or_end_with_a_lone_letter() =>
        Assert.Empty(Texts["ru"].Where(text => Regex.IsMatch(text.Value, @" —|\b\p{IsCyrillic} ")).ToList());

    [Fact]
    public void Every_text_that_a_template_names_exists()
    {
        // Climbs from the output folder to the one that holds the solution; if there is none,
        // Parent ends as null and the loop throws.
        var top = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(top.FullName, "Corvane.slnx"))) top = top.Parent!;
        var named = Directory.EnumerateFiles(Path.Combine(top.FullName, "src"), "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => NamedKey().Matches(File.ReadAllText(file)).Select(key => key.Groups[1].Value));
        Assert.Empty(named.Except(Texts["en"].Select(text => text.Key)));
    }

    /// <summary>
    /// The keys keep the order of FilesList, which the test of the language list relies on. A
    /// repeated language code throws.
    /// </summary>
    static Dictionary<string, LocalizationItem[]> Load() =>
        ResourcesLoader.LoadAsset<LocalizationRichTextFiles>("Configs/LocalizationRichTextFiles")!.FilesList
            .ToDictionary(file => file.LanguageCode, file => file.ReadTexts()!.LocalizationList);

    [GeneratedRegex(@"\{\d+[^}]*\}")]
    private static partial Regex Place();

    /// <summary>A key as text where a caption or a window asks for its words.</summary>
    [GeneratedRegex("""\b(?:Says|GetValueByKey|Add(?:Text|Title|TitleBar|Note|Row|Switch|FilledButton|SoftButton|PlainButton)|(?:texts|ocalization[?]?)\.GetText)\("(\w{2,})["]""")]
    private static partial Regex NamedKey();
}
