/*
 * Runs the event engine against a test server in memory and checks which paths it asks for, when
 * it asks again, what it reports and what it keeps on disk. xUnit builds a new instance for each
 * test case, so the constructor puts event 1 on offer afresh, and a test changes the server before
 * it calls Start. Start empties the request list but keeps the store, the folder and the reports,
 * so a second Start plays a restart on stored data. Spoil replaces replies, and null lets the
 * normal reply through. SecondsOfRequests passes the time in which retries show.
 */
using System.Text;
using Corvane.Core;
using Corvane.LiveOps;
using Corvane.LocalServer;

namespace Corvane.Tests;

public sealed class EventDownloadTests : IDisposable
{
    const string Config = "api/v1/event", Coordinator = "api/coord";

    readonly EventEngine engine = new();

    /// <summary>
    /// Offers the event without starting the engine, so that a test can still remove packs, set
    /// mirrors or spoil replies before the first request goes out.
    /// </summary>
    public EventDownloadTests() => engine.Server.Offer(1);

    TestEventServer Server => engine.Server;

    public void Dispose() => engine.Dispose();

    [Fact]
    public void The_banner_comes_first_and_a_restart_asks_only_for_the_configuration()
    {
        engine.Start();
        Assert.Equal([Config, Coordinator, "a/banner/1", "a/resources/1", "a/levels/1", "a/texts/1"], Server.Paths);
        string[] headers = ["etag", "x-lumo-eaid", "x-lumo-module-version", "x-lumo-screen-resolution"];
        Assert.Equal(["new", "100100", "2.4.6", "1024x768"], headers.Select(Server.Requests[0].Header));
        Assert.Equal(["time_1s:0,disk_space:1024"], engine.Reports("liveops_download_success"));

        // With NotModified as the reply to everything, the restart can initialise from nothing but
        // what the first run stored. The single request below shows that neither the coordinator
        // nor a pack was asked for.
        Server.Spoil = _ => Reply.NotModified;
        Assert.True(engine.Start().Event.IsInitialized);
        Assert.Equal("", Assert.Single(Server.Requests).Header("etag"));
    }

    [Fact]
    public void An_event_without_a_banner_pack_takes_its_banner_from_its_resources()
    {
        Server.Events[0].Remove("banner_pack");
        Assert.True(engine.Start().Event.IsInitialized);
        Assert.NotNull(engine.Event.Banner);
    }

    /// <summary>
    /// The two ways to fail are a bad status and a good status whose body is no JSON. Both must
    /// lead to the same schedule of tries.
    /// </summary>
    [Theory]
    [InlineData(500, "", "reason:config_error,time_1s:0,message:500 HTTP/1.1 500")]
    [InlineData(200, "<html>", "reason:config_error,time_1s:0,message:'<' is an invalid start")]
    public void The_configuration_is_asked_for_five_times_and_again_in_the_next_session(int status, string body, string report)
    {
        Server.Spoil = _ => new(Encoding.UTF8.GetBytes(body), status);
        engine.Start();
        // The first try happened inside Start, so four more make five. The waits between them are
        // 30, 60, 120 and 300 seconds, which add up to 30, 90, 210 and 510.
        Assert.Equal([30, 90, 210, 510], SecondsOfRequests(Config));
        // Five failed tries leave one report. Reports about the configuration belong to no event
        // and carry uid -1.
        Assert.StartsWith(report, Assert.Single(engine.Reports("liveops_download_error", uid: -1)));

        Server.Spoil = _ => null;
        engine.Do(app => app.BeginSession());
        Assert.True(engine.Event.IsInitialized);
    }

    [Fact]
    public void A_pack_is_tried_five_times_on_changing_mirrors_before_the_next_event_has_its_turn()
    {
        Server.Offer(2, """ "conditions": {"levels_need": "9"} """);
        Server.Spoil = request => request.Path.EndsWith("levels/1") ? new(Status: 503) : null;
        engine.Start();
        Assert.Equal(LiveOpsEventState.Started, engine.Event.State);

        Assert.Equal([30, 90, 210, 510], SecondsOfRequests("levels/1"));
        // The first letter of a path is its mirror, so this reads the mirror of each of the five
        // tries in order: a, b, a, b, a.
        Assert.Equal("ababa", string.Concat(Server.Paths.Where(path => path.EndsWith("levels/1")).Select(path => path[0])));
        // The fifth failure was on a, and the packs of event 2 then end on b: giving up one
        // event's pack does not hold back the next event.
        Assert.Equal("b/texts/2", Server.Paths.Last());
        Assert.StartsWith("reason:server,time_1s:0,message:LevelsPack/1 503 ", engine.Reports("liveops_download_error")[0]);

        Server.Spoil = _ => null;
        Server.Mirrors = ["c", "d", "b"];
        Assert.True(engine.Start().Event.IsInitialized);
        Assert.Contains("b/levels/1", Server.Paths);
    }

