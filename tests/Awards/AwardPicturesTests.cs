/*
 * Checks that granted awards get their pictures whatever the services answer on the way. A test
 * shapes the replies through world.Spoil, starts the world, grants awards or changes the session
 * state, lets the host's time run, and then asks through PictureOf or counts what was requested
 * and reported. The reply has to be set before the step that sends the request. Waits are chosen
 * to end just before or after the retries, which follow failures after 30, 60, 120 and 300
 * seconds.
 */
using System.Text;
using System.Text.Json.Nodes;
using Corvane.Awards;
using Corvane.Core;
using Corvane.LocalServer;
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>How awards get their pictures, from the awards service and from the content service.</summary>
public sealed class AwardPicturesTests : IDisposable
{
    const string ErrorEvent = "awards_download_error", SuccessEvent = "awards_download_success";

    readonly AwardsWorld world = new();
    /// <summary>
    /// Packages hold awards by tens: 51 belongs to package 5, as 2003 belongs to package 200. The
    /// tests below therefore look for package 5.
    /// </summary>
    readonly AwardEvent trophy = AwardsWorld.Trophy(51);

    HeadlessHost Host => world.Host;

    public void Dispose() => world.Dispose();

    [Fact]
    public void Trophies_of_all_looks_and_years_are_fetched_together_and_keep_their_pictures()
    {
        AwardEvent[] trophies = [AwardsWorld.Trophy(1), AwardsWorld.Trophy(12), AwardsWorld.Trophy(23), AwardsWorld.Trophy(31), AwardsWorld.Trophy(2003)];
        world.Start().Grant(trophies);
        Host.Advance(1);

        // One catalogue request carries all five ids. The order matters: the coordinator comes
        // first because it names the mirror, and the packages come last because the catalogue
        // lists them.
        Assert.Equal(["/api/coord", "/api/v1/awards?id=1,12,23,31,2003", "/files/look-0.qzr", "/files/look-1.qzr", "/files/look-2.qzr", "/files/look-3.qzr", $"/files/look-{EventProgramme.Shipped.LookIndexOf(200)}.qzr"], world.Asked);
        Assert.Equal(["0", "1", "2", "200", "3"], Directory.GetFiles(Path.Combine(Host.UserFolder, "Awards", "Graphics")).Select(Path.GetFileName).Order());
        // Downloads that succeed at the first try send no success event; one is expected only
        // where a package has failed before.
        Assert.Empty(world.Sent(SuccessEvent));

        // A second start over the same user folder must find the packages on disk and ask for
        // nothing.
        world.Asked.Clear();
        world.Start();
        Assert.All(trophies, award => Assert.NotNull(PictureOf(award)));
        Assert.Empty(world.Asked);

        Directory.Delete(world.Awards.Packages.GraphicFolderPath, recursive: true);
        world.Start();
        Host.Advance(1);
        Assert.All(trophies, award => Assert.NotNull(PictureOf(award)));
    }

    [Fact]
    public void A_real_server_that_is_down_is_tried_five_times_reported_once_and_asked_again_in_the_next_session()
    {
        using var server = new LoopbackServer(world.Service) { Spoil = (_, _) => new(Status: 503) };
        Host.Stage.Get<WebAccess>().Addresses["awards"] = server.Url;
        Host.Expect("11002");
        world.Start().Grant(trophy);

        // The index is the number of requests that came before, so the first round expects one.
        // The round begins once the answer has arrived, because the delay counts from the failure
        // and not from the request.
        foreach (var (before, delay) in new[] { 30, 60, 120, 300, 3600 }.Index())
        {
            Host.Await(() => server.Waiting == before + 1 && !world.Awards.Downloads.IsWaitingForAnswer);
            // Stops a second short of the delay to show that no request comes early. The 1.1
            // seconds below then pass it, at 30.1 in the first round.
            Host.Rest(delay - 1);
            Assert.Equal(before + 1, server.Waiting);
            Host.Rest(1.1);
        }

        // The last round waited more than 3600 seconds after the fifth failure, and still no sixth
        // request came.
        Assert.Equal(5, server.Waiting);
        var error = Assert.Single(world.Sent(ErrorEvent));
        // The uid is -1 when the coordinator or the catalogue fails; a failed package gives its
        // own number instead.
        Assert.Equal((-1, "config_error", "HTTP/1.1 503 Service Unavailable"), ((int)error["uid"]!, (string)error["reason"]!, (string)error["message"]!));
        Assert.Equal("timeout=10, max=1000", server.Next().Headers["keep-alive"]);

        server.Spoil = (_, reply) => reply;
        world.Session(LumoSessionState.started);
        Host.Await(() => world.Awards.Sprites.IsAwardGraphicExists(trophy));
        Assert.NotNull(PictureOf(trophy));
    }

