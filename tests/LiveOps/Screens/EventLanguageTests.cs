/*
 * Starts games whose localization pack is written by the test, then reads the captions, digits and
 * mirroring on the banner and in the event's windows. Start builds the pack from a settings object
 * and text items, serves it in place of the server's own, and returns once the event is
 * initialized. The names of anonymous members and of the variables they are taken from become JSON
 * member names, so renaming one changes the pack. The mirroring test needs no special pack and
 * creates SeenEvent directly.
 */
using System.Text.Json;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>What an event's localization pack does to the captions of its banner and windows.</summary>
public class EventLanguageTests
{
    [Theory]
    [InlineData(SeenEvent.Map)]
    [InlineData(SeenEvent.Postcards)]
    public void Every_caption_of_an_event_is_set_in_the_fonts_of_its_pack(string look)
    {
        // None of these is a weight of the game's own styles.
        int[] weights = [900, 850, 400, 800, 300, 200];
        // Pairs the styles in order of their enum values with the weights, so the first style gets
        // 900 and the sixth 200. Zip stops at the shorter list, so a seventh style would get no
        // font in this pack.
        var Fonts = Enum.GetNames<LiveOpsFontStyle>().Zip(weights, (FontStyle, Weight) => new { FontStyle, Weight });
        using var game = Start(look, "en", new { languages = new[] { new { LangCode = "en", LocalizationFile = "texts", FontsFile = new { Fonts } } } });
        var host = game.Host;
        // The banner's three captions use the first, sixth and fifth style.
        Assert.Equal([900, 200, 300], WeightsIn(host.Find<LiveOpsBannerView>()!));

        game.ClickBanner();
        AssertPackFonts(host.WaitFor<LiveOpsEventTutorialPopUpVc>());
        host.Do(game.Module.OpenStartScreen);
        host.WaitFor<Game.Menus.MainScreenViewController>();
        // The reward is left unseen so that the next step opens the reward popup.
        game.Win(4, isRewardSeen: false);
        AssertPackFonts(game.Open<EventRewardPopUpVc>());
        game.Claim();
        AssertPackFonts(host.WaitFor<LiveOpsEventScreenBase>());
        game.Win(12);
        game.Leave();
        AssertPackFonts(host.WaitFor<EventFinishedPopUpVc>());

        void AssertPackFonts(Component window)
        {
            // Assert.All passes on an empty list, so a window without captions has to be ruled out
            // first.
            Assert.NotEmpty(WeightsIn(window));
            Assert.All(WeightsIn(window), weight => Assert.Contains(weight, weights));
        }

        static List<int> WeightsIn(Component shown) => shown.Object.GetAllBelow<Caption>().ConvertAll(caption => caption.Weight);
    }

    [Theory]
    [InlineData(SeenEvent.Map)]
    [InlineData(SeenEvent.Postcards)]
    public void Long_texts_are_shown_whole_in_their_places(string look)
    {
        // The sentence has 40 characters with its final space. Four make 160, and the cut at 140
        // ends inside a word.
        var explanation = string.Concat(Enumerable.Repeat("Weit wandern wir durch Wiesen und Wald. ", 4))[..140];
        using var game = Start(look, "en", new { languages = new[] { new { LangCode = "en", LocalizationFile = "texts" } } },
            new("liveops_title", "The long way home, over the mountains and far away"),
            new("liveops_map_tutorial2", explanation),
            new("liveops_postcard_tutorial2", explanation));
        var host = game.Host;
        ShowsAll(host.Find<LiveOpsBannerView>()!);

        game.ClickBanner();
        ShowsAll(host.WaitFor<LiveOpsEventTutorialPopUpVc>());
        host.Type(Key.Escape);
        var screen = host.WaitFor<LiveOpsEventScreenBase>();
        // A narrow portrait window leaves the least width for the texts. The advance lets the
        // layout follow the new size before it is measured.
        host.Resize(390, 844);
        host.Advance();
        ShowsAll(screen);

        void ShowsAll(Component window) => host.Do(() => Assert.All(window.Object.GetAllBelow<Caption>(), caption =>
        {
            var lines = caption.Lines.Select(line => caption.Text.Substring(line.Start, line.Length)).ToList();
            // The lines joined together must give back the whole text, which fails if the end was
            // cut off or a character was lost at a break.
            Assert.Equal(caption.Text, string.Concat(lines));
            Assert.True(caption.Lines.Sum(line => line.Height) < caption.Object.Height + 1, $"\"{caption.Text}\" is too high.");
            // WidthOf measures at the caption's nominal size, so the result is scaled to the size
            // really shown: 200 wide at size 20 becomes 150 when shown at 15. Spaces at a line's
            // ends may stick out, and one unit is allowed for rounding.
            Assert.All(lines, line => Assert.True(caption.WidthOf(line.Trim()) * caption.ShownSize / caption.Size < caption.Object.Width + 1, $"\"{line}\" is too wide."));
        }));
    }