    [Fact]
    public void A_pack_that_two_events_share_is_fetched_once()
    {
        // The clone gives event 2 a node of its own with the same values, so both events name one
        // and the same level pack.
        Server.Offer(2, """ "conditions": {"levels_need": "9"} """)["level_pack"] = Server.Events[0]["level_pack"]!.DeepClone();
        engine.Start();
        Assert.Equal("a/texts/2", Server.Paths.Last());
        Assert.Single(Server.Paths, "a/levels/1");
    }

    [Fact]
    public void When_a_pack_is_given_up_the_coordinator_is_asked_for_other_mirrors()
    {
        Server.Mirrors = ["wrong"];
        Server.Spoil = request => request.Path.StartsWith("wrong") ? Reply.NotFound : null;
        engine.Start();
        Assert.Equal([30, 90, 210, 510], SecondsOfRequests("banner/1"));

        // Paths that start with "wrong" stay refused, so the new session can succeed only if the
        // engine asks the coordinator again and learns of mirror a.
        Server.Mirrors = ["a"];
        engine.Do(app => app.BeginSession());
        Assert.True(engine.Event.IsInitialized);
    }

    [Fact]
    public void When_the_coordinator_is_gone_by_then_the_next_event_comes_from_the_mirrors_that_it_named()
    {
        Server.Offer(2, """ "conditions": {"levels_need": "9"} """);
        Server.Spoil = request => request.Path.EndsWith("levels/1") ? new(Status: 503) : null;
        engine.Start();
        // The coordinator is spoiled after Start because the engine must first get a list of
        // mirrors from it. From here on that list is all it has.
        Server.Spoil = request => request.Path is Coordinator || request.Path.EndsWith("levels/1") ? new(Status: 503) : null;
        // Called for the twenty minutes it lets pass, in which the tries for levels/1 run out; the
        // seconds themselves are not needed.
        SecondsOfRequests("levels/1");
        Assert.Equal("b/texts/2", Server.Paths.Last());
    }

    /// <summary>
    /// Errors are joined by an escaped line break, a missing list is reported as a null result, and
    /// an empty list stops the downloads without a report.
    /// </summary>
    [Theory]
    [InlineData("""{"errors": ["one", "two"]}""", @"message:1001 one\ntwo")]
    [InlineData("""{"content": {}}""", "message:1001 result is null")]
    [InlineData("""{"content": {"api": []}}""", null)]
    public void A_coordinator_without_mirrors_stops_the_downloads_until_it_is_asked_again(string answer, string? report)
    {
        Server.Spoil = request => request.Path == Coordinator ? new(Encoding.UTF8.GetBytes(answer)) : null;
        engine.Start();
        Assert.Equal([Config, Coordinator], Server.Paths);
        Assert.Equal(report == null ? [] : [$"reason:server,time_1s:0,{report}"], engine.Reports("liveops_download_error"));

        Server.Spoil = _ => null;
        engine.Wait(TimeSpan.FromSeconds(30));
        Assert.True(engine.Event.IsInitialized);
    }

    [Fact]
    public void A_full_disk_uses_up_no_tries()
    {
        engine.App.FreeBytes = 100;
        engine.Start();
        // Ten waits of 30 seconds are more rounds than the five tries a pack has. If a full disk
        // used up tries, the wait after space is freed would bring nothing.
        for (var i = 0; i < 10; i++) engine.Wait(TimeSpan.FromSeconds(30));
        Assert.True(engine.Controller.ResourceManager.IsNoDiskSpace);

        // One byte decides: 100 free bytes are too few for the download, 101 are enough.
        engine.App.FreeBytes = 101;
        engine.Wait(TimeSpan.FromSeconds(30));
        Assert.True(engine.Event.IsInitialized);
        Assert.False(engine.Controller.ResourceManager.IsNoDiskSpace);
    }

