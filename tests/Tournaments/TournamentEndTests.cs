/*
 * Plays whole tournaments against a test server and checks that they end, pay out their medals and
 * make way for the next one, even when answers, bundles or stored data are bad. Each test owns a
 * PlayedTournament, whose spoil function sees a request with its true reply and returns what the
 * game gets instead. Faults breaks answers of any kind, while Endings changes what is said about
 * the result and its trophies. A test can exchange game.Spoil midway to let the server recover.
 * The last tests turn to the bundles: damaged ones, their fonts, their replacement and their
 * removal.
 */
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Corvane.Core;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Tournaments;
using Corvane.Ui;
using static Corvane.Tests.PlayedTournament;
using static Corvane.Tournaments.TournamentsAnalytics;

namespace Corvane.Tests;

/// <summary>Whatever the player did and the servers say, a tournament ends and the next one comes.</summary>
public class TournamentEndTests
{
    /// <summary>
    /// Ways to ruin an answer, by the name the theory shows. "null" is valid JSON that holds no
    /// object, "HTML" is no JSON at all, and "lost" replaces the whole reply, headers included,
    /// whereas the others keep its status.
    /// </summary>
    static readonly Dictionary<string, Func<ServiceRequest, Reply, Reply>> Faults = new()
    {
        ["lost"] = (_, _) => new(Status: 504),
        ["empty"] = (_, reply) => reply with { Body = [] },
        ["null"] = (_, reply) => reply with { Body = "null"u8.ToArray() },
        ["HTML"] = (_, reply) => reply with { Body = "<html>Sign in to the hotel's network</html>"u8.ToArray() },
        ["no id"] = Editing("", body => body.Remove("id")),
        ["no time"] = (_, reply) => reply with { Headers = [] },
    };

    /// <summary>
    /// Variations of the end of a tournament. Most edit the JSON of a good reply; "trophies fail"
    /// gives status 500 to paths ending in "trophies" and passes the rest through unchanged.
    /// </summary>
    static readonly Dictionary<string, Func<ServiceRequest, Reply, Reply>> Endings = new()
    {
        ["as it is"] = (_, reply) => reply,
        ["silent"] = Editing("result", body => body["silent"] = true),
        ["uncalibrated"] = Editing("result", body => body["calibration"]?["games_left"] = 1),
        ["unknown trophy"] = Editing("result", body => body["achievements"] = new JsonArray("unknown")),
        ["no pictures"] = Editing("trophies", body => body["items"]!.AsArray().ToList().ForEach(trophy => trophy!["tamlo_id"] = "")),
        ["no trophies"] = Editing("trophies", body => body.Remove("items")),
        ["trophies fail"] = (request, reply) => request.Path.EndsWith("trophies") ? new(Status: 500) : reply,
        ["no metadata"] = Editing("trophies", body => body["items"]!.AsArray().ToList().ForEach(trophy => trophy!["metadata"] = null)),
    };

    /// <summary>
    /// Theory data must be serialisable to be listed case by case, so the names are handed over and
    /// the functions looked up by name.
    /// </summary>
    public static TheoryData<string> FaultNames => [.. Faults.Keys];

    /// <summary>
    /// With an untouched server, 0 points bring no popup, 5 points bring one, and the same 5 points
    /// bring none after three days away. A score of 30,000 would win medals, but these endings
    /// withhold them. Whatever the popup does, the next tournament must come and one finish event
    /// must have been sent.
    /// </summary>
    [Theory]
    [InlineData("as it is", 0, 0, false)]
    [InlineData("as it is", 5, 0, true)]
    [InlineData("as it is", 5, 3, false)]
    [InlineData("silent", 30_000, 0, false)]
    [InlineData("uncalibrated", 5, 0, false)]
    [InlineData("unknown trophy", 30_000, 0, true)]
    [InlineData("no pictures", 30_000, 0, false)]
    [InlineData("no metadata", 30_000, 0, true)]
    public void Without_a_medal_only_a_player_who_took_part_lately_is_told(string ending, int score, int daysAway, bool isTold)
    {
        using var game = new PlayedTournament(spoil: Endings[ending]);
        game.Place(score);
        var id = game.Tournament.Id;
        game.Host.SetNow(game.Host.Now.AddDays(daysAway));
        // Nine minutes carry the clock past the end of the tournament that Place has just filled.
        game.Host.Sleep(TimeSpan.FromMinutes(9));
        // The week's event has ended too, and its popup comes first.
        if (daysAway > 0) game.Close<EventFinishedPopUpVc>();
        if (isTold) game.Close<TournamentsNextTimePopUpVc>();
        game.WaitForTheOneAfter(id);
        Assert.Empty(game.Medals);
        Assert.Single(game.Events, sent => sent.StartsWith("tournaments_finish"));
    }

