/*
 * Plays the map event inside the whole game, with clicks, keys, wheel and drags, and checks what
 * is seen and reported. SeenEvent starts the game at its menu; Win reports levels as complete
 * straight to the event, Open clicks the banner and waits for a window, and Leave goes back to the
 * menu. The order of these calls matters, since a test chooses whether progress arrives before the
 * map opens or while it is there. Tests of a restart hand one folder to two games in turn, the
 * first disposed before the second starts.
 */
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Ui;
using SkiaSharp;

namespace Corvane.Tests;

public class MapScreenTests
{
    [Fact]
    public void A_stages_last_level_brings_its_medal_opens_the_bridge_and_hands_over_to_the_next_level()
    {
        using var game = new SeenEvent(SeenEvent.Map);
        var host = game.Host;
        // Three levels are reported without play, so level 4, the last of its stage, is the
        // current one and can be played for real.
        game.Win(3);
        game.Open<LiveOpsMapScreenVc>();

        host.Tap("Level 4");
        host.WaitForDeal();
        host.Do(() => host.Get<DealFlow>().ForceWin());
        host.WaitFor<LiveOpsWinScreenVc>();
        host.Advance(3);
        host.Tap("common_continue");

        var popup = host.WaitFor<EventRewardPopUpVc>();
        var map = host.Find<MapController>()!;
        Assert.Equal("medal-bronze", host.Find("Medal/Square/Picture").Get<Image>()!.Picture!.Name);
        Assert.Contains("Bronze is yours!", game.TextsIn(popup));
        // The level is won by now, but the map behind the popup still shows it as current: its
        // change waits until the reward is claimed.
        Assert.Equal("xxxC........", game.MapStates);

        game.Claim();
        // The order is popup gone, medal flown, bridge open. The badge must still be there at the
        // first step and be gone at the last.
        host.Until(() => !popup.IsActive);
        Assert.True(map.Levels[3].Badge.IsActive, "The medal flies only when the popup has gone.");
        host.Until(() => map.StageBridges[0].IsUnlocked);
        Assert.False(map.Levels[3].Badge.IsActive);
        host.Type(Key.Escape);
        host.WaitFor<LiveOpsMapScreenVc>();

        Assert.Equal("xxxxC.......", game.MapStates);
        host.Tap("Level 5");
        host.WaitForDeal();
        Assert.Equal(game.Levels[4].LevelId, $"{host.Get<GamesManager>().Game!.LevelNumber}");
    }

    /// <summary>
    /// Level 8 ends a stage and brings a medal by itself. Levels 2 and 6 don't, so the test adds a
    /// reward of three hints for them, which the popup shows as +3.
    /// </summary>
    [Theory]
    [InlineData(8, "medal-silver", "xxxxxxxxC...")]
    [InlineData(2, null, "xxC.........")]
    [InlineData(6, null, "xxxxxxC.....")]
    public void A_reward_that_was_not_seen_comes_once_after_a_restart(int levels, string? medal, string states)
    {
        using var folder = new TempFolder();
        using (var before = new SeenEvent(SeenEvent.Map, folder.Path))
        {
            // The first Win marks the earlier rewards as seen, so that only the one of the last
            // level is left over for the next start.
            before.Win(levels - 1);
            if (medal == null) before.Event.Implementation.LevelsProgress.Rewards.Add(new("hint", levels, 3));
            before.Win(levels, isRewardSeen: false);
        }
        using var game = new SeenEvent(SeenEvent.Map, folder.Path);

        var popup = game.Open<EventRewardPopUpVc>();
        if (medal == null) Assert.Contains("+3", game.TextsIn(popup));
        else Assert.Contains(popup.Object.GetAllBelow<Image>(), image => image.Picture?.Name == medal);
        game.Host.Type(Key.Escape);
        game.Host.WaitFor<LiveOpsMapScreenVc>();

        Assert.Equal(states, game.MapStates);
        Assert.True(game.Sees(game.Host.Find($"Level {levels + 1}")));
        game.Leave();
        game.Open<LiveOpsMapScreenVc>();
        Assert.Equal(states, game.MapStates);
        // The marker of the current level changes its size over time, so the test waits for a
        // moment when it is large instead of reading it once.
        game.Host.Until(() => game.Host.Find($"Level {levels + 1}/Current").Scale.X > 1.1f, seconds: 1);
        // Escape on the popup is reported as a claim and leaving the map as back. A reward shown
        // again on the second visit would keep the map from being reached.
        Assert.Equal(["claim", "back"], game.Sent("liveops_popup_close", "action"));
    }

