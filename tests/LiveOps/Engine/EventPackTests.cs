/*
 * Checks what is read from the packs of an event: records, fonts, awards, themes, textures, scenes
 * and translations, and also stored times and timers. Packs are built in memory with Pack or
 * QZRPackageWriter and are then opened directly, served by the test server or put in a cache. Code
 * that needs the game's main loop runs inside HeadlessHost.Do, which also supplies the clock. A
 * record that breaks a rule loads as null as a whole, so the tests compare the result with null
 * instead of expecting an exception.
 */
using System.Text;
using System.Text.Json;
using Corvane.Core;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tests.TestEventServer;

namespace Corvane.Tests;

public sealed class EventPackTests
{
    const string Drawing = "pictures/icons/cup.svg";

    /// <summary>
    /// Reads the font from the test output at every access. Its family is Noto Sans Thai, which the
    /// caption test relies on.
    /// </summary>
    static byte[] Letters => File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "assets/fonts/th-Bold.otf"));

    /// <summary>
    /// Only the first case is whole. Each of the others spoils one thing: an icon path that is no
    /// entry of the pack, a drawing that cannot serve as an icon, a colour given by name, a missing
    /// list, a null element, or an award without a picture.
    /// </summary>
    [Theory]
    [InlineData(true, """{"EventIcon": "icon"}""", Drawing)]
    [InlineData(false, """{"EventIcon": "pictures/icons/cup"}""", Drawing)]
    [InlineData(false, """{"EventIcon": "icon"}""", "<svg xmlns='http://www.w3.org/2000/svg'/>")]
    [InlineData(false, """{"EventTopColor": "green"}""", Drawing)]
    [InlineData(false, """{"CustomColors": null}""", Drawing)]
    [InlineData(false, """{"CustomColors": [null]}""", Drawing)]
    [InlineData(false, """{"_qualityAwards": [{"Quality": 1}]}""", Drawing)]
    public void A_record_is_read_only_when_it_is_whole_and_reaches_nothing_outside_its_pack(bool isRead, string record, string icon)
    {
        using var host = new HeadlessHost();
        var pack = AssetBundle.Open(Pack(("LiveOpsBundleData", record), ("icon", icon)))!;
        Assert.Equal(isRead, host.Do(() => pack.Load<LiveOpsBundleData>()) != null);
    }

    /// <summary>
    /// The names stand for a complete font, its first half, the JSON record itself and an entry
    /// that does not exist. One unusable file makes the whole record null.
    /// </summary>
    [Theory]
    [InlineData("letters", true)]
    [InlineData("half", false)]
    [InlineData("LiveOpsFontsFile", false)]
    [InlineData("nowhere", false)]
    public void The_fonts_of_a_pack_are_read_only_when_their_files_are_fonts(string file, bool isRead)
    {
        using var host = new HeadlessHost();
        var fonts = $$"""{"Fonts": [{"FontStyle": "Bold", "FontAndroid": "{{file}}"}]}""";
        var pack = AssetBundle.Open(QZRPackageWriter.Pack([("LiveOpsFontsFile", Encoding.UTF8.GetBytes(fonts)), ("letters", Letters), ("half", Letters[..(Letters.Length / 2)])]))!;
        Assert.Equal(isRead, host.Do(() => pack.Load<LiveOpsFontsFile>()) != null);
    }

    /// <summary>
    /// Styles are sorted from high to low and paired with the pictures from the last one backwards.
    /// For 1 3 2 and A B, style 3 takes B, style 2 takes A, and style 1 gets no award because the
    /// pictures have run out.
    /// </summary>
    [Theory]
    [InlineData("1 3 2", "A B C", "3C 2B 1A")]
    [InlineData("1 3 2", "A B", "3B 2A")]
    [InlineData("2", "A B C", "2C")]
    public void In_older_packs_the_best_frame_goes_with_the_last_picture(string styles, string pictures, string awards)
    {
        var look = new LiveOpsBundleData
        {
            FrameAssets = [.. styles.Split(' ').Select(style => new RewardFrameAsset(int.Parse(style), null))],
            CustomAwards = [.. pictures.Split(' ').Select(name => Picture.FromSvg("", name))],
        };
        Assert.Equal(awards, string.Join(' ', look.GetCustomAwards().Select(award => $"{award.Quality}{award.Sprite}")));
    }

    [Fact]
    public void An_event_adds_to_the_theme_and_lends_its_pictures_while_it_is_current()
    {
        using var engine = new EventEngine();
        // The condition keeps the event waiting at first, so the colours can be checked before,
        // during and after it.
        engine.Server.Offer(1, """ "conditions": {"levels_need": "1"} """);
        engine.Server.Files["levels/1"] = Pack(("LiveOpsSequence", Sequence("a")), ("preview/a", Drawing));
        engine.Server.Files["resources/1"] = Pack(
            ("LiveOpsBundleData", """{"_themeSettings": [{"ThemeName": "DARK", "ThemePath": "night"}]}"""),
            ("night", """{"SettingName": "Dark", "Colors": {"sky": "#000033"}}"""));
        // The game's own dark theme has no colours here, so a value for sky can come only from the
        // event. The names DARK, Dark and dark have to match each other.
        engine.Start().Do(_ => new ThemeManager().Init(engine.Store, new(0, [new("dark", [])])));
        Assert.Null(Sky());

        // This win meets levels_need and makes the event current.
        engine.Do(app => app.WinOtherDeal());
        var preview = Preview()!;
        Assert.Equal("#000033", Sky());
        // The same object must come back, because a picture is kept after its first load and
        // released together with the event.
        Assert.Same(preview, Preview());

        engine.Do(_ => engine.Controller.SetEventFinished());
        Assert.Null(Sky());
        Assert.True(preview.IsGone);

        string? Sky() => engine.Host.Do(() => ThemeManager.GetColorStatic("sky", out var color) ? color.ToString() : null);
        Picture? Preview() => engine.Host.Do(() => engine.Controller.GetSpriteFromLevelsPack("preview/a"));
    }

    [Fact]
    public void A_level_pack_can_hold_compressed_textures()
    {
        using var engine = new EventEngine();
        engine.Server.Offer(1);
        engine.Server.Files["levels/1"] = QZRPackageWriter.Pack(
            [("LiveOpsSequence", Encoding.UTF8.GetBytes(Sequence("a"))), ("medal", PVRTextureWriter.Write(new byte[16 * 8 * 4], 16, 8))]);
        engine.Start();

        var medal = engine.Host.Do(() => engine.Controller.GetSprite("medal", 1, LiveOpsResourceType.LevelsPack, QzrTextureType.ETC));

        // Compares proportions, 16 / 8 = 2, so the check does not depend on the size at which the
        // picture is drawn.
        Assert.Equal(2, medal!.Size.X / medal.Size.Y);
    }

    [Fact]
    public async Task A_cached_pack_names_its_scene_and_can_be_read_on_another_thread()
    {
        using var folder = new TempFolder();
        var cache = new CacheManager(folder.Path, new MemoryStore());
        cache.SaveToCache("pack", Pack(("Scenes", """["scenes/Map.scene"]"""), ("night", """{"ThemeName": "dark", "ThemePath": "x"}""")), FirstStamp);
        var bundles = new AssetBundlesResourceManager(cache);

        // The scene name is the path without its folder and extension.
        Assert.Equal("Map", bundles.LoadSceneName("pack"));
        Assert.Equal(new("dark", "x"), await bundles.LoadAssetAsync<ThemeData>("pack", "night"));
        // The two failures differ: a cached pack without the entry gives InvalidDataException, a
        // pack that is not in the cache gives FileNotFoundException.
        await Assert.ThrowsAsync<InvalidDataException>(() => bundles.LoadAssetAsync<ThemeData>("pack", "day"));
        await Assert.ThrowsAsync<FileNotFoundException>(() => bundles.LoadAssetAsync<ThemeData>("other", "night"));
    }

    /// <summary>
    /// The code with its region, ptbr, goes before the plain pt, and one entry may serve several
    /// languages, as es;pt does. In the fourth case fr matches exactly while de matches de-AT only
    /// without its region, and fr is taken. English is the fallback, and without it the key itself
    /// is returned.
    /// </summary>
    [Theory]
    [InlineData("pt-BR", "pt ptbr en", "ptbr")]
    [InlineData("pt-BR", "en es;pt", "es;pt")]
    [InlineData("pt-BR", "de en", "en")]
    [InlineData("de-AT, fr", "de fr", "fr")]
    [InlineData("x", "de", "liveops_title")]
    public void A_pack_speaks_the_nearest_language_that_it_has(string language, string offered, string title)
    {
        var app = new TestEventApp();
        var texts = new LiveOpsLocalization(app, null);
        texts.RegisterSettings(Texts(offered.Split(' ')));
        // The language changes after the settings were registered, so the choice must be made
        // again here.
        app.Speak(language);
        Assert.Equal(title, texts.GetTranslation(LiveOpsLKeys.liveops_title));
    }

    /// <summary>
    /// The larger unit is written without padding and the smaller one with two digits. Time that
    /// has run out gives an empty text. The digits follow the language of the game, even where the
    /// pack offers only English.
    /// </summary>
    [Theory]
    [InlineData("en", "3.05:20:00", "3d 05h")]
    [InlineData("en", "1.00:00:00", "1d 00h")]
    [InlineData("en", "01:00:00", "1h 00m")]
    [InlineData("en", "00:59:59", "59m 59s")]
    [InlineData("en", "-00:00:01", "")]
    [InlineData("ar", "3.05:20:00", "٣d ٠٥h")]
    public void The_time_left_is_written_in_its_two_largest_units(string language, string left, string text)
    {
        var app = new TestEventApp();
        app.Speak(language);
        var texts = new LiveOpsLocalization(app, null);
        texts.RegisterSettings(Texts("en"));
        // The pack does not translate the units, so their keys appear in the text. Removing the
        // common prefix leaves the letters d, h, m and s.
        Assert.Equal(text, texts.FormatTimer(TimeSpan.Parse(left)).Replace("liveops_active_timer_", ""));
    }

    [Fact]
    public void A_caption_follows_the_pack_in_its_text_and_its_font()
    {
        using var host = new HeadlessHost();
        var app = new TestEventApp();
        var texts = new LiveOpsLocalization(app, null);
        var caption = new Caption { Size = 17, Weight = 700 };
        // There is no value for Silver, so the later SetCondition(Silver) leaves the key chosen
        // for Gold in place.
        var choice = new LiveOpsLocalizedConditionalRewardValue((RewardValue.Bronze, "other"), (RewardValue.Gold, "liveops_title"));
        host.Do(() =>
        {
            var label = new SceneObject("Label");
            label.Add(new ModuleTexts(texts));
            label.Add(caption);
            label.Add(new LiveOpsLocalizedFont());
            label.Add(choice).SetCondition(RewardValue.Gold);
            choice.SetCondition(RewardValue.Silver);
            // The texts and the language arrive after the components were added, so the caption
            // has to follow the change. The pack's weight of 800 replaces the 700 set above.
            texts.RegisterSettings(Texts("en", "de"));
            app.Speak("de");
        });
        Assert.Equal(("de", 800, "Noto Sans Thai"), (caption.Text, caption.Weight, caption.Typeface?.FamilyName));
    }

    /// <summary>
    /// The number is a date written as yyyyMMddHHmmss. February 30, zero and a negative number are
    /// no dates and give the host's clock, 2026-03-14 09:30:00.
    /// </summary>
    [Theory]
    [InlineData(20210307185805, true)]
    [InlineData(20210230000000, false)]
    [InlineData(0, false)]
    [InlineData(-20210307185805, false)]
    public void A_stored_time_that_is_no_date_reads_as_now(long stored, bool isDate)
    {
        using var host = new HeadlessHost();
        Assert.Equal(isDate ? stored : 20260314093000, host.Do(() => stored.FromLiveopsLong().ToLiveOpsLong()));
    }

    [Fact]
    public void Timers_follow_the_wall_clock_and_run_once()
    {
        using var host = new HeadlessHost();
        var runs = "";
        host.Do(() =>
        {
            var timers = TimerBehaviour.Instance;
            var now = LiveOpsTimeManager.Now;
            Action late = () => runs += "late ";
            // The same time and the same action give the same timer, so late appears once in the
            // result although it was set up twice.
            Assert.Same(timers.SetupTimer(now.AddDays(2), late), timers.SetupTimer(now.AddDays(2), late));
            timers.SetupTimer(now.AddDays(1), () => runs += "early ");
            timers.StopTimer(timers.SetupTimer(now.AddDays(1), () => runs += "stopped "));
            // A time that has already come runs the action at once, and there is no timer to
            // return.
            Assert.Null(timers.SetupTimer(now, () => runs += "now "));
        });
        // The clock jumps three days but the host advances only once, so timers must compare their
        // time with the clock instead of adding up steps. They run in order of time: early was set
        // up after late and still comes first.
        host.SetNow(host.Now.AddDays(3));
        host.Advance(1);
        Assert.Equal("now early late ", runs);
    }

    /// <summary>Returns a pack whose title in each language is that language's code.</summary>
    static LiveOpsLocalizationSettings Texts(params string[] codes)
    {
        // Every language names the same font entry, so a test can change the language without
        // changing the expected font.
        var fonts = new { Fonts = new[] { new { FontStyle = "Bold", Weight = 800, FontAndroid = "letters" } } };
        var settings = new { UsePersianNumbers = true, languages = codes.Select(code => new { LangCode = code, LocalizationFile = code, FontsFile = fonts }) };
        // Only the title is translated. Other keys come back untranslated, which the timer test
        // makes use of.
        var files = codes.Select(code => (code, Encoding.UTF8.GetBytes($$"""{"Items": [{"Key": "liveops_title", "Value": "{{code}}"}]}""")));
        var pack = QZRPackageWriter.Pack([("LiveOpsLocalizationSettings", JsonSerializer.SerializeToUtf8Bytes(settings)), ("letters", Letters), .. files]);
        return LiveOpsLocalizationSettings.Load(AssetBundle.Open(pack)!)!;
    }
}
