/*
 * Plays the daily calendar, its tutorial, the star's flight and the cup popups with simulated
 * taps, drags, wheel turns and keys. Each test builds its own DailyPlayer, whose host passes the
 * input on and lets time run only through calls such as Advance, Rest, Until and WaitFor, so a
 * result has to be waited for before it is checked. Unless a test sets the clock, today is 14
 * March 2026. Win solves a day and opens the calendar with a flying star, and AssertCentred checks
 * that the page shown rests in the middle of the window.
 */
using System.Numerics;
using Corvane.DailyChallenges;
using Corvane.Game.Menus;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Tests.DailyPlayer;

namespace Corvane.Tests;

/// <summary>The calendar and its popups, played with the mouse.</summary>
public sealed class CalendarTests
{
    /// <summary>
    /// Where the star starts, in shares of the window: 0.2 of a width of 1280 is the 256 pixels
    /// that the flight test expects.
    /// </summary>
    static readonly Box WinStar = Box.At(new(0.2f, 0.7f), new(0.1f, 0.16f));

    [Fact]
    public void Arrows_wheel_and_drag_turn_one_page_each_and_stop_at_the_ends()
    {
        using var player = new DailyPlayer();
        var (host, card) = (player.Host, player.OpenCalendar().Card);
        // A fixed position in the window, so it stays usable after Day 11 has moved away with its
        // page.
        var middle = host.PlaceOf(host.Find("Day 11"));
        (Action Turn, int Month)[] steps =
        [
            (() => host.Wheel(middle, -1), 3),
            (() => host.Tap("Card/Previous"), 2),
            (() => host.Wheel(middle, 1), 1),
            (() => host.Drag(middle, middle + new Vector2(30, 0)), 12),
            (() => host.Drag(middle, middle + new Vector2(400, 0)), 12),
            (() => host.Drag(middle, middle - new Vector2(800, 0)), 1),
            (() => host.Tap("Card/Next"), 2),
        ];
        foreach (var (turn, month) in steps)
        {
            turn();
            // The next input may come only when the page has stopped, or it would meet a turn
            // still under way.
            host.Until(() => !card.IsJumpActive);
            Assert.Equal(month, player.Page.Data!.Month.Month);
            AssertCentred(player);
        }
        // Turning to a past month selects its last open day, here the 28th.
        Assert.Equal(["Play 28 February"], TextsOf(card.PlayButton));
        // Seven steps give five events after the opening one, since the two that hit an end report
        // nothing. The wheel is reported as a swipe.
        Assert.Equal(
            ["2026_03 show_calendar", "2026_02 arrow_tap", "2026_01 swipe", "2025_12 swipe", "2026_01 swipe", "2026_02 arrow_tap"],
            player.Events("dc_calendar_month_show").Select(values => values.Replace("month=", "").Replace("by=", "")));
    }

    [Theory]
    [InlineData("tablet", false)]
    [InlineData("tablet", true)]
    [InlineData("phone", false)]
    public void A_tablet_keeps_its_orientation_until_the_page_rests_or_the_calendar_closes(string device, bool closes)
    {
        using var player = new DailyPlayer(host => host.Device.Options = new() { DeviceClass = device });
        var (host, card) = (player.Host, player.OpenCalendar().Card);
        var orientation = host.Get<OrientationProvider>();
        host.Do(() => card.MoveTo(0, CalendarMoving.arrow_tap));
        host.Advance();
        // One frame into the move a tablet is locked, while a phone may still turn.
        Assert.Equal(device == "phone", orientation.OrientationChangeAllowed);

        // Closing in the middle of a move has to lift the lock too, or the tablet would stay
        // locked outside the calendar.
        if (closes) host.Do(player.Module.WindowsManager.CloseAll);
        else host.Until(() => !card.IsJumpActive);
        host.Advance();
        Assert.True(orientation.OrientationChangeAllowed);
    }