    [Fact]
    public void The_tutorial_opens_by_itself_once_and_reports_its_pages_once()
    {
        using var game = new SeenEvent(SeenEvent.Map);
        var host = game.Host;

        // ClickBanner is used here because Open marks the tutorial as completed before it clicks.
        game.ClickBanner();
        var tutorial = host.WaitFor<LiveOpsEventTutorialPopUpVc>();
        host.Wheel(host.PlaceOf(tutorial.Pages.Object), -1);
        host.Advance(0.5);
        // After the wheel has turned a page, Escape goes one page back and doesn't close the
        // tutorial, so it is at page 0 again.
        host.Type(Key.Escape);
        host.Advance(0.5);
        Assert.Equal(0, tutorial.Pages.Pager.Page);
        LeafThrough();

        host.Tap("Header/Bar/info");
        host.WaitFor<LiveOpsEventTutorialPopUpVc>();
        host.Type(Key.Escape);
        host.WaitFor<LiveOpsMapScreenVc>();
        game.Leave();
        game.ClickBanner();
        // Gives a tutorial that wrongly opens a second time the chance to appear before the top
        // window is checked.
        host.Advance(1);

        Assert.IsType<LiveOpsMapScreenVc>(game.Module.WindowsManager.GetTop());
        // Pages were seen several times, by wheel, by button and through the info button, yet each
        // step is in the list once.
        Assert.Equal(["1", "2", "3", "3.1", "3.2", "3.3"], game.Sent("liveops_onboarding", "step"));

        void LeafThrough()
        {
            foreach (var label in (string[])["Next", "Next", "Got it"])
            {
                Assert.Equal([label], game.TextsIn(tutorial.ActiveButton));
                host.Tap(tutorial.ActiveButton.Object);
                host.Advance(0.5);
            }
            host.WaitFor<LiveOpsMapScreenVc>();
        }
    }

    [Fact]
    public void Wheel_and_drag_reach_both_ends_and_resizing_keeps_the_place_but_shows_no_locked_land()
    {
        using var game = new SeenEvent(SeenEvent.Map);
        var host = game.Host;
        // Five wins make level 6 the current one, in the second stage, so the bridge at index 1 is
        // still locked.
        game.Win(5);
        host.Do(() => game.Event.SetLevelProgress(game.Levels[5].LevelId, 0.25f));
        var map = game.Open<LiveOpsMapScreenVc>().MapController;
        Assert.Equal(0.25f, map.Levels[5].ProgressBar.LoadingBar.Amount);
        var place = map.ScrollRect.Position.Y;

        foreach (var (width, height) in new[] { (500, 900), (1920, 700), (1280, 800) })
        {
            host.Resize(width, height);
            host.Advance(0.2);
            // The locked bridge's upper edge may be at most one unit below the top of the view, or
            // the land behind it would show.
            Assert.True(map.StageBridges[1].Object.BoundsIn(map.Object).Max.Y > map.Object.Bounds.Max.Y - 1);
            Assert.True(game.Sees(map.Levels[5].Object));
        }
        // The last size in the list is the one the game started with, which is why the first
        // position must come back.
        Assert.Equal(place, map.ScrollRect.Position.Y, 0.001f);

        // The limit holds for resizing and not for the player: the wheel reaches level 12 beyond
        // the locked bridge.
        host.Wheel(new(200, 400), 20);
        host.Advance(1);
        Assert.True(game.Sees(map.Levels[11].Object));
        for (var i = 0; i < 3; i++) host.Drag(new(200, 50), new(200, 650));
        host.Advance(2);
        Assert.True(game.Sees(map.Levels[0].Object));
    }

