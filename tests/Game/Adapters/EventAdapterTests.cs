/*
 * Checks how timed events are stored, how players are put into segments, and how the event banner
 * behaves on the main screen. The storage test works on a store in memory, while the others run
 * the whole game through EventGame. The segment test also needs a local event server, whose
 * address must be set before the game starts.
 */
using Corvane.Game.Adapters;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class EventAdapterTests
{
    [Fact]
    public void Records_of_different_types_share_an_id_and_its_one_place_in_the_index()
    {
        var store = new MemoryStore();
        ILiveOpsProgressCollection records = new CorvaneLiveOpsProgressCollection(store);
        Assert.False(records.DeleteAll<MapProgress>());
        // The number 12 and the text "12" name the same id, so the index lists it once, in the
        // place it got first.
        records.SetProgress(12, new LiveOpsEventProgress());
        records.SetProgress("12", new MapProgress { Version = "v" });
        records.SetProgress(7, new LiveOpsEventProgress());

        Assert.Equal("""{"Ids":["12","7"]}""", store.Texts["LiveOpsProgressCollection"]);
        // A new collection on the same store sees the saved records. Id 7 has no map, which gives
        // a null in its place.
        Assert.Equal(["v", null], new CorvaneLiveOpsProgressCollection(store).GetAll<MapProgress>().Select(map => map?.Version));
        Assert.False(records.DeleteProgress<MapProgress>(8));
        Assert.True(records.DeleteAll<MapProgress>());
        // Only the map's own text is gone, while the index stays for the other records.
        Assert.Equal(["LiveOpsEventProgress12", "LiveOpsEventProgress7", "LiveOpsProgressCollection"], store.Texts.Keys.Order());
    }

    /// <summary>
    /// Only setting 1 turns segments on: the player starts in 1 and moves to 2 after a win. With 0
    /// or 2 the segment stays 0.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 2)]
    [InlineData(0, 0, 0)]
    [InlineData(2, 0, 0)]
    public void Where_segments_are_on_a_won_event_moves_the_player_to_the_second(int setting, int first, int second)
    {
        using var folder = new TempFolder();
        File.WriteAllText(folder.File("remote.json"), $$"""{"segmentation_enabled": {{setting}}}""");
        var service = new TestEventServer();
        foreach (var id in (int[])[1, 2])
        {
            var levels = TestEventServer.Sequence("1");
            var look = EventProgramme.Shipped.Looks[0];
            // The condition asks for a second session, which is why the game is started twice
            // below.
            service.Offer(id, """ "conditions": {"sessions_since_install": "2"} """);
            // Levels are offered for both segments and for none, so that each row can play.
            service.Files[$"levels/{id}"] = TestEventServer.Pack(("LiveOpsSequence", levels), ("LiveOpsSequence_1", levels), ("LiveOpsSequence_2", levels));
            service.Files[$"resources/{id}"] = look.GetPack("resources")!;
            service.Files[$"banner/{id}"] = look.GetPack("banner")!;
        }
        using var server = new LoopbackServer(service);
        using var game = new EventGame { Server = server.Url };
        string[] options = ["--remote", folder.File("remote.json")];
        // Waits until the files of event 2 are on disk before the restart.
        game.Start(null, options).Host.Await(() => File.Exists(game.FileOf("Localization/2")));

        game.Start(null, options).WaitForBanner();
        Assert.Equal(first, game.Events.CurrentSegment);
        game.WinLevels(1);
        game.ConfirmEnd();
        // Event 2 runs first, so the arrival of event 1 shows that the won one has been replaced.
        game.Host.Until(() => game.Events.CurrentEventId == 1);
        Assert.Equal(second, game.Events.CurrentSegment);
    }

    [Fact]
    public void A_turn_of_the_window_puts_a_growing_banner_in_its_place_at_once()
    {
        using var game = new EventGame().Start();
        // The banner is already active while it still grows, which is the moment this test needs.
        game.Host.Until(() => game.Banner.State == BannerState.Active);
        Assert.True(game.Banner.Object.Scale.X < 0.5f);

        game.Host.Resize(800, 1280);
        game.Host.Advance(0.05);

        Assert.Equal(1, game.Banner.Object.Scale.X);
    }

    [Fact]
    public void The_banner_takes_its_room_in_the_row_only_while_it_is_there()
    {
        using var game = new EventGame().Start();
        var slot = game.Banner.Object.Parent!;
        Assert.False(slot.Active);

        game.WaitForBanner();
        Assert.Equal(BannerSlot.Size, slot.Size);

        game.WinLevels(12);
        game.ConfirmEnd();
        // Catches the row while it closes: the width must lie strictly between nothing and full.
        // The time depends on the length of that animation.
        game.Host.Advance(1.25);
        Assert.InRange(slot.Width, 1, BannerSlot.Size.X - 1);
        game.Host.Until(() => !slot.Active, seconds: 1);
    }
}