    [Fact]
    public void The_last_open_day_is_selected_until_the_player_clicks_another_one_that_has_begun()
    {
        using var player = new DailyPlayer();
        // Solves the 12th, 13th and 14th, which leaves the 11th as the latest open day.
        player.Solve(March(12), 3);
        player.OpenCalendar();
        var host = player.Host;
        Assert.Equal(March(11), player.Selected);

        var fifth = host.PlaceOf(host.Find("Day 5"));
        // So short a drag still counts as a click and selects the 5th. The tap on the 15th, which
        // is still to come, and the new window size must then leave that selection alone.
        host.Drag(fifth, fifth + new Vector2(6, 3));
        host.Tap("Day 15");
        host.Resize(700, 1000);
        host.Advance(0.1);
        Assert.Equal(March(5), player.Selected);
        AssertCentred(player);
    }

    [Fact]
    public void An_open_calendar_follows_the_date_and_offers_no_day_that_has_not_begun()
    {
        using var player = new DailyPlayer();
        var calendar = player.OpenCalendar();
        var host = player.Host;
        // One second before midnight on 31 March, so the two seconds of rest carry the open
        // calendar into April and onto a new page.
        player.SetNow(March(31).AddDays(1).AddSeconds(-1));
        host.Rest(2);
        Assert.Equal(new(2026, 4, 1), player.Selected);

        // The clock may also jump back, and the selection has to follow it.
        player.SetNow(new(2025, 11, 20));
        host.Advance(0.1);
        Assert.Equal(new(2025, 11, 20), player.Selected);
        host.Tap("Card/Next");
        host.Until(() => !calendar.Card.IsJumpActive);
        host.Tap("Card/Play");
        host.Advance(1);
        // Play must have done nothing: the calendar is still subscribed and no start was reported.
        Assert.True(calendar.IsSubscribed);
        Assert.Empty(player.Events("dc_calendar_play"));
    }

    /// <summary>
    /// French writes only the first of a month as an ordinal, while German puts a point after every
    /// day number.
    /// </summary>
    [Theory]
    [InlineData("fr", 1, "1er avril")]
    [InlineData("fr", 21, "21 avril")]
    [InlineData("de", 1, "1. April")]
    public void A_day_is_written_as_its_language_does(string language, int day, string expected)
    {
        using var player = new DailyPlayer(host => host.Device.Language = language);
        player.SetNow(new(2026, 4, day, 12, 0, 0));
        player.Host.Rest(2);
        Assert.Contains(expected, player.BannerTexts);
    }

    [Theory]
    [InlineData("en-US", DayOfWeek.Sunday, "S M T W T F S")]
    [InlineData("de-DE", DayOfWeek.Monday, "Mo Di Mi Do Fr Sa So")]
    [InlineData("ar-EG", DayOfWeek.Saturday, "س ح ن ث ر خ ج")]
    public void Each_day_stands_below_its_weekday(string language, DayOfWeek first, string labels)
    {
        using var player = new DailyPlayer(host => (host.Device.Language, host.Device.FirstWeekday) = (language, first));
        player.OpenCalendar();
        var host = player.Host;
        var weekdays = host.Find("Weekdays");
        Assert.Equal(labels, string.Join(' ', TextsOf(weekdays)));
        // 14 March 2026 is a Saturday. Its label is child 6, 5 or 0 when the week begins on
        // Sunday, Monday or Saturday, and must share its column with Day 14, whichever way the
        // language runs.
        Assert.Equal(host.PlaceOf(weekdays.Children[DayOfWeek.Saturday - first]).X, host.PlaceOf(host.Find("Day 14")).X, tolerance: 1);
    }

    [Theory]
    [InlineData("en-US", 1280, 800)]
    [InlineData("ar-EG", 1280, 800)]
    [InlineData("en-US", 1900, 700)]
    public void The_light_covers_the_window_and_the_star_lands_on_its_cell_though_the_window_is_resized(string language, int width, int height)
    {
        using var player = new DailyPlayer(host => host.Device.Language = language);
        var host = player.Host;
        Win(player, March(2));
        var (mask, star) = (host.Find("StarFlight/Mask"), host.Find("FlyingStar"));
        // The starting place is not mirrored for Arabic: both languages begin at 256.
        Assert.Equal(256, host.PlaceOf(star).X, tolerance: 1);
        host.Advance(0.2);
        host.Resize(width, height);
        host.Advance(0.25);
        // The corners are shares of the window, so the mask's width times the window's width,
        // halved, is its radius in pixels. It has to reach the window's corner at (width, 0), give
        // or take a pixel.
        var radius = host.Do(mask.GetViewportCorners).Width * width / 2;
        Assert.True(radius >= Vector2.Distance(host.PlaceOf(mask), new(width, 0)) - 1);

        // Escape during the flight must neither strand the star nor close the calendar for good:
        // the star still ends on the cell of Day 2, at its place after the resize.
        host.Type(Key.Escape);
        host.Until(() => !star.IsActive);
        Assert.InRange(Vector2.Distance(host.PlaceOf(star), host.PlaceOf(host.Find("Day 2/Disc/Star"))), 0, 1.5f);
        host.WaitFor<DailyChallengeCalendarWindow>();
        AssertCentred(player);
    }