    /// <summary>
    /// The numbers lie around the end of the second stage: just before its last level, just after
    /// it, and one level into the third.
    /// </summary>
    [Theory]
    [InlineData(7)]
    [InlineData(8)]
    [InlineData(9)]
    public void A_resized_map_shows_what_it_would_open_with_until_the_player_scrolls(int won)
    {
        using var game = new SeenEvent(SeenEvent.Map);
        var host = game.Host;
        host.Resize(1920, 1000);
        host.Advance(0.2);
        game.Win(won);
        var map = game.Open<LiveOpsMapScreenVc>().MapController;

        foreach (var (width, height) in new[] { (960, 500), (1366, 400), (1920, 1000) })
        {
            host.Resize(width, height);
            host.Advance(0.2);
            Assert.True(game.Sees(map.Levels[won].Object));
            // Taken after the resize and compared with a fresh opening at the same size, so both
            // ways of finding the place must agree.
            var place = map.ScrollRect.Position.Y;
            game.Leave();
            game.Open<LiveOpsMapScreenVc>();
            Assert.Equal(place, map.ScrollRect.Position.Y, 0.001f);
        }

        // From here on the player's own scrolling counts: the map stays at its lower end, position
        // 0, and doesn't return to the current level.
        host.Wheel(new(200, 400), -20);
        host.Advance(1);
        host.Resize(960, 500);
        host.Advance(0.2);
        Assert.Equal(0, map.ScrollRect.Position.Y, 0.001f);
    }

    [Theory]
    [InlineData(480)]
    [InlineData(700)]
    [InlineData(1000)]
    public void The_goal_is_clear_of_the_title_beside_the_last_level(int height)
    {
        using var game = new SeenEvent(SeenEvent.Map);
        game.Win(11);
        game.Host.Resize(1280, height);
        game.Host.Advance(0.2);
        var screen = game.Open<LiveOpsMapScreenVc>();

        Assert.True(game.Sees(screen.MapController.Levels[11].Object));
        // Y grows upwards, so the goal's upper edge has to be below the top of the screen less the
        // header's height, with one unit to spare for rounding.
        Assert.True(game.Host.Do(() => game.Host.Find("Goal").BoundsIn(screen.Object).Max.Y < screen.Object.Bounds.Max.Y - screen.Header.Height + 1));
    }

    [Theory]
    [InlineData(SeenEvent.Map)]
    [InlineData(SeenEvent.Postcards)]
    public void Opening_and_closing_twenty_times_leaves_no_objects_and_nothing_moving(string look)
    {
        using var game = new SeenEvent(look);
        game.Win(5);
        // The first visit comes before the count, so objects that are made once and kept are not
        // taken for a leak.
        Visit();
        var objects = CountObjects();

        for (var i = 0; i < 20; i++) Visit();

        Assert.Equal(objects, CountObjects());
        game.Host.Advance(1);
        // After a second to settle, three more seconds without a new frame show that no animation
        // is left running.
        var drawn = game.Host.FramesDrawn;
        game.Host.Advance(3);
        Assert.Equal(drawn, game.Host.FramesDrawn);

        void Visit()
        {
            game.Open<LiveOpsEventScreenBase>();
            game.Leave();
        }

        int CountObjects() => Count(game.Host.Stage.Scenes.Lasting.Root) + Count(game.Host.Stage.Scenes.Active.Root);

        // Counts the object itself and all below it: a root with two leaves gives 3.
        static int Count(SceneObject at) => 1 + at.Children.Sum(Count);
    }

    [Fact]
    public void The_picture_of_a_whole_map_is_painted_before_any_frame_needs_it()
    {
        using var window = new SKNoDrawCanvas(1280, 800);
        using var game = new SeenEvent("winter-map", canvas: window);
        // Without a canvas no frame can paint the picture on the way, so it has to become ready by
        // itself.
        game.Host.Canvas = null;

        var screen = game.Open<LiveOpsMapScreenVc>();
        var picture = screen.MapController.Background.Object.GetBelow<Image>()!.Picture!;
        game.Host.Await(() => picture.IsPaintedAhead);
    }

    [Fact]
    public void The_short_celebration_finishes_the_level_and_opens_its_bridge_with_the_input_on()
    {
        using var game = new SeenEvent(SeenEvent.Map);
        game.Win(3);
        var screen = game.Open<LiveOpsMapScreenVc>();
        // The level is won while the map is open, and the call below goes straight to what follows
        // the popup. Level 5 is not current yet at the end, hence the dot after the fourth x.
        game.Win(4);
        game.Host.Do(screen.AfterShowRewardsPopup);
        game.Host.Until(() => screen.MapController.StageBridges[0].IsUnlocked);
        Assert.Equal("xxxx........", game.MapStates);
        Assert.True(screen.IsSubscribed);
    }

