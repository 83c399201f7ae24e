/*
 * Follows an event's banner on the main screen through its life: the countdown, clicks during and
 * after the download, and the closing popup that makes way for the next event. Each test starts a
 * whole game through SeenEvent, moves the host's clock relative to the event's FinishDate, and
 * reads the screens that appear. Tests that need a slow or broken download set the server's Spoil
 * before the game starts. The event is captured in a variable where a test outlives it, because
 * game.Event moves on to the next one.
 */
using Corvane.Core;
using Corvane.Game.Menus;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public class EventBannerTests
{
    /// <summary>
    /// The clock runs 1.5 seconds before counting and 10 while counting. Half an hour is 1800
    /// seconds, which leaves 1788.5, or 29m 48s, and the text changed ten times on the way. From 30
    /// hours, 29:59:48 is left, so "1d 05h" stays and no frame is drawn.
    /// </summary>
    [Theory]
    [InlineData(30, 0, "Ends in 1d 05h")]
    [InlineData(0.5, 10, "Ends in 29m 48s")]
    public void The_banner_counts_down_and_a_frame_is_drawn_only_when_its_text_changes(double hoursLeft, int frames, string text)
    {
        using var game = new SeenEvent(SeenEvent.Map);
        var host = game.Host;
        host.SetNow(new(game.Event.FinishDate.AddHours(-hoursLeft).Ticks, TimeSpan.Zero));
        host.Advance(1.5);
        var drawn = host.FramesDrawn;

        host.Rest(10);

        Assert.Equal(frames, host.FramesDrawn - drawn);
        Assert.Equal(["Castle trail", text, "Play"], game.TextsIn(host.Find<LiveOpsBannerView>()!));
    }

    [Fact]
    public void Clicked_during_the_download_it_says_why_it_must_wait_and_then_opens_the_event()
    {
        // The server's gate waits for this task, so the resource pack stays on its way until the
        // test calls SetResult.
        var download = new TaskCompletionSource();
        using var game = new SeenEvent(SeenEvent.Map, setUpServer: server => server.Spoil = (request, reply) =>
        {
            if (request.Path.Contains("/resources")) server.Gate = download.Task;
            return reply;
        });
        var host = game.Host;

        host.Stage.Get<WebAccess>().IsReachable = false;
        game.ClickBanner();
        Assert.Equal("no_internet_popup", host.WaitFor<LumoPopupController>().ScreenId);
        host.Tap("Sheet/Button");
        host.WaitFor<MainScreenViewController>();

        host.Stage.Get<WebAccess>().IsReachable = true;
        game.ClickBanner();
        host.WaitFor<LoadingScreen>();
        // Released only after the loading screen was seen; otherwise the download could end before
        // that screen appears.
        download.SetResult();
        host.Await(() => game.Event.IsInitialized);
        host.WaitFor<LiveOpsEventTutorialPopUpVc>();

        // Returning to the main screen brings the banner back with its download done, so the
        // reported states are "loading" and then "ready".
        host.Do(game.Module.OpenStartScreen);
        host.WaitFor<MainScreenViewController>();
        Assert.Equal(["loading", "ready"], game.Sent("liveops_show_banner", "state"));
    }

    [Fact]
    public void An_event_that_ends_while_the_player_waits_for_it_is_not_opened_any_more()
    {
        var download = new TaskCompletionSource();
        using var game = new SeenEvent(SeenEvent.Map, setUpServer: server => server.Spoil = (request, reply) =>
        {
            if (request.Path.Contains("/resources")) server.Gate = download.Task;
            return reply;
        });
        game.ClickBanner();
        game.Host.WaitFor<LoadingScreen>();

        // The time runs out while the pack is still held back, and the short advance lets the game
        // notice it. The download then succeeds, yet the waiting player gets the closing popup
        // instead of the event. Its id starts with "nothing" because no level was won.
        game.Host.SetNow(new(game.Event.FinishDate.AddHours(1).Ticks, TimeSpan.Zero));
        game.Host.Advance(0.5);
        download.SetResult();
        game.Host.Await(() => game.Event.IsInitialized);

        Assert.Equal("nothing_finished_event_popup", game.Host.WaitFor<EventFinishedPopUpVc>().ScreenId);
        game.Host.WaitFor<MainScreenViewController>();
    }

    [Fact]
    public void Clicked_with_a_pack_that_was_refused_it_says_that_something_went_wrong()
    {
        // The replacement is a readable pack with the expected entry name, but the sequence in it
        // has no levels. This tests the refusal of content, not a failed download.
        using var game = new SeenEvent(SeenEvent.Map, setUpServer: server => server.Spoil = (request, reply) =>
            request.Path.Contains("/levels/") ? new(QZRPackageWriter.Pack([("LiveOpsSequence", "{}"u8.ToArray())])) : reply);
        var host = game.Host;
        // A click before the packs have arrived would meet the loading screen instead of the
        // refusal.
        host.Await(() => game.Event.InitState.HasFlag(InitState.download_packs));
        game.ClickBanner();

        var alert = host.WaitFor<LumoPopupController>();
        Assert.Equal(
            ["Something went wrong", "Please try again later.", "OK"],
            alert.GetView().GetAllBelow<Caption>().Select(caption => caption.Text));
        Assert.Equal(["g_event_smth_wrong"], game.Sent("liveops_popup_open", "type"));
        host.Tap("Sheet/Button");
        host.WaitFor<MainScreenViewController>();

        // The refusal lasts: a second click brings the alert again, and Escape closes it as the
        // button does.
        game.ClickBanner();
        host.WaitFor<LumoPopupController>();
        host.Type(Key.Escape);
        host.WaitFor<MainScreenViewController>();
    }

    /// <summary>
    /// The level count decides the start of the popup's id: 12 wins all, 5 a part and 0 nothing. A
    /// full win shows the awards, one medal for a map and one numbered square per postcard.
    /// Anything less shows the event's icon instead.
    /// </summary>
    [Theory]
    [InlineData(SeenEvent.Map, 12, "all", "medal-gold")]
    [InlineData(SeenEvent.Postcards, 12, "all", "1 square-bronze 2 square-silver 3 square-gold")]
    [InlineData("postcards-2", 12, "all", "4 square-bronze 5 square-silver 6 square-gold")]
    [InlineData("winter-map", 5, "partially", "icon-winter-map")]
    [InlineData(SeenEvent.Postcards, 0, "nothing", "icon-postcards-1")]
    public void The_closing_popup_shows_what_was_won_and_makes_room_for_the_next_banner(string look, int levels, string status, string pictures)
    {
        using var game = new SeenEvent(look);
        var host = game.Host;
        var ended = game.Event;

        game.Win(levels);
        host.SetNow(new(ended.FinishDate.AddHours(1).Ticks, TimeSpan.Zero));
        var popup = host.WaitFor<EventFinishedPopUpVc>();

        Assert.Equal($"{status}_finished_event_popup", popup.ScreenId);
        // The "rays" picture is left out of the comparison. An image without a picture would add
        // an empty name, and so a stray space, and fail the test.
        Assert.Equal(pictures, string.Join(' ', popup.Object.GetAllBelow<Image>().Select(image => image.Picture?.Name).Where(name => name != "rays")));
        host.Type(Key.Escape);
        // Closing the popup must lead to the event with the next id, with its banner active.
        host.Until(() => host.Find<LiveOpsBanner>() is { State: BannerState.Active } && game.Event.Id == ended.Id + 1);
        Assert.Equal(["ok"], game.Sent("liveops_popup_close", "action"));
    }

    [Theory]
    [InlineData(SeenEvent.Map)]
    [InlineData(SeenEvent.Postcards)]
    [InlineData("postcards-2")]
    public void A_won_event_without_award_pictures_closes_all_the_same(string look)
    {
        // The cast gives access to Clear, which works only while a real list lies behind the
        // property; an array would throw here.
        using var game = new SeenEvent(look);
        ((IList<QualityAward>)game.Event.BundleData!.QualityAwards).Clear();

        game.Win(12);

        Assert.Contains("Event completed!", game.TextsIn(game.Host.WaitFor<EventFinishedPopUpVc>()));
    }

    /// <summary>
    /// The limit is inclusive: exactly two days after the end the popup is still due, and one
    /// second later it is not.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void The_closing_popup_is_due_for_two_days(int secondsLate, bool isDue)
    {
        using var game = new SeenEvent(SeenEvent.Map);
        var ended = game.Event;
        game.Open<LiveOpsMapScreenVc>();
        game.Win(12);
        game.Host.SetNow(new(ended.FinishDate.AddDays(2).AddSeconds(secondsLate).Ticks, TimeSpan.Zero));

        var provider = new LiveOpsStartScreenPopupProvider(game.Module, () => { });

        Assert.Equal(isDue, game.Host.Do(provider.IsNeedToShowPopup));
        // Once the popup is no longer due, the ended event has also stopped being the current one.
        // IsNeedToShowPopup has to run first, as it does in the line above.
        Assert.Equal(isDue, game.Module.CurrentEvent == ended);
    }

    [Fact]
    public void An_event_that_ran_out_before_its_banner_was_shown_does_not_block_the_next()
    {
        using var game = new SeenEvent(SeenEvent.Map);
        var missed = game.Event;
        game.Open<LiveOpsMapScreenVc>();
        // Opening the map needed a banner, so its mark is taken out of the progress afterwards to
        // get an event whose banner was never seen.
        missed.Progress.CustomValues.RemoveAll(value => value.Key == LiveOpsEventProgress.BannerShown);
        game.Host.SetNow(new(missed.FinishDate.AddHours(1).Ticks, TimeSpan.Zero));
        game.Host.Advance(1.5);

        game.Leave();

        game.Host.Until(() => game.Host.Find<LiveOpsBannerView>()?.Event?.Id == missed.Id + 1);
        // No closing popup may appear for the missed event, so no window is on top.
        Assert.Null(game.Module.WindowsManager.GetTop());
    }
}