    [Fact]
    public void Turning_the_window_ends_the_flight_at_once()
    {
        using var player = new DailyPlayer();
        Win(player, new(2026, 1, 20));
        player.Host.Advance(0.5);
        // Swaps landscape for portrait in mid-flight. A tenth of a second later the star must
        // already stand on its day, on the page of January.
        player.Host.Resize(800, 1280);
        player.Host.Advance(0.1);
        Assert.True(player.Page.FindDay(new(2026, 1, 20))!.Star.IsActive);
        AssertCentred(player);
    }

    [Fact]
    public void Complete_months_hand_out_their_cups_once_and_the_latest_first()
    {
        using var player = new DailyPlayer();
        var host = player.Host;
        // 58 days from 2 January run to 28 February: 30 in January and 28 in February. February is
        // then complete and January lacks only its first day, which Win adds, so two cups are due
        // at once.
        player.Solve(new(2026, 1, 2), 58);
        Win(player, new(2026, 1, 1));
        foreach (var (month, name) in new[] { (2, "February"), (1, "January") })
        {
            // While the page is missing the comparison with null is false, so the wait goes on.
            // Once the last star is more than half visible, the cup must still be without colour,
            // because its popup comes first.
            host.Until(() => player.Page?.FindDay(new(2026, month, 28))?.Star.Find("WinStar")!.Get<Image>()!.Color.A > 0.5f);
            Assert.Equal(0, player.Page.Cup.Get<CupImage>()!.Colored.Color.A);
            var popup = host.WaitFor<DailyChallengeCupWindow>();
            host.Advance(1);
            Assert.Contains($"The cup for {name}\u00A02026 is yours!", TextsOf(popup.Object));
            Assert.Equal($"Cups1024/daily_challenge_cup_{month}", popup.Object.GetBelow<CupImage>()!.Picture!.ToString());
            Assert.True(popup.Object.GetBelow<DailyChallengeParticles>()!.IsPlaying);
            // Both ways of closing the popup, the button and Escape, have to lead on to the next
            // cup or back to the calendar.
            if (month == 2) host.Tap("common_continue");
            else host.Type(Key.Escape);
        }
        host.WaitFor<DailyChallengeCalendarWindow>();
        Assert.Equal(["count=1 month_diff=1 month=2026_02 user_level=", "count=2 month_diff=2 month=2026_01 user_level="], player.Events("dc_calendar_cupGot"));

        host.Advance(1);
        using var copy = new TempFolder();
        // The restarted game must remember both cups: February's is already in full colour, and
        // after three seconds the calendar is still open instead of a popup. The folder is
        // declared first so that it is disposed after the player using it.
        using var restarted = player.Kill(copy);
        restarted.OpenCalendar();
        restarted.Host.Tap("Card/Previous");
        restarted.Host.Advance(3);
        var cup = restarted.Page.Cup.Get<CupImage>()!;
        Assert.Equal(("Cups/daily_challenge_cup_2", Color.White), (cup.Picture!.ToString(), cup.Colored.Color));
        Assert.NotNull(restarted.Module.CalendarWindow);
    }

