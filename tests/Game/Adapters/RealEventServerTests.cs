/*
 * Runs the game against the event service behind a loopback listener, and checks how it copes with
 * servers that fail, delay, update or damage their answers. The listener passes each reply through
 * the spoil function after noting the path in asked. Tests exchange spoil in the middle of a run
 * to change the answers, and read asked to see what was fetched. Several begin with Download, so
 * that complete packs are on disk before something goes wrong.
 */
using System.Collections.Concurrent;
using System.Text;
using Corvane.Game.Session;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>The game against the shipped event service behind a real HTTP listener.</summary>
public sealed class RealEventServerTests : IDisposable
{
    const string Config = "/api/v1/event";

    static readonly string Levels = $"/files/levels/{EventGame.Week}";

    readonly EventGame game = new();
    readonly LoopbackServer server;
    /// <summary>
    /// Filled while the listener answers and read by the test meanwhile, hence a concurrent queue.
    /// </summary>
    readonly ConcurrentQueue<string> asked = [];
    Func<string, Reply, Reply?> spoil = (_, reply) => reply;

    public RealEventServerTests()
    {
        server = new(new EventService(game, EventProgramme.Shipped));
        server.Spoil = (request, reply) =>
        {
            // Cuts the query off, so that tests can compare bare paths.
            var path = request.Path.Split('?')[0];
            asked.Enqueue(path);
            // Reads the field at each request, so a newly assigned function applies from the next
            // answer on.
            return spoil(path, reply!);
        };
        game.Server = server.Url;
    }

    public void Dispose()
    {
        // The game goes first, so that it does not lose its server while still running. One test
        // has disposed of the server before, so disposing twice must be possible.
        game.Dispose();
        server.Dispose();
    }

    [Fact]
    public void A_server_that_is_off_at_first_is_asked_again()
    {
        spoil = (_, _) => new(Status: 503);
        game.Start();
        // Without this wait the hidden banner could just mean that no answer had come yet.
        AwaitFailure();
        Assert.Equal(BannerState.Hidden, game.Banner.State);

        spoil = (_, reply) => reply;
        game.Host.Sleep(TimeSpan.FromMinutes(1));
        game.OpenEvent();
    }

    [Fact]
    public void When_the_first_mirror_fails_the_second_one_delivers()
    {
        spoil = (path, reply) =>
            path == "/api/coord" ? Reply.Json(new { content = new { api = new[] { server.Url + "broken", server.Url + "files" } } })
            : path.StartsWith("/broken") ? new(Status: 500)
            : reply;
        game.Start();
        AwaitFailure();

        game.Host.Sleep(TimeSpan.FromSeconds(31));
        game.OpenEvent();
        // After one failure the broken mirror is not tried again.
        Assert.Single(asked, path => path.StartsWith("/broken"));
    }

    [Fact]
    public void A_click_during_the_download_shows_the_loading_screen_which_opens_the_event_by_itself()
    {
        var gate = new TaskCompletionSource();
        spoil = (path, reply) =>
        {
            // Holds the level pack back until the gate opens, so the click is sure to fall into
            // the download.
            if (path == Levels) server.Gate = gate.Task;
            return reply;
        };
        game.Start().Host.Await(() => asked.Contains(Levels));
        game.WaitForBanner();
        game.ClickBanner();
        game.Host.WaitFor<LoadingScreen>();

        gate.SetResult();
        game.Host.Await(() => game.EventWindow != null);
        game.Host.WaitFor<LiveOpsMapScreenVc>();
        Assert.Null(game.Host.Get<WindowsManager>().GetTop());
    }

