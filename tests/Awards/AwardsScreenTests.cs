/*
 * Opens the awards screen in a headless host and checks what the player sees, what is reported and
 * what is given back on closing. Each test makes its own world, so that device, settings and
 * replies can be chosen before Start; it then adds progress or awards, calls Open, acts through
 * taps, drags or passing time, and reads the cells. Cells finds those in the loaded scenes, also
 * outside the view, while CellsInView keeps those whose centre lies in the page area.
 */
using System.Numerics;
using Corvane.Awards;
using Corvane.Core;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class AwardsScreenTests
{
    [Theory]
    [InlineData(true, "done")]
    [InlineData(true, "escape")]
    [InlineData(true, "beside")]
    [InlineData(true, "game")]
    [InlineData(false, "done")]
    [InlineData(false, "escape")]
    public void Every_way_out_closes_the_scene_once_and_gives_the_pictures_back(bool isTablet, string way)
    {
        using var world = new AwardsWorld(isTablet).Start();
        var host = world.Host;
        world.Progress(2024, 3, 31);
        Open(world);
        var cup = Cells(world)[0].Picture.Icon.Picture!;
        // Taken before the first tap, so that the second one hits the same place even when the
        // scene is already closing.
        var done = host.PlaceOf(host.Find("Done"));

        // Leaving twice must count once: the second round may add neither a sound, an action nor
        // another closing.
        for (var i = 0; i < 2; i++)
        {
            if (way == "escape") host.Type(Key.Escape);
            else if (way == "game") host.Do(world.ExitRequested!);
            else host.Tap(way == "done" ? done : new(5, 5));
        }
        // A tablet has closed the scene by now, while a phone still needs some of the time that
        // passes next.
        Assert.Equal(isTablet, world.Heard.Contains("closed"));
        host.Advance(0.5);

        // The entry skipped is "migrate", which is heard before the scene opens. The exact list
        // proves both the order and that nothing is heard twice.
        Assert.Equal(["opened", "click", "closing", "closed"], world.Heard.Skip(1));
        Assert.Equal(["back"], Actions(world));
        Assert.Single(world.Sent("g_awards_open"));
        // The cup is gone only when its last holder has released it, so this fails if any cell
        // keeps its share.
        Assert.True(cup.IsGone && !host.Stage.Scenes.IsLoaded(AwardsScene.SceneName));
    }

    [Fact]
    public void A_month_to_come_is_listed_only_with_progress()
    {
        using var world = new AwardsWorld().Start();
        world.Host.SetNow(new(2026, 3, 14, 9, 30, 0, TimeSpan.Zero));
        // With the date at 14 March 2026, December is past and March is current, so both are
        // listed without progress. April and January 2027 are to come and empty; May is to come
        // but has a day. January also shows that the year counts, not just the month.
        foreach (var (year, month, days) in new[] { (2025, 12, 0), (2026, 3, 0), (2026, 4, 0), (2026, 5, 1), (2027, 1, 0) }) world.Progress(year, month, days);
        Open(world);
        Assert.Equal(["December", "March", "May"], Cells(world).Select(cell => cell.Title.Text).Order());
    }

    [Fact]
    public void The_trophy_of_an_event_without_a_text_has_a_general_title()
    {
        using var world = new AwardsWorld().Start();
        var unknown = new AwardEvent { localization_key = "liveops_awards_events_unknown" };
        Assert.Equal(["Castle trail", "Event trophy"], world.Host.Do(() => new[] { AwardsWorld.Trophy(1), unknown }.Select(world.Awards.Texts.GetAwardLocalized).ToList()));
    }

    [Fact]
    public void A_jump_over_a_tab_reports_both_and_marks_only_the_last_as_seen()
    {
        using var world = new AwardsWorld().Start();
        world.Progress(2024, 3, 31);
        world.Grant(AwardsWorld.Trophy(11));
        world.Grant(new AwardAchievement { id = "a", state = AwardState.Wait, WithGift = true, localization_key = "newloop_stage", RequiredValue = 5, resource_id = "dc_award_1" });
        var screen = Open(world);
        // The tab that opens first counts as seen at once, so its badge is empty although it holds
        // a cup.
        Assert.Equal(["", "1", "1"], Badges());

        world.Host.Tap("Achievements/Text");
        world.Host.Advance(0.5);
        // Tapping the tab that is already open must report nothing more.
        world.Host.Tap("Achievements/Text");

        Assert.Equal(["events", "achievements"], Actions(world));
        // Events was only passed on the way to achievements, so it is reported but keeps its
        // badge.
        Assert.Equal(["", "1", ""], Badges());
        var cell = Assert.Single(CellsInView(world));
        Assert.Equal(("Stage 5", true, true, false), (cell.Title.Text, cell.Claim.Active, cell.Gift.Active, cell.Bar.Object.Active));

        IEnumerable<string> Badges() => screen.Selector.Items.Children.Select(item => item.Get<Ui.SegmentedControlsItem>()!.CounterText).Select(count => count.IsActive ? count.Text : "");
    }

    [Theory]
    [InlineData(true, "events")]
    [InlineData(false, "")]
    public void A_swipe_turns_the_tab_only_where_the_settings_allow_it(bool isEnabled, string reported)
    {
        using var world = new AwardsWorld();
        world.Settings = world.Settings with { EnabledSwipes = isEnabled };
        world.Start().Progress(2024, 3, 31);
        Open(world);

        // Dragging left by 550 brings in the tab that follows, which is events.
        world.Host.Drag(new(800, 400), new(250, 400));
        world.Host.Advance(1);

        Assert.Equal(reported, string.Join(' ', Actions(world)));
        // No trophy was granted, so the events tab is empty: no cell in view means that the tab
        // has turned.
        Assert.Equal(isEnabled, CellsInView(world).Count == 0);
    }

    [Fact]
    public void A_trophy_waits_with_a_spinner_until_its_package_comes_and_only_a_postcard_has_a_frame()
    {
        using var world = new AwardsWorld();
        world.Settings = world.Settings with { Options = ActiveOptions.Events };
        world.Spoil = (_, _) => LocalServer.Reply.NotFound;
        world.Host.Expect("11002");
        // Ids 3 and 13 belong to different packages, so both have to arrive before the last check
        // holds.
        world.Start().Grant(AwardsWorld.Trophy(3), AwardsWorld.Trophy(13, AwardFrameType.Gold, received: 20241201000000));
        var screen = Open(world);
        Assert.False(screen.Selector.IsActive);
        Assert.All(Cells(world), cell => Assert.True(cell.Picture is { Spinner.Active: true, Icon.Picture: null, Frame.Picture: null }));

        world.Spoil = (_, reply) => reply;
        // Just past the first retry, which comes 30 seconds after the failure.
        world.Host.Advance(31);

        // The later award comes first although it was granted second. Its received value
        // 20241201000000 reads as 1 December 2024, and it alone was given a frame type.
        Assert.Equal([("1 Dec 2024", "square-gold"), ("15 Mar 2024", null)], Cells(world).Select(cell => (cell.Note.Text, cell.Picture.Frame.Picture?.Name)));
        Assert.All(Cells(world), cell => Assert.True(cell.Picture is { Spinner.Active: false, Icon.Picture: not null }));
    }

    [Fact]
    public void The_latest_cups_are_asked_for_first_and_appear_when_a_retry_has_brought_them()
    {
        using var world = new AwardsWorld();
        var host = world.Host;
        var answers = new TaskCompletionSource();
        using var server = new LoopbackServer(new ShippedContent(new(world.ContentFolder)));
        host.Stage.Get<WebAccess>().Addresses["content"] = server.Url;
        world.Start();
        // The coordinator's answer has to be stored before the gate and the failures are set, or
        // it would be held up with the cups. Taking its request off the queue lets the counts
        // below start from zero.
        host.Await(() => File.Exists(Path.Combine(host.UserFolder, "tamlo_cache", "coord")));
        server.Next();
        server.Gate = answers.Task;
        server.Spoil = (_, _) => new(Status: 503);
        for (var month = 1; month <= 6; month++) world.Progress(2024, month, 1);
        Open(world);
        // Six cups are wanted but four requests go out while the gate is shut. They are for months
        // 3 to 6, so the two oldest wait for a free place.
        host.Await(() => server.Waiting == 4);
        Assert.Equal(["3", "4", "5", "6"], Enumerable.Range(0, 4).Select(_ => server.Next().Headers["x-lumo-resource-id"]![^1..]).Order());

        answers.SetResult();
        // The four requests were taken off the queue above, so these two are for the remaining
        // cups. They have to arrive before the server is mended.
        host.Await(() => server.Waiting == 2);
        server.Spoil = (_, reply) => reply;
        // Answers come over a real connection while retries wait for the host's time, so each look
        // also moves that time on by a second.
        host.Await(() =>
        {
            host.Advance(1);
            return Cells(world).TrueForAll(cell => cell.Picture is { Spinner.Active: false, Icon.Picture: not null });
        });
    }

    [Fact]
    public void A_reused_cell_never_shows_the_picture_before()
    {
        using var world = new AwardsWorld().Start();
        world.Progress(2024, 3, 31);
        Open(world);
        var cell = Cells(world)[0];
        var (may, june) = (Look(5), Look(6));

        world.Host.Do(() => cell.SetData(may));
        // The old picture must go as soon as new data is set, not when the next picture arrives.
        Assert.Null(cell.Picture.Icon.Picture);
        Picture? mayCup = null, juneCup = null;
        // June replaces May before May's cup has been seen to arrive. The test asks for both cups
        // itself, so that May still loads after the cell has turned away from it.
        world.Host.Do(() =>
        {
            cell.SetData(june);
            world.Awards.Cups.ProvideCupSprite("dc_award_5", cup => mayCup = cup);
            world.Awards.Cups.ProvideCupSprite("dc_award_6", cup => juneCup = cup);
        });
        world.Host.Advance(1);
        // This gives back the test's own share. May's cup is gone afterwards only if the cell has
        // given up its share too.
        world.Awards.Cups.ReleaseCupSprite(mayCup);

        Assert.Same(juneCup, cell.Picture.Icon.Picture);
        Assert.True(mayCup!.IsGone);

        static AwardLook Look(int month) => new(new AwardChallenge { resource_id = $"dc_award_{month}" }, "", IsLocked: false);
    }

    [Theory]
    [InlineData(true, "en")]
    [InlineData(false, "ar")]
    public void Twenty_years_scroll_through_few_rows_without_gaps_or_spinners_while_the_window_changes(bool isTablet, string language)
    {
        using var world = new AwardsWorld(isTablet).Start();
        var host = world.Host;
        host.Do(() => world.Texts.SetLanguage(language));
        // Month 0 is January 2005 and month 239 is December 2024. The days run through 0 to 44, so
        // empty months and numbers beyond a month's length both occur.
        for (var month = 0; month < 240; month++) world.Progress(2005 + month / 12, month % 12 + 1, month * 7 % 45);
        var tab = Open(world).Object.GetBelow<AwardsTabChallenges>()!;
        var list = tab.List;
        Assert.Equal(("2024", false), (list.CellAt(1)!.Get<Caption>()!.Text, tab.Line.Active));
        (int Width, int Height)[] sizes = [(1280, 800), (390, 844), (844, 390), (1920, 1080), (700, 1000)];

        // Three ways of scrolling take turns: the wheel, a quick drag of 0.06 seconds and a slow
        // one of 0.4. A resize follows at steps 3, 7, 11 and so on; as 3 and 4 share no factor, it
        // comes after each of the three in turn.
        for (var step = 0; list.ScrollPosition < list.ScrollLength - 1; step++)
        {
            Assert.True(step < 200, "The end is never reached.");
            var middle = host.PlaceOf(list.Object);
            if (step % 3 == 0) host.Wheel(middle, -5);
            else host.Drag(middle - new Vector2(0, 80), middle + new Vector2(0, 80), seconds: step % 3 == 1 ? 0.06 : 0.4);
            if (step % 4 == 3) host.Resize(sizes[step / 4 % sizes.Length].Width, sizes[step / 4 % sizes.Length].Height);
            // The view is checked in each of ten frames, since a gap or a missing picture may last
            // for just one.
            for (var frame = 0; frame < 10; frame++)
            {
                host.Advance();
                AssertViewIsFilled(list);
                Assert.All(Cells(world), cell => Assert.NotNull(cell.Picture.Icon.Picture));
            }
        }

        Assert.True(tab.Line.Active);
        Assert.Contains(CellsInView(world), cell => cell.Picture.Look!.Pictured is AwardChallenge { Year: 2005, Month: 1 });
        // The 240 months must not make 240 rows: at most 16 exist, which shows that rows are used
        // again.
        Assert.InRange(list.View.Content.Children.Count, 1, 16);
    }

    [Fact]
    public void A_cabinet_that_cannot_be_shown_is_closed_again()
    {
        using var world = new AwardsWorld().Start();
        world.Host.Expect("out of order");
        world.Host.Do(() => world.Awards.Scene.OpenAwardsScene());
        // The template can be replaced only in this gap. Initialize sets the manager's templates,
        // so an earlier change would be lost, and a later one would miss the window, which is
        // already made.
        world.Host.Until(() => world.Host.Find<WindowsManager>() is { IsInitialized: true });
        var broken = new UiTemplate(typeof(AwardsScreenVc), _ => throw new InvalidOperationException("out of order"));
        world.Host.Find<WindowsManager>()!.Templates.ReplaceViewController<AwardsScreenVc>(broken, isTablet: true);
        world.Host.Advance(1);
        Assert.Equal(["migrate", "closed"], world.Heard);
        // The failed opening must not stand in the way of the next, which has to show the screen.
        Open(world);
    }

    /// <summary>
    /// Walks down the active rows from the top, where reached is the lower edge of what is covered
    /// so far. In a view from 600 to 0, a row from 650 to 500 moves it to 500, and the next row
    /// must begin at 499.5 or higher.
    /// </summary>
    static void AssertViewIsFilled(CellList list)
    {
        var view = list.Object.Bounds;
        var content = list.View.Content.BoundsIn(list.Object);
        // Content that is shorter than the view or pulled away from its edge leaves room that no
        // row has to fill, so the nearer edge counts.
        var reached = Math.Min(view.Max.Y, content.Max.Y);
        foreach (var row in list.View.Content.Children.Where(row => row.Active).Select(row => row.BoundsIn(list.Object)).OrderByDescending(row => row.Max.Y))
        {
            Assert.True(row.Max.Y >= reached - 0.5f, "There is a gap above a row.");
            reached = row.Min.Y;
        }
        Assert.True(reached <= Math.Max(view.Min.Y, content.Min.Y) + 0.5f, "There is a gap below the rows.");
        Assert.All(list.Object.GetAllBelow<AwardCell>().Select(cell => cell.Object.BoundsIn(list.Object)), cell => Assert.True(cell.Min.X >= view.Min.X && cell.Max.X <= view.Max.X));
    }

    static AwardsScreenVc Open(AwardsWorld world)
    {
        // Asks twice, as a double click would; Single below then proves that just one screen was
        // made.
        for (var clicks = 0; clicks < 2; clicks++) world.Host.Do(() => world.Awards.Scene.OpenAwardsScene());
        world.Host.Advance(1);
        return Assert.Single(world.Host.Stage.Scenes.FindAll<AwardsScreenVc>());
    }

    static List<AwardCell> Cells(AwardsWorld world) => world.Host.Stage.Scenes.FindAll<AwardCell>();

    static List<AwardCell> CellsInView(AwardsWorld world)
    {
        // The centre decides, so a cell that is cut by the edge counts when at least its middle is
        // inside.
        var view = world.Host.Find<AwardsScreenVc>()!.Pages.Object;
        return Cells(world).FindAll(cell => view.Bounds.Contains(cell.Object.BoundsIn(view).Center));
    }

    static IEnumerable<string> Actions(AwardsWorld world) => world.Sent("g_awards_action").Select(sent => (string)sent["action"]!);
}