    /// <summary>
    /// A missing trophy list must not be taken for "no medals": until it arrives, the result is
    /// neither shown nor reported as finished.
    /// </summary>
    [Theory]
    [InlineData("no trophies")]
    [InlineData("trophies fail")]
    public void Without_the_list_of_trophies_the_tournament_waits_and_its_medals_come_later(string ending)
    {
        using var game = new PlayedTournament(spoil: Endings[ending]);
        game.Place(30_000);
        game.PassTheEnd();
        // Gives a wrong popup or event two seconds to turn up before the checks that there is
        // none.
        game.Host.Advance(2);
        Assert.Null(game.Wrapper.WindowsManager.GetTop());
        Assert.DoesNotContain(game.Events, sent => sent.StartsWith("tournaments_finish"));

        // The server is whole again, and opening the tournament is what makes the game ask once
        // more. Both medals then arrive in the same session.
        game.Spoil = Endings["as it is"];
        game.Host.Do(game.Wrapper.OpenCurrentTournament);
        game.Host.WaitFor<TournamentsFinishedWithAwards>();
        Assert.Equal(2, game.Medals.Count);
    }

    [Fact]
    public void Whoever_asks_for_the_tournament_over_its_result_goes_on_with_the_result()
    {
        using var game = new PlayedTournament();
        game.Place(5);
        var id = game.Tournament.Id;
        game.PassTheEnd();
        game.Host.WaitFor<TournamentsNextTimePopUpVc>();
        // The call reports success although the result popup is already up. A second later that
        // popup must still be on top, neither covered nor replaced, and closing it must still lead
        // on to the next tournament.
        Assert.True(game.Host.Do(game.Wrapper.OpenCurrentTournament));
        game.Host.Advance(1);
        Assert.IsType<TournamentsNextTimePopUpVc>(game.Wrapper.WindowsManager.GetTop());
        game.Close<TournamentsNextTimePopUpVc>();
        game.WaitForTheOneAfter(id);
    }

    [Fact]
    public void A_result_comes_though_the_game_has_been_updated_from_a_version_that_stored_no_server()
    {
        using var game = new PlayedTournament();
        game.Place(30_000);
        // Removing the entry leaves the store as it would be without a server on record. The
        // restart after the clock has moved makes the game find the ended tournament from its
        // stored data alone.
        game.Host.Do(() => game.Host.Get<IDataProvider>().Delete<string>("TournamentsServer"));
        game.Host.SetNow(game.Host.Now.AddMinutes(9));
        game.Restart();
        game.Host.WaitFor<TournamentsFinishedWithAwards>();
        Assert.Equal(2, game.Medals.Count);
    }

