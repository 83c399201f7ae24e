/*
 * Checks how a language is chosen and what then follows it: texts, number formats, mirrored
 * objects, Arabic script and fonts. Some tests open the game's own controller through
 * LocalizationController.Open, others hand a LanguageDetector the languages they need as Language
 * records within Files, which takes the place of files on disk. Components are mostly created
 * first and the language changed afterwards, so that the tests see whether existing objects
 * follow. Speak joins detector, files and controller for the tests that need their own fonts or
 * Arabic texts.
 */
using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public class LocalizationTests
{
    /// <summary>
    /// A region alone can decide the script, as TW gives zhhant, while a script that makes no
    /// difference is passed over, as in de-Latn-CH. An underscore serves as well as a hyphen.
    /// Unknown and empty codes end in English.
    /// </summary>
    [Theory]
    [InlineData("zh-Hant-TW", "zhhant")]
    [InlineData("zh-TW", "zhhant")]
    [InlineData("zh-CN", "zhhans")]
    [InlineData("en-GB", "en")]
    [InlineData("pt", "ptbr")]
    [InlineData("pt_PT", "ptpt")]
    [InlineData("de-Latn-CH", "de")]
    [InlineData("tlh", "en")]
    [InlineData("", "en")]
    public void The_game_speaks_the_language_of_the_device(string device, string expected)
    {
        using var host = new HeadlessHost();
        host.Device.Language = device;
        Assert.Equal(expected, host.Do(() => LocalizationController.Open().GetActual()));
    }

    /// <summary>
    /// The group changes only the Chinese codes among these: pt-BR keeps its own language although
    /// the group is on, and tlh gets English because no file matches it.
    /// </summary>
    [Theory]
    [InlineData("zh-Hant-TW", "en")]
    [InlineData("zh-Hans-CN", "en")]
    [InlineData("pt-BR", "ptbr")]
    [InlineData("tlh", "en")]
    public void A_test_group_keeps_players_in_Asia_in_English(string device, string expected)
    {
        var files = new Files([new("en", IsDefault: true), new("ptbr, pt-br"), new("zhhans"), new("zhhant")]);
        var detector = new LanguageDetector(() => device, files, isInEnglishGroup: () => true);
        // A code may hold several names for one language, such as "ptbr, pt-br", so only the name
        // before the first comma is compared.
        Assert.Equal(expected, detector.GetLocalizationCode().Split(',')[0]);
    }

    [Fact]
    public void A_text_comes_from_the_default_language_when_the_present_one_lacks_it()
    {
        using var host = new HeadlessHost();
        // These messages are announced before the work that logs them, because an error in the log
        // otherwise fails the test.
        host.Expect("Key nowhere not found");
        host.Expect("two texts for \"both\"");
        host.Expect("No language is the default one");
        host.Do(() =>
        {
            // Neither language is marked as the default, which causes the third message, yet en
            // still supplies the text that xx lacks. The key "both" stands twice in en to cause
            // the second.
            var files = new Files([new("en", ("both", "Both"), ("both", "Again"), ("default", "Default")), new("xx", ("both", "Beide"))]);
            var texts = new LocalizationController(new(new LanguageDetector(() => "xx", files), new(files)));
            // Before Initialize a lookup gives an empty text, even for a key that exists.
            Assert.Equal("", texts.GetValueByKey("both"));
            texts.Initialize();
            Assert.Equal(("Beide", "Default", ""), (texts.GetValueByKey("both"), texts.GetValueByKey("default"), texts.GetValueByKey("nowhere")));
            // A language without a file changes nothing, so xx stays the present one.
            texts.SetLanguage("unknown");
            Assert.Equal("xx", texts.GetActual());
            texts.SetLanguage("en");
            // Of two texts with one key the first is kept, "Both" and not "Again".
            Assert.Equal("Both", texts.GetValueByKey("both"));
        });
    }

    [Fact]
    public void Captions_and_windows_follow_the_language()
    {
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            var texts = LocalizationController.Open("en");
            string? told = null;
            new LocalizationListener(texts).LocalizationChanged += code => told = code;
            var caption = new SceneObject("Caption").Add(new Caption()).In(ProjectFontStyle.Title2Bold).Says("common_best", 8930);
            Assert.Equal(("Best 8,930", 22, 700), (caption.Text, caption.Size, caption.Weight));
            // The caption keeps its key and its argument, not just the finished text, so 8930 is
            // formatted again with the German separator. The listener and the typesetter hear of
            // the same change.
            texts.SetLanguage("de");
            Assert.Equal(("Rekord 8.930", "de", "de"), (caption.Text, told, host.Stage.Get<Typesetter>().Language));
            // An argument that isn't a number goes into the text as it is.
            caption.Says("common_best", "no number");
            Assert.Equal("Rekord no number", caption.Text);
            // A destroyed caption has to let go of the language event: its text stays German
            // although English is set next.
            caption.Object.DestroyNow();
            texts.SetLanguage("en");
            Assert.Equal("Rekord no number", caption.Text);
        });
    }

    [Theory]
    [InlineData("en", "-1,234,567", "1,234", "0.5")]
    [InlineData("ja", "-1,234,567", "1,234", "0.5")]
    [InlineData("ar", "-1,234,567", "1,234", "0.5")]
    [InlineData("de", "-1.234.567", "1.234", "0,5")]
    [InlineData("es", "-1.234.567", "1234", "0,5")]
    [InlineData("ru", "-1\u00A0234\u00A0567", "1\u00A0234", "0,5")]
    public void Numbers_are_written_as_the_language_does(string language, string large, string small, string half)
    {
        using var host = new HeadlessHost();
        var numbers = host.Do(() => LocalizationController.Open(language).NumberFormatter);
        Assert.Equal((large, small, half), (numbers.FormatNumber(-1234567), numbers.FormatNumber(1234L), numbers.FormatNumber(0.5, "0.0")));
    }

    [Fact]
    public void A_separator_comes_from_the_first_settings_that_have_it()
    {
        // Settings are searched in order for one that names both the language and the separator.
        // For de the first entry supplies the decimal separator and hides the comma of the second,
        // but it has no group separator, so that search goes on to the second. For en nothing is
        // left, which gives null.
        var cultures = new CultureInfoConfig([
            new("en,de", [new(SeparatorType.NumberDecimalSeparator, "'")]),
            new("de", [new(SeparatorType.NumberDecimalSeparator, ","), new(SeparatorType.NumberGroupSeparator, " ")]),
        ]);
        Assert.Equal(("'", " ", null), (cultures.Find("de", SeparatorType.NumberDecimalSeparator),
            cultures.Find("de", SeparatorType.NumberGroupSeparator), cultures.Find("en", SeparatorType.NumberGroupSeparator)));
    }

    [Fact]
    public void Right_to_left_an_object_is_mirrored_and_changes_sides_if_it_shall()
    {
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            var texts = LocalizationController.Open("ar");
            var clock = new SceneObject("Clock") { Position = new(30, 10), Pivot = new(0.2f, 0.5f), Scale = new(2, 2) };
            // With NeedInversePosition the X of the position changes its sign too, 30 to -30.
            // Pivot and scale are mirrored in X as well, 0.2 to 1 - 0.2 = 0.8 and 2 to -2, while Y
            // keeps its values.
            clock.Add(new LocalizedRectTransform { NeedInversePosition = true });
            var icon = new SceneObject("Icon");
            icon.Add(new LocalizedRectTransform());
            // Set after the component was added, and without NeedInversePosition, this position
            // has to survive the change of language.
            icon.Position = new(5, 5);
            Assert.Equal((new(-30, 10), new(0.8f, 0.5f), new(-2, 2)), (clock.Position, clock.Pivot, clock.Scale));
            // Going back to a left-to-right language must restore the starting values exactly, not
            // mirror what is there once more.
            texts.SetLanguage("fr");
            Assert.Equal((new(30, 10), new(0.2f, 0.5f), new Vector2(2, 2)), (clock.Position, clock.Pivot, clock.Scale));
            Assert.Equal(new(5, 5), icon.Position);
        });
    }

    /// <summary>
    /// The first flag keeps the vowel marks, the second picks Eastern digits over Western ones.
    /// Digits are converted in both directions, but those inside a tag stay, since &lt;size=12&gt;
    /// would no longer be readable as a tag.
    /// </summary>
    [Theory]
    [InlineData("مَرْحَبًا 12", false, false, "مرحبا 12")]
    [InlineData("مَرْ <size=12> 12", true, true, "مَرْ <size=12> ١٢")]
    [InlineData("١٢", false, false, "12")]
    public void Arabic_text_drops_its_marks_and_changes_its_digits(string text, bool marks, bool eastern, string expected) =>
        Assert.Equal(expected, ArabicFixer.Fix(text, marks, eastern));

    /// <summary>
    /// The text mixes a Western 1 with an Eastern 2, so either choice of digits has to change one
    /// of them. Without the fix both digits and the vowel mark stay as they are, whatever the
    /// second flag says.
    /// </summary>
    [Theory]
    [InlineData(true, true, "مر ١٢")]
    [InlineData(true, false, "مر 12")]
    [InlineData(false, true, "مَر 1٢")]
    public void A_caption_chooses_how_much_of_its_Arabic_is_changed(bool needsFix, bool usesHindu, string expected)
    {
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            Speak(new Language("ar", ("text", "مَر 1٢")) { IsArabic = true, IsDefault = true });
            var caption = new SceneObject("Caption").Add(new Caption());
            caption.Object.Add(new LocalizedRichTextField { Key = "text", NeedArabicFix = needsFix, UseHinduIfPossible = usesHindu });
            Assert.Equal(expected, caption.Text);
        });
    }

    /// <summary>
    /// The caption starts at size 9. It takes 30 and 800 from xx if both sides agree, and keeps its
    /// 9 but takes the weight if it refuses the size. If xx doesn't update fonts, the caption gets
    /// 17, the size in the default language's font.
    /// </summary>
    [Theory]
    [InlineData(true, true, 30, 800)]
    [InlineData(true, false, 9, 800)]
    [InlineData(false, true, 17, 500)]
    public void Updated_fonts_reach_a_caption_as_far_as_it_and_their_language_allow(bool updatesFont, bool takesSize, float size, int weight)
    {
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            var large = new Language("xx") { Font = new(ProjectFontStyle.BodyDefault, 30, 800), IsNeedUpdateFont = updatesFont };
            var fonts = Speak(new("en", IsDefault: true), large).Provider.FontsController;
            var caption = new SceneObject("Caption").Add(new Caption { Size = 9 });
            caption.Object.Add(new LocalizedRichTextFont { NeedUpdateFontStyleSettings = takesSize });
            // Initialize picks the language, and OnFontsChanged then brings its font to the
            // captions that exist.
            fonts.Initialize("xx");
            fonts.OnFontsChanged();
            Assert.Equal((size, weight), (caption.Size, caption.Weight));

            // Once destroyed, the caption must no longer be reached by a font change.
            caption.Object.DestroyNow();
            fonts.Initialize("en");
            fonts.OnFontsChanged();
            Assert.Equal(weight, caption.Weight);
        });
    }

    /// <summary>Makes these the game's languages, and the first one the device's.</summary>
    static LocalizationController Speak(params Language[] languages)
    {
        var files = new Files(languages, UseHindu: true);
        var texts = new LocalizationController(new(new LanguageDetector(() => languages[0].LanguageCode, files), new(files)));
        // Without this call lookups would give only empty texts.
        texts.Initialize();
        return texts;
    }

    /// <summary>
    /// A language held in memory: the texts come as pairs of key and value, and the font is a list
    /// of one. Unless a test says otherwise, it updates fonts and isn't the default.
    /// </summary>
    sealed record Language(string LanguageCode, params (string Key, string Value)[] Texts) : ILocalizationFile
    {
        /// <summary>
        /// Lets a language without texts be named the default in the constructor call, as in
        /// new("en", IsDefault: true).
        /// </summary>
        public Language(string code, bool IsDefault) : this(code) => this.IsDefault = IsDefault;

        public bool IsArabic { get; init; }
        public bool IsDefault { get; init; }
        public bool IsNeedUpdateFont { get; init; } = true;
        public RichTextFont Font { get; init; } = new(ProjectFontStyle.BodyDefault, 17);
        public LocalizationData ReadTexts() => new([.. Texts.Select(text => new LocalizationItem(text.Key, text.Value))]);
        public IReadOnlyList<RichTextFont> ReadFonts() => [Font];
    }

    sealed record Files(Language[] Languages, bool UseHindu = false) : ILocalizationFiles
    {
        IReadOnlyList<ILocalizationFile> ILocalizationFiles.Files => Languages;
        public bool UseHijriCalendar => false;
    }
}