    [Fact]
    public void A_failure_from_outside_the_queue_is_reported_and_uses_up_a_try()
    {
        Server.Spoil = request => request.Path.EndsWith("levels/1") ? new(Status: 503) : null;
        engine.Start().Do(_ => engine.Controller.ResourceManager.OnError(new ServerFallbackData { ServerCode = 418, Message = "Teapot" }));

        Assert.Equal("reason:server,time_1s:0,message:418 Teapot", engine.Reports("liveops_download_error")[^1]);
        // Start used the first try and OnError the second, so three are left. The schedule goes on
        // at its second wait: 60, then 120 more is 180, then 300 more is 480.
        Assert.Equal([60, 180, 480], SecondsOfRequests("levels/1"));
    }

    [Fact]
    public void A_pack_that_can_not_be_written_is_tried_five_times_and_again_in_the_next_session()
    {
        Server.Spoil = _ => Reply.NotFound;
        engine.Start().Host.Expect(nameof(CacheManager));
        // A directory with the name of the pack's file makes the write fail. The NotFound replies
        // before it keep Start from storing a real file there first.
        var obstacle = Directory.CreateDirectory(engine.FileOf("LevelsPack/1.qzr"));
        Server.Spoil = _ => null;
        engine.Do(app => app.BeginSession());
        Assert.False(engine.Event.InitState.HasFlag(InitState.download_packs));
        Assert.Equal([30, 90, 210, 510], SecondsOfRequests("levels/1"));
        Assert.Equal(Enumerable.Repeat("reason:disk_space,time_1s:0,message:1024", 5), engine.Reports("liveops_download_error", uid: 1));

        // Delete without recursion throws if the directory holds anything, so it also shows that
        // the failed writes left nothing inside.
        obstacle.Delete();
        engine.Do(app => app.BeginSession());
        Assert.True(engine.Event.IsInitialized);
    }

    [Theory]
    [InlineData("LevelsPack/1.qzr", "a/levels/1")]
    [InlineData("ResourcePack/1", "a/resources/1")]
    public void A_stored_pack_that_was_damaged_is_fetched_again(string file, string path)
    {
        engine.Start().Win("a");
        File.WriteAllBytes(engine.FileOf(file), File.ReadAllBytes(engine.FileOf(file))[..^12]);

        Assert.Equal("CULL", engine.Start().Levels);
        Assert.Contains(path, Server.Paths);
        // The three are the configuration, the coordinator and the damaged pack; the intact packs
        // are not fetched again.
        Assert.Equal(3, Server.Requests.Count);
    }

    /// <summary>Older versions left packs with SVG text. Were one refused, an event that has ended meanwhile would go without a word.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    public void The_packs_of_an_older_version_are_fetched_again_before_their_event_goes_on(int daysAway)
    {
        engine.Start().Win("a b");
        engine.Do(_ => engine.Event.SetCustomValue(LiveOpsEventProgress.BannerShown, "1"));
        var pack = TestEventServer.Pack(("LiveOpsBundleData", """{"UiScreenSettings": ["Banner"], "EventIcon": "icon"}"""), ("icon", "<svg xmlns='http://www.w3.org/2000/svg'/>"));
        new CacheManager(engine.FileOf(""), engine.Store).SaveToCache("ResourcePack/1", pack, TestEventServer.FirstStamp);
        // Marks the stored packs as an older format. The text must match the stored JSON exactly,
        // since Replace changes nothing when it finds no match, and the test would then run on
        // current packs.
        engine.Store.Texts["LiveOpsResourceManager.Data"] = engine.Store.Texts["LiveOpsResourceManager.Data"].Replace("\"PackFormat\":1", "\"PackFormat\":0");

        engine.Start(later: TimeSpan.FromDays(daysAway));

        Assert.True(engine.Event.IsInitialized);
        Assert.Empty(engine.Reports("liveops_validation_error"));
    }

    [Fact]
    public void Another_server_may_use_the_ids_and_stamps_of_the_one_before()
    {
        engine.Start();
        Server.Files["levels/1"] = TestEventServer.Pack(("LiveOpsSequence", TestEventServer.Sequence("other levels here")));
        // The file has changed but its id and stamp have not, so the stored pack with four levels
        // stays in use.
        Assert.Equal("ULLL", engine.Start().Levels);

        engine.Store.Texts["LiveOpsResourceManager.Data"] = engine.Store.Texts["LiveOpsResourceManager.Data"].Replace("https://events", "https://earlier");
        // Once the stored data names another server, equal ids and stamps no longer count, and the
        // new pack is fetched: "other levels here" has three words and gives three levels.
        Assert.Equal("ULL", engine.Start().Levels);
    }