    [Fact]
    public void Answers_and_bundles_may_begin_with_a_byte_order_mark()
    {
        var bundle = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "assets", "Configs", "TournamentsBundleData.json"));
        // The mark is put in two places: as bytes before each answer, and as a character before
        // the JSON inside the bundle. File.ReadAllText strips a mark from the file itself, so it
        // has to be added by hand.
        using var game = new PlayedTournament(
            spoil: (_, reply) => reply with { Body = [.. Encoding.UTF8.Preamble, .. reply.Body ?? []] },
            content: shipped => shipped.Add("tournament_bundle", () => TestEventServer.Pack(("TournamentsBundleData", "\uFEFF" + bundle))));
        game.WaitForTournament();
    }

    [Fact]
    public void A_player_need_not_wait_for_a_slow_result_and_is_told_when_it_comes()
    {
        using var game = new PlayedTournament(overHttp: true);
        game.Place(5);
        var slow = new TaskCompletionSource();
        // The loopback server holds its answers until this task completes. Loopback is set here
        // because the game runs over HTTP.
        game.Loopback!.Gate = slow.Task;
        game.PassTheEnd();
        game.Host.Do(game.Wrapper.OpenCurrentTournament);
        // The player gives up waiting and closes the loading screen. The result popup must later
        // open without another request from the player.
        game.Close<LoadingScreen>();
        slow.SetResult();
        game.Until(() => game.Wrapper.WindowsManager.GetTop() is TournamentsNextTimePopUpVc);
    }

    [Theory]
    [MemberData(nameof(FaultNames))]
    public void A_bad_first_answer_to_every_question_costs_neither_the_medals_nor_the_next_tournament(string fault)
    {
        var asked = new HashSet<string>();
        // Add returns true only the first time a path is seen, so the first answer for each path
        // is spoiled and later ones pass. The set lives outside the game and therefore survives
        // its restarts.
        using var game = new PlayedTournament(spoil: (request, reply) => asked.Add(request.Path) ? Faults[fault](request, reply) : reply);
        RestartUntil(() => game.Controller.CurrentTournament != null);
        var id = game.Tournament.Id;
        // The first two scores finish the calibration and only the third counts, which is why the
        // total awaited below is exactly 30,000.
        game.Report(1, 2, 30_000);
        RestartUntil(() => game.Tournament.TotalScore == 30_000);
        game.PassTheEnd();
        RestartUntil(() => game.Medals.Count == 2);
        // No current tournament also counts as "not yet", so the gap between the old and the next
        // one does not end the wait.
        RestartUntil(() => game.Controller.CurrentTournament?.Id is { } next && next != id);
        // An upper bound on the requests, so that recovery by asking in a tight loop would fail
        // the test.
        Assert.InRange(game.Requests.Count, 1, 60);

        void RestartUntil(Func<bool> condition)
        {
            // The condition is looked at up to four times, each after one second of host time,
            // with a restart after a miss. It runs inside Host.Do because it reads the game's
            // state.
            for (var restarts = 0; restarts < 4; restarts++)
            {
                game.Host.Advance(1);
                if (game.Host.Do(condition)) return;
                game.Restart();
            }
            Assert.Fail("The tournament is stuck.");
        }
    }

    /// <summary>
    /// The rows go from coarse to fine damage: no package at all, a package without the wanted
    /// entry, content that is refused, HTML in place of JSON, a language without its list, a font
    /// entry that points at a text, and a font of four bytes. The last column is the word the error
    /// event must carry.
    /// </summary>
    [Theory]
    [InlineData("tournament_bundle", null, null, "resources")]
    [InlineData("tournament_bundle", "Another", "{}", "resources")]
    [InlineData("tournament_bundle", "TournamentsBundleData", """{"UiScreenSettings":["System.IO.File"],"TutorialPages":["Play"],"AwardPageTemplate":"Medal"}""", "resources")]
    [InlineData("tournament_texts", "TournamentsLocalizationRichFiles", "<html>", "localization")]
    [InlineData("tournament_texts", "TournamentsLocalizationRichFiles", """{"FilesList":[{"LanguageCode":"en"}],"Fonts":[{}]}""", "localization")]
    [InlineData("tournament_texts", "TournamentsLocalizationRichFiles",
        """{"FilesList":[{"LanguageCode":"en","LocalizationList":[]}],"Fonts":[{"Asset":"TournamentsLocalizationRichFiles"}]}""", "localization")]
    [InlineData("tournament_texts", "TournamentsLocalizationRichFiles",
        """{"FilesList":[{"LanguageCode":"en","LocalizationList":[]}],"Fonts":[{"Asset":"short"}]}""", "localization")]
    public void A_damaged_bundle_is_reported_and_downloaded_anew_at_the_next_start(string id, string? entry, string? text, string content)
    {
        // Without an entry name the download is bare HTML. Otherwise it is a real package with the
        // given text, plus the four-byte entry "short" that the last row names as its font.
        var damaged = entry == null ? "<html>"u8.ToArray() : QZRPackageWriter.Pack([(entry, Encoding.UTF8.GetBytes(text!)), ("short", [0, 1, 0, 0])]);
        using var game = new PlayedTournament(content: shipped => shipped.Add(id, () => damaged));
        game.Host.Advance(1);
        Assert.Null(game.Controller.CurrentTournament);
        Assert.False(game.Host.Do(game.Wrapper.OpenCurrentTournament));
        // The whole list is compared, so the refused attempt to open the tournament must not have
        // added a second event.
        Assert.Equal(["tournaments_content_error " + content], game.Events);
        game.Restart();
        game.WaitForTournament();
    }

    /// <summary>
    /// Builds a text bundle from the shipped English texts and a font file under the entry name
    /// "letters", which Asset refers to. The family name read back from the captions shows whether
    /// that font was really used.
    /// </summary>
    [Fact]
    public void A_tournament_is_set_in_the_font_file_of_its_bundle()
    {
        var assets = Path.Combine(AppContext.BaseDirectory, "assets");
        var english = JsonNode.Parse(File.ReadAllText(Path.Combine(assets, "texts/en.json")))!["LocalizationList"];
        var texts = new { FilesList = new[] { new { LanguageCode = "en", LocalizationList = english, IsDefault = true } }, Fonts = new[] { new { FontSize = 17, Asset = "letters" } } };
        var bundle = QZRPackageWriter.Pack([
            ("TournamentsLocalizationRichFiles", JsonSerializer.SerializeToUtf8Bytes(texts)),
            ("letters", File.ReadAllBytes(Path.Combine(assets, "fonts/ja-Bold.otf")))]);

        using var game = new PlayedTournament(content: shipped => shipped.Add("tournament_texts", () => bundle));
        game.WaitForTournament();
        game.Host.Advance(1);

        var captions = game.Host.Find<TournamentsBannerView>()!.Object.GetAllBelow<Caption>();
        // Distinct leaves one name only if all captions under the banner share the font; a caption
        // without a typeface would add a null and fail.
        Assert.Equal(["Noto Sans CJK JP"], captions.Select(caption => caption.Typeface?.FamilyName).Distinct());
    }

    [Fact]
    public void Loading_a_bundle_again_closes_the_one_it_replaces_and_no_other()
    {
        using var game = new PlayedTournament();
        var host = game.Host;
        game.WaitForTournament();
        // A second manager with an empty store of its own but the game's downloads, so the bundles
        // held by the running game are not the ones replaced here.
        var resources = host.Do(() =>
            new TournamentsResourceManager(host.Get<ResourcesProvider>(), new MemoryStore(), new LibraryJsonProvider(), TournamentsSettings.Load()));
        var texts = Load(ContentType.localization, done => resources.LoadBundleLocalizationData(null, "", _ => done(), () => { }));
        var first = Load(ContentType.resources, done => resources.LoadBundleData(null, "", _ => done(), () => { }));

        // Same content type as the first load, so it takes that bundle's place. The first is then
        // disposed and throws on reading, while the text bundle, of another type, stays readable.
        var second = Load(ContentType.resources, done => resources.LoadBundleData(null, "", _ => done(), () => { }));

        Assert.Throws<ObjectDisposedException>(() => first.ResourceBytes("TournamentsBundleData"));
        Assert.NotNull(second.ResourceBytes("TournamentsBundleData"));
        Assert.NotNull(texts.ResourceBytes("TournamentsLocalizationRichFiles"));

        // Starts a load on the host, waits for its success callback and returns the bundle now
        // held for the type. The failure callback does nothing, so a failed load shows as a wait
        // that is not met.
        QZRPackageParser Load(ContentType type, Action<Action> load)
        {
            var isLoaded = false;
            host.Do(() => load(() => isLoaded = true));
            host.Await(() => isLoaded);
            return resources.GetLoadedBundle(type)!;
        }
    }

    [Fact]
    public void A_new_version_of_the_game_throws_the_old_downloads_away()
    {
        using var game = new PlayedTournament();
        var host = game.Host;
        var downloads = host.Get<ResourcesProvider>();
        game.WaitForTournament();
        host.Await(() => downloads.IsResourceCached("tournament_bundle") && downloads.IsResourceCached("tournament_texts"));
        // The order matters: the unchanged version must find both downloads still there, and only
        // then does the other version remove them.
        foreach (var (version, isKept) in ((string, bool)[])[(host.Device.Version, true), ("9.9.9", false)])
        {
            host.Device.Version = version;
            // The object is thrown away because constructing it is the step under test: the
            // constructor compares versions and clears the downloads.
            host.Do(() => new TournamentsResourceManager(downloads, host.Get<IDataProvider>(), new LibraryJsonProvider(), new()));
            Assert.Equal((isKept, isKept), (downloads.IsResourceCached("tournament_bundle"), downloads.IsResourceCached("tournament_texts")));
        }
    }
}