    /// <summary>
    /// Arabic digits need both the Arabic language and the pack's setting; with either missing, 2
    /// stays 2. "Go 4", whose item has Fonts 0, keeps its digit in all three cases. The countdown's
    /// wording follows the language, while the title comes from the pack even in English.
    /// </summary>
    [Theory]
    [InlineData("ar", true, "رحلة ٢", "ينتهي خلال ٤\u00A0ي ١٩\u00A0س", "٠ مِن ٤")]
    [InlineData("ar", false, "رحلة 2", "ينتهي خلال 4\u00A0ي 19\u00A0س", "0 مِن 4")]
    [InlineData("en", true, "رحلة 2", "Ends in 4d 19h", "0 مِن 4")]
    public void In_Arabic_the_pack_chooses_the_digits(string language, bool UsePersianNumbers, string title, string countdown, string counter)
    {
        using var game = Start(SeenEvent.Postcards, language, new { UsePersianNumbers, languages = new[] { new { LangCode = language, LocalizationFile = "texts" } } },
            new("liveops_title", "رحلة 2", Fonts: 1),
            new("liveops_postcard_progress", "{0} مِن {1}", Fonts: 1),
            new("liveops_banner_active_play", "Go 4", Fonts: 0));
        // 4 days and 19.5 hours before the end reads as 4d 19h. The extra half hour keeps the
        // short advance from tipping it to 18h.
        game.Host.SetNow(new(game.Event.FinishDate.AddDays(-4).AddHours(-19.5).Ticks, TimeSpan.Zero));
        game.Host.Advance();

        Assert.Equal([title, countdown, "Go 4"], game.TextsIn(game.Host.Find<LiveOpsBannerView>()!));
        // The first argument is the subset that must be present; the screen may show other texts
        // as well.
        Assert.Superset(new HashSet<string> { title, countdown, counter }, game.TextsIn(game.Open<PostcardScreenVc>()).ToHashSet());
    }

    [Fact]
    public void In_Arabic_the_window_is_mirrored_but_no_picture_of_the_event()
    {
        using var game = new SeenEvent(SeenEvent.Map, language: "ar");
        game.Host.Await(() => game.Event.IsInitialized);
        AssertMirrored(false, game.Host.Find<LiveOpsBannerView>()!.EventIconImage);
        game.Win(4, isRewardSeen: false);
        AssertMirrored(true, game.Open<EventRewardPopUpVc>());
        AssertMirrored(false, game.Host.Find("Medal/Square/Picture").Get<Image>()!);
        game.Claim();
        AssertMirrored(true, game.Host.WaitFor<LiveOpsMapScreenVc>());
        foreach (var picture in (string[])["Goal/Picture", "Decoration/Picture", "Badge/Picture"]) AssertMirrored(false, game.Host.Find(picture).Get<Image>()!);

        // A mirrored object has a negative scale on one axis, which makes its determinant
        // negative. A picture flipped back inside a mirrored window has two such factors, -1 × -1
        // = 1, and so counts as not mirrored.
        static void AssertMirrored(bool expected, Component shown) => Assert.Equal(expected, shown.Object.World.GetDeterminant() < 0);
    }

    /// <summary>Starts the game in the week of a look, whose localization pack has these settings and the entry "texts".</summary>
    static SeenEvent Start(string look, string language, object settings, params LiveOpsLocalizationItem[] Items)
    {
        var pack = TestEventServer.Pack(("LiveOpsLocalizationSettings", JsonSerializer.Serialize(settings)), ("texts", JsonSerializer.Serialize(new { Items })));
        var game = new SeenEvent(look, language: language,
            setUpServer: server => server.Spoil = (request, reply) => request.Path.Contains("/texts") ? new(pack) : reply);
        // Captions read earlier could still show the texts from before the pack arrived.
        game.Host.Await(() => game.Event.IsInitialized);
        return game;
    }
}