    [Fact]
    public void Only_the_first_opening_shows_the_tutorial()
    {
        using var player = new DailyPlayer();
        var host = player.Host;
        // The other tests reach the calendar without a tutorial, so the flag has to be cleared
        // here.
        host.Do(() => player.Module.Progress.IsTutorialShown = false);
        host.Tap("Tabs/DailyChallenge");
        var tutorial = host.WaitFor<DailyChallengeTutorialWindow>();
        // The pattern demands exactly two texts on a page, neither of them empty.
        Assert.All(tutorial.Pages.Pages, page => Assert.True(page.Find("Frame/Picture") != null && TextsOf(page) is [not "", not ""]));
        host.Tap(tutorial.ActiveButton.Object);
        Assert.Equal(["OK"], TextsOf(tutorial.ActiveButton.Object));
        // Escape goes back a page while there is one, which turns OK into Next again; on the first
        // page it closes the tutorial and the calendar opens.
        host.Type(Key.Escape);
        Assert.Equal(["Next"], TextsOf(tutorial.ActiveButton.Object));
        host.Type(Key.Escape);
        host.WaitFor<DailyChallengeCalendarWindow>();

        host.Tap("Tabs/Main");
        host.WaitFor<MainScreenViewController>();
        player.OpenCalendar();
        host.Advance(1);
        Assert.NotNull(player.Module.CalendarWindow);
        Assert.Single(player.Events("dc_calendar_info_show"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_click_on_a_day_is_heard_only_while_the_game_has_its_sound_on(bool isOn)
    {
        using var player = new DailyPlayer();
        player.Host.Do(() => player.Host.Get<AudioManager>().IsSoundsEnabled = isOn);
        player.OpenCalendar();
        player.Host.Tap("Day 3");
        Assert.Equal(isOn, player.Host.Find("DailyChallenges/Click").Get<SoundSource>()!.IsPlaying);
    }

    [Fact]
    public void Two_escapes_lead_back_once()
    {
        using var player = new DailyPlayer();
        player.OpenCalendar();
        var opened = 0;
        // Counts windows opened by the game's manager. The second Escape arrives while the first
        // is still leading back, and must not open the main screen again.
        player.Host.Get<WindowsManager>().OpenWindow += _ => opened++;
        player.Host.Type(Key.Escape);
        player.Host.Type(Key.Escape);
        player.Host.WaitFor<MainScreenViewController>();
        Assert.Equal((1, false), (opened, player.Module.WindowsManager.ShowsWindow));
    }

    [Fact]
    public void Ten_years_of_months_share_a_few_pages()
    {
        using var player = new DailyPlayer();
        var host = player.Host;
        player.SetNow(new(2036, 3, 14));
        var card = player.OpenCalendar().Card;
        // Fourteen turns back from March 2036 reach January 2035, whose last day is then selected.
        for (var turn = 0; turn < 14; turn++)
        {
            host.Tap("Card/Previous");
            host.Until(() => !card.IsJumpActive);
            AssertCentred(player);
        }
        Assert.Equal(new(2035, 1, 31), player.Selected);
        // Hidden pages count as well, so this proves that pages are used again instead of one
        // being built for each month.
        Assert.InRange(card.Object.GetAllBelow<DailyChallengeCalendarMonthBehaviour>(withInactive: true).Count, 2, 3);
    }

    [Fact]
    public void Opening_and_paging_build_no_page_since_the_menu_has_prepared_them()
    {
        using var player = new DailyPlayer();
        player.Host.Advance();
        var prepared = Pages();
        Assert.Contains(prepared, page => page.Data?.Month == March(1));

        var card = player.OpenCalendar().Card;
        player.Host.Tap("Card/Previous");
        player.Host.Until(() => !card.IsJumpActive);

        // The same page objects in the same order: neither opening nor turning added or replaced
        // one.
        Assert.Equal(prepared, Pages());

        List<DailyChallengeCalendarMonthBehaviour> Pages() => player.Module.WindowsManager.Object.GetAllBelow<DailyChallengeCalendarMonthBehaviour>(withInactive: true);
    }

    /// <summary>Solves a day and opens the calendar as the results do.</summary>
    static void Win(DailyPlayer player, DateTime day)
    {
        // The day is solved before the calendar opens, so that the calendar finds it complete and
        // has a star to fly from WinStar.
        player.Host.Do(() =>
        {
            player.Module.Progress.UpdateProgressForDay(day, 1);
            player.Module.OpenCalendar(WinStar, ShowCalendarPlacement.win_screen);
        });
        player.Host.Advance();
    }

    /// <summary>
    /// Holds only for a page at rest, so wait for a running move to end before calling this.
    /// </summary>
    static void AssertCentred(DailyPlayer player) =>
        Assert.Equal(player.Host.PixelSize.X / 2, player.Host.PlaceOf(player.Page.Object).X, tolerance: 1);
}