    [Theory]
    [InlineData("\uFEFF", "")]
    [InlineData("", """{"id":"x"},""")]
    [InlineData("", """{"id":7,"awards":null},null,""")]
    public void Neither_a_byte_order_mark_nor_a_bad_package_costs_the_sound_packages(string start, string badPackages)
    {
        // The byte order mark goes before both api replies, while the bad packages are put ahead
        // of the good ones where a content array opens.
        world.Spoil = (path, reply) => !path.StartsWith("api") ? reply
            : new(Encoding.UTF8.GetBytes(start + Encoding.UTF8.GetString(reply.Body!).Replace("\"content\":[", "\"content\":[" + badPackages)));
        world.Start().Grant(trophy);
        Host.Advance(1);

        Assert.NotNull(PictureOf(trophy));
    }

    [Theory]
    [InlineData("api/coord", "<html>", -1, "config_error")]
    [InlineData("api/coord", """{"content":{"api":[]}}""", -1, "config_error")]
    [InlineData("api/v1/awards", """{"content":null}""", -1, "config_error")]
    [InlineData("api/v1/awards", """{"content":[{"id":"../../x"}]}""", -1, "config_error")]
    [InlineData("files/", "<html>Please sign in to this network</html>", 5, "content")]
    [InlineData("files/", "cut off", 5, "content")]
    public void A_wrong_answer_is_a_failed_try_and_a_later_one_mends_it(string path, string body, int uid, string reason)
    {
        // The count goes down only for requests on the tested path, since the || stops earlier for
        // others. Two such replies are spoiled and the third passes.
        var failures = 2;
        world.Spoil = (asked, reply) => !asked.StartsWith(path) || failures-- <= 0 ? reply
            : new(body == "cut off" ? reply.Body![..^3000] : Encoding.UTF8.GetBytes(body));
        Host.Expect("[Awards]");
        world.Start().Grant(trophy);

        // Tries come at about 0, 30 and 90 seconds, so two have failed at 85 and the third has
        // succeeded at 95. Until then not even the folder exists, because a wrong answer must
        // leave nothing on disk.
        Host.Rest(85);
        Assert.False(Directory.Exists(world.Awards.Packages.GraphicFolderPath));
        Host.Rest(10);

        Assert.NotNull(PictureOf(trophy));
        Assert.Equal([(uid, reason)], world.Sent(ErrorEvent).Select(error => ((int)error["uid"]!, (string)error["reason"]!)));
        Assert.Equal(uid < 0 ? [] : [(5, 5)], world.Sent(SuccessEvent).Select(success => ((int)success["uid"]!, (int)success["disk_space"]!)));
    }

    [Fact]
    public void A_package_that_cannot_be_written_is_a_failed_try_and_the_old_file_stays()
    {
        Host.Expect("11001");
        var file = world.Start().Awards.Packages.GetPath(5);
        // A folder of this name blocks the file that is written before the old one is replaced, so
        // saving fails while the old file is still untouched.
        Directory.CreateDirectory(file + ".new");
        File.WriteAllText(file, "old");

        world.Grant(trophy);
        Host.Rest(5);
        Assert.Equal(("old", false), (File.ReadAllText(file), world.Awards.Sprites.IsAwardGraphicExists(trophy)));

        Directory.Delete(file + ".new");
        Host.Rest(30);
        Assert.NotNull(PictureOf(trophy));
    }