    [Fact]
    public void An_event_that_has_ended_is_still_told_after_an_update_from_a_version_that_stored_no_server()
    {
        engine.Start().Win("a b");
        engine.Do(_ => engine.Event.SetCustomValue(LiveOpsEventProgress.BannerShown, "1"));
        // Renaming the property makes the stored data look as if no server had been written. With
        // the event list emptied as well, the event can come from nowhere but the store.
        engine.Store.Texts["LiveOpsResourceManager.Data"] = engine.Store.Texts["LiveOpsResourceManager.Data"].Replace("ConfigUrl", "Unknown");
        Server.Events.Clear();
        Assert.Equal(LiveOpsEventState.Lost, engine.Start(later: TimeSpan.FromDays(8)).Event?.State);
    }

    [Fact]
    public void A_pack_that_arrived_damaged_is_fetched_again_in_the_next_session_and_from_other_mirrors()
    {
        Server.Mirrors = ["wrong"];
        Server.Spoil = request => request.Path == "wrong/banner/1" ? new([1, 2, 3]) : null;
        engine.Start();
        // The bytes arrive with a good status, so this counts as a failed validation and not as a
        // failed download.
        Assert.Equal(["reason:4,message:wrong_banner"], engine.Reports("liveops_validation_error"));

        Server.Mirrors = ["a"];
        engine.Do(app => app.BeginSession());
        Assert.True(engine.Event.IsInitialized);
    }

    [Fact]
    public void An_event_without_a_banner_pack_takes_its_banner_from_the_resource_pack()
    {
        Server.Events[0].Remove("banner_pack");
        engine.Start();
        Assert.True(engine.Event is { IsInitialized: true, Banner: not null });
        Assert.DoesNotContain(Server.Paths, path => path.Contains("banner"));
    }

    [Fact]
    public void The_packs_of_a_finished_event_are_deleted_at_the_next_start()
    {
        Server.Offer(2);
        engine.Start().Do(_ => engine.Controller.SetEventFinished());
        engine.Start();
        // The pack of event 1 is the one that remains, so the event finished above is event 2, the
        // one offered last.
        Assert.Equal(["1.qzr"], Directory.GetFiles(engine.FileOf("LevelsPack")).Select(Path.GetFileName));
    }

    [Fact]
    public void A_stamp_cannot_lead_a_staged_file_out_of_the_cache()
    {
        using var folder = new TempFolder();
        Assert.True(new CacheManager(folder.File("cache"), new MemoryStore()).AddToUpdate("Banner/7", [1], "2024-03-01T10:00:00Z/../../../x"));
        // Colons, dots and slashes each become an underscore while hyphens stay, so the ten
        // characters "/../../../" turn into ten underscores and the file stays in the Banner
        // folder.
        Assert.Equal("7_2024-03-01T10_00_00Z__________x", Path.GetFileName(Assert.Single(Directory.GetFiles(folder.File("cache/Banner")))));
    }

    [Fact]
    public void The_client_can_ask_for_the_size_of_a_file_and_for_the_texts_of_an_event()
    {
        Server.Files["7/localization"] = [1, 2, 3];
        engine.Start();
        var answers = new List<object?>();
        engine.Do(_ =>
        {
            var api = LiveOpsContext.GetInstance<ILiveOpsBackendApi>()!;
            var mirror = engine.Controller.ResourceManager.CdnUrl!;
            api.RequestFileSize(mirror + "/7/localization", answers.Add, size => answers.Add(size));
            api.RequestLocalization(mirror, null, 7, answers.Add, (bytes, _) => answers.Add(bytes![2]));
            api.RequestLocalization(mirror, null, 8, failure => answers.Add(((ServerFallbackData)failure).ServerCode), (_, _) => { });
        });
        // The values are boxed, so their types count too: the size is a long, the third byte of
        // the text is a byte and the status for the missing event 8 is an int. An unexpected
        // failure would add its own object and break the match.
        Assert.Equal([3L, (byte)3, 404], answers);
    }

    /// <summary>Lets twenty minutes pass, and returns after how many seconds, to the nearest ten, a path was asked for again.</summary>
    List<int> SecondsOfRequests(string path)
    {
        var seconds = new List<int>();
        for (var second = 1; second <= 1200; second++)
        {
            var before = Server.Requests.Count;
            // Sleeps on the host directly, because engine.Wait adds half a second each time and
            // the count would fall behind the clock.
            engine.Host.Sleep(TimeSpan.FromSeconds(1));
            // Integer division rounds down, so a request in second 31 or 39 counts as 30. Several
            // requests within one second give one entry, and seconds count from this call, not
            // from Start.
            if (Server.Paths.Skip(before).Any(asked => asked.EndsWith(path))) seconds.Add(second / 10 * 10);
        }
        return seconds;
    }
}