    [Fact]
    public void A_newer_level_pack_keeps_what_was_won_and_its_hints_are_granted()
    {
        Download();
        game.WinLevels(1);
        // The new sequence starts with the level already won, so that win is kept and 400 becomes
        // the second level. Its hints belong to level 2.
        var sequence = TestEventServer.Sequence($"{game.Events.GetLevel(1)!.LevelId} 400 401", new { type = "Hint", level = 2, value = 5 });
        spoil = (path, reply) => path switch
        {
            Config => new(Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(reply.Body!).Replace(EventProgramme.Shipped.UpdatedAt, "2099-01-01T00:00:00Z"))),
            _ when path == Levels => new(TestEventServer.Pack(("LiveOpsSequence", sequence))),
            _ => reply,
        };
        game.ComeBackAfter(TimeSpan.FromHours(1));
        game.Host.Await(() => Directory.GetFiles(game.FileOf("LevelsPack"), $"{EventGame.Week}.qzr_*").Length == 1);
        // The new pack lies beside the old one, whose twelve levels stay in use until the next
        // start.
        Assert.Equal(12, game.Events.GetTotalLevelsCount());

        game.Start().OpenEvent();
        game.ClickLevel();
        game.WaitForDeal();
        Assert.Equal(400, game.Deal.LevelNumber);
        var hints = game.Host.Get<HintCountProvider>().Count;
        game.WinDeal();
        Assert.Equal(hints + 5, game.Host.Get<HintCountProvider>().Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_update_that_is_no_pack_or_half_of_one_replaces_none(bool isHalf)
    {
        Download();
        // Emptied so that the wait below sees requests for the update, not those of the first
        // download.
        asked.Clear();
        spoil = (path, reply) => path switch
        {
            Config => new(Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(reply.Body!).Replace(EventProgramme.Shipped.UpdatedAt, "2099-01-01T00:00:00Z"))),
            _ when path.StartsWith("/files") => new(isHalf ? reply.Body![..(reply.Body!.Length * 2 / 3)] : "<html>"u8.ToArray()),
            _ => reply,
        };
        game.ComeBackAfter(TimeSpan.FromHours(1));
        game.Host.Await(() => asked.Any(path => path.StartsWith("/files")));
        game.Host.Rest(5);

        game.Start().OpenEvent();
        Assert.Equal(12, game.Events.GetTotalLevelsCount());
    }

    [Fact]
    public void A_restart_fetches_only_the_configuration_and_whatever_was_damaged()
    {
        Download();
        asked.Clear();
        game.Start().OpenEvent();
        game.Host.Await(() => !asked.IsEmpty);
        game.Host.Rest(5);
        // Distinct, because the configuration may be asked for more than once.
        Assert.Equal([Config], asked.Distinct());

        File.WriteAllText(game.FileOf($"ResourcePack/{EventProgramme.Shipped.LookIndexOf(EventGame.Week)}"), "damaged");
        game.Start().OpenEvent();
        // The paths of both starts are in this list. The first fetched nothing but the
        // configuration, so the mirror list and the one damaged pack belong to the second.
        Assert.Equal(["/api/coord", Config, "/files/winter-map/resources"], asked.Distinct().Order());
    }

    [Fact]
    public void With_the_server_off_after_the_download_the_whole_event_plays()
    {
        Download();
        server.Dispose();
        // Leaves one of the twelve levels, which is then played through the windows to reach the
        // last reward.
        game.Start().WinLevels(11);
        game.Host.Do(() => game.Event.VisitReward());
        game.OpenEvent();
        game.ClickLevel();
        game.WaitForDeal();
        game.WinDeal();

        var reward = game.Host.WaitFor<EventRewardPopUpVc>();
        game.Host.Advance(0.5);
        game.Host.Tap(reward.CloseButton.Object);
        game.Host.WaitFor<LiveOpsMapScreenVc>();
        game.Host.Type(Stages.Key.Escape);
        Assert.Equal("all", game.ConfirmEnd());
    }

    /// <summary>Starts the game and waits until the packs of all weeks are on disk.</summary>
    void Download()
    {
        game.Start().OpenEvent();
        // Opening the event is not enough, as the packs of later weeks may still be loading; null
        // here means that no download is left.
        game.Host.Await(() => game.Events.ResourceManager.CurrentEvent == null);
    }

    void AwaitFailure() => game.Host.Await(() =>
    {
        var report = Path.Combine(game.Host.UserFolder, "events.jsonl");
        // The file may not exist yet, which counts as no failure so far. An earlier failure in the
        // same game would satisfy this too.
        return File.Exists(report) && File.ReadAllText(report).Contains("liveops_download_error");
    });
}