    [Fact]
    public void A_notch_pushes_the_header_down_and_leaves_the_map_behind_it()
    {
        using var game = new SeenEvent(SeenEvent.Map);
        var host = game.Host;
        host.Covered = (60, 0);
        var screen = game.Open<LiveOpsMapScreenVc>();
        // The window is 800 high and its top 60 are covered, so the button's middle has to be
        // below 740. The map's middle stays at 400, half the height, so it hasn't moved.
        Assert.InRange(host.PlaceOf(screen.Header.BackButton.Object).Y, 680, 710);
        Assert.Equal(400, host.PlaceOf(screen.MapController.Object).Y, 1f);
    }

    [Fact]
    public void A_change_of_language_reaches_the_events_texts_and_Arabic_mirrors_the_screen()
    {
        using var game = new SeenEvent(SeenEvent.Map);
        var host = game.Host;
        var screen = game.Open<LiveOpsMapScreenVc>();
        Assert.Equal(["Castle trail", "Ends in 4d 11h"], game.TextsIn(screen).TakeLast(2));

        host.Do(() => host.Get<ILocalizationController>().SetLanguage("de"));
        Assert.Equal(["Burgenweg", "Endet in 4\u00A0T 11\u00A0Std."], game.TextsIn(screen).TakeLast(2));
        Assert.True(host.PlaceOf(screen.Header.BackButton.Object).X < 100);

        host.Do(() => host.Get<ILocalizationController>().SetLanguage("ar"));
        host.Advance();
        // Mirrored from less than 100 at the left to more than 1180 in a window 1280 wide.
        Assert.True(host.PlaceOf(screen.Header.BackButton.Object).X > 1180);
        game.Leave();
        Assert.Contains("درب القلعة", game.TextsIn(host.Find<LiveOpsBannerView>()!));
    }

    /// <summary>
    /// Two levels leave nothing to show, four leave a reward that wasn't seen, and twelve win the
    /// event. An hour after the end the banner still opens the screen in any case, but the win
    /// screen needs one of the other two. After 49 hours even the unseen reward doesn't keep it
    /// open.
    /// </summary>
    [Theory]
    [InlineData(LiveOpsScreenPlacement.Banner, 1, 2, true)]
    [InlineData(LiveOpsScreenPlacement.WinScreen, 1, 2, false)]
    [InlineData(LiveOpsScreenPlacement.Banner, 49, 2, false)]
    [InlineData(LiveOpsScreenPlacement.WinScreen, 1, 4, true)]
    [InlineData(LiveOpsScreenPlacement.WinScreen, 49, 4, false)]
    [InlineData(LiveOpsScreenPlacement.WinScreen, 1, 12, true)]
    public void After_the_end_the_screen_stays_only_to_show_something(LiveOpsScreenPlacement from, int hoursLate, int levels, bool stays)
    {
        using var game = new SeenEvent(SeenEvent.Map);
        var host = game.Host;
        game.Open<LiveOpsMapScreenVc>();
        game.Win(levels, isRewardSeen: levels != 4);
        host.Do(game.Module.HideAllLiveOpsUi);
        host.SetNow(new(game.Event.FinishDate.AddHours(hoursLate).Ticks, TimeSpan.Zero));
        host.Advance(1.5);

        host.Do(() => game.Module.OpenLiveOpsEventScreen(from));
        host.Advance(1);

        Assert.Equal(stays, game.Module.WindowsManager.IsOpened<LiveOpsEventScreenBase>());
        // The time_end report belongs to a screen that closes itself, so one that stays must have
        // sent nothing.
        Assert.Equal(stays ? [] : ["time_end"], game.Sent("liveops_popup_close", "action"));
        Assert.Equal(!stays, host.Get<WindowsManager>().GetTop() is MainScreenViewController);
    }

    [Fact]
    public void An_event_that_ends_while_its_screen_opens_leaves_no_reward_over_the_main_screen()
    {
        using var game = new SeenEvent(SeenEvent.Map);
        var host = game.Host;
        game.Open<LiveOpsMapScreenVc>();
        game.Win(4, isRewardSeen: false);
        host.Do(game.Module.HideAllLiveOpsUi);
        host.Advance(1);

        host.Do(() => game.Module.OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner));
        // The clock passes the end right after the opening call, with no advance between, so the
        // event ends during the opening.
        host.SetNow(new(game.Event.FinishDate.AddSeconds(1).Ticks, TimeSpan.Zero));
        host.Advance(2);
        // The search may also find popups that are hidden, so the test asks whether one is shown.
        Assert.DoesNotContain(host.Stage.Scenes.FindAll<EventRewardPopUpVc>(), popup => popup.IsShown);
    }
}