    [Fact]
    public void When_a_package_is_given_up_the_coordinator_is_asked_for_another_mirror()
    {
        // Only the mirror's path in the coordinator's answer is changed, so the catalogue still
        // works and the package requests go astray.
        world.Spoil = (path, reply) => path == "api/coord" ? new(Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(reply.Body!).Replace("files", "wrong"))) : reply;
        GiveUpAndStartSession((_, reply) => reply);
    }

    [Fact]
    public void When_the_coordinator_is_gone_by_then_the_mirror_that_it_named_serves_on()
    {
        world.Spoil = (path, reply) => path.StartsWith("files") ? new(Status: 503) : reply;
        GiveUpAndStartSession((path, reply) => path == "api/coord" ? new(Status: 503) : reply);
    }

    void GiveUpAndStartSession(Func<string, Reply, Reply> spoilNext)
    {
        Host.Expect("[Awards]");
        world.Start().Grant(trophy);
        // The retries after 30, 60, 120 and 300 seconds add up to 510, so by 520 the fifth try has
        // failed and the package is given up.
        Host.Rest(520);
        Assert.Null(PictureOf(trophy));

        world.Spoil = spoilNext;
        world.Session(LumoSessionState.started);
        Host.Advance(1);
        Assert.NotNull(PictureOf(trophy));
    }

    [Fact]
    public void The_end_of_a_session_drops_the_waiting_retry()
    {
        world.Spoil = (_, _) => Reply.NotFound;
        Host.Expect("11002");
        world.Start().Grant(trophy);
        Host.Rest(5);

        world.Session(LumoSessionState.may_stop);
        // Longer than the 510 seconds that all the retries would take, so the one request must be
        // the one sent before the session ended.
        Host.Rest(600);
        Assert.Single(world.Asked);

        // The merged state also sets off requests, and does so at once: the count is checked
        // without letting time pass.
        world.Session(LumoSessionState.merged);
        Assert.Equal(2, world.Asked.Count);
    }

    [Fact]
    public void An_award_that_no_package_holds_does_not_hold_up_the_next()
    {
        // By its number 59 would belong to package 5 too, but it is in none. Its request must end
        // all the same, or the award granted next would wait behind it.
        world.Start().Grant(trophy, AwardsWorld.Trophy(59));
        Host.Advance(1);
        var later = AwardsWorld.Trophy(61);
        world.Grant(later);
        Host.Advance(1);

        Assert.NotNull(PictureOf(later));
        Assert.False(world.Awards.Downloads.IsInRequest);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_package_that_comes_again_for_another_award_keeps_the_one_before_though_it_is_cut_off_at_first(int cuts)
    {
        AwardEvent[] trophies = [AwardsWorld.Trophy(53), trophy];
        var asked = "";
        // The catalogue's first package lists only the award asked for last, so package 5 comes
        // once for 53 and again for 51. With one cut, the second download at first loses its last
        // third.
        world.Spoil = (path, reply) =>
        {
            if (path.StartsWith("files")) return asked == trophy.id && cuts-- > 0 ? new(reply.Body![..(reply.Body!.Length * 2 / 3)]) : reply;
            if (path != "api/v1/awards") return reply;
            var catalog = JsonNode.Parse(reply.Body)!;
            catalog["content"]![0]!["awards"]!.AsArray().RemoveAll(item => (string)item!["id"]! != asked);
            return Reply.Json(catalog);
        };
        Host.Expect("[Awards]");
        world.Start();
        foreach (var award in trophies)
        {
            asked = award.id;
            world.Grant(award);
            Host.Advance(1);
            // Asks for the first award in both rounds: the second arrival of package 5, whole or
            // cut, must not take its picture away.
            Assert.NotNull(PictureOf(trophies[0]));
        }
        Host.Rest(30);
        Assert.NotNull(PictureOf(trophy));
    }

    [Fact]
    public void A_package_without_the_entry_answers_none_and_is_fetched_again_in_the_next_session()
    {
        // The package itself is sound and lacks only the trophy's entry, so the picture is
        // answered with null instead of being kept waiting.
        world.Spoil = (path, reply) => path.StartsWith("files") ? new(QZRPackageWriter.Pack([("other", [1])])) : reply;
        world.Start().Grant(trophy);
        Host.Advance(1);
        Assert.Null(PictureOf(trophy));

        world.Spoil = (_, reply) => reply;
        world.Session(LumoSessionState.started);
        Host.Advance(1);

        Assert.NotNull(PictureOf(trophy));
    }

    [Fact]
    public void A_container_on_this_machine_serves_without_the_service()
    {
        var file = Path.Combine(Host.AssetsFolder, "awards", "look-0.qzr");
        world.Start();
        // A file path stands where a download address otherwise would, and the list ties the
        // trophy's id to the entry award2. With that known before the grant, no service has to be
        // asked.
        Host.Do(() => world.Awards.Packages.OnRequestSaveQzrPackage(new(9, "", file, [new() { id = trophy.id, name = "award2" }])));
        Host.Advance(0.1);
        world.Grant(trophy);

        Assert.NotNull(PictureOf(trophy));
        Assert.Empty(world.Asked);
    }

    [Fact]
    public void Askers_share_one_cup_which_lives_until_the_last_gives_it_back()
    {
        var cups = world.Start().Awards.Cups;
        var got = new List<Picture>();
        Host.Do(() =>
        {
            cups.CacheCupSprite("dc_award_3");
            for (var i = 0; i < 2; i++) cups.ProvideCupSprite("dc_award_3", got.Add);
        });
        Host.Until(() => got.Count == 2);
        Host.Do(() => cups.ProvideCupSprite("dc_award_3", got.Add));
        var shared = Assert.Single(got.Distinct());

        // The lambda releases a share as it runs, so ToList makes it run once for each cup and in
        // order. Three askers hold three shares; caching the cup beforehand added none, or the
        // third release would not free it.
        Assert.Equal([false, false, true], got.Select(cup =>
        {
            cups.ReleaseCupSprite(cup);
            return cup.IsGone;
        }).ToList());
        Host.Do(() => cups.ProvideCupSprite("dc_award_3", got.Add));
        Host.Until(() => got.Count == 4);
        Assert.False(got[^1].IsGone || got[^1] == shared);
    }

    [Theory]
    [InlineData("other")]
    [InlineData("texture")]
    public void A_damaged_cup_fails_every_asker_once_and_leaves_the_cache(string entry)
    {
        using var folder = new TempFolder();
        // The rows give two kinds of damage: a package without a texture entry, and one whose
        // texture is three bytes that make no picture.
        File.WriteAllBytes(folder.File("cup"), QZRPackageWriter.Pack([(entry, [1, 2, 3])]));
        world.ContentFolder = folder.Path;
        Host.Expect("ToTexturePvr");
        var cups = world.Start().Awards.Cups;
        var answers = new List<string>();

        for (var i = 0; i < 2; i++) Host.Do(() => cups.ProvideCupSprite("cup", _ => answers.Add("picture"), () => answers.Add("failed")));
        Host.Advance(1);

        Assert.Equal(["failed", "failed"], answers);
        Assert.False(Host.Do(() => world.Content.IsResourceCached("cup")));
    }

    [Fact]
    public void Every_cup_and_medal_ships_large_enough_for_a_full_screen()
    {
        world.Start();
        string[] ids = [.. Enumerable.Range(1, 12).Select(month => $"dc_award_{month}"), .. new[] { "gold", "silver", "bronze", "copper" }.Select(metal => $"tournament_medal_{metal}")];

        // A missing picture gives null, and null >= 256 is false, so it fails just as a picture
        // that is too small does.
        Assert.All(ids, id => Assert.True(PictureOf(new AwardChallenge { resource_id = id })?.Size.X >= 256));
    }

    Picture? PictureOf(AwardMeta award)
    {
        // The answer may be null, so answers are counted rather than the picture tested. Single
        // then also fails if the callback has run twice.
        var answers = new List<Picture?>();
        Host.Do(() => world.Awards.Sprites.GetAwardSpriteAsync(award, (_, picture) => answers.Add(picture)));
        Host.Until(() => answers.Count > 0);
        return Assert.Single(answers);
    }
}
