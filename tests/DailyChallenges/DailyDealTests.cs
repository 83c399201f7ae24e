/*
 * Plays daily deals from the banner or the calendar to the table and back, and follows the banner
 * and the reminders through changes of date. The test class is built anew for each test, so each
 * has its own player and user folder. A deal is entered with a tap and WaitForDeal, played with
 * player.Move and left through Leave, which saves before it returns to the menu. A second player
 * over a copied folder shows what a restart would find on disk.
 */
using Corvane.DailyChallenges;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using static Corvane.Tests.DailyPlayer;

namespace Corvane.Tests;

/// <summary>Daily deals from the main screen to the table and back.</summary>
public sealed class DailyDealTests : IDisposable
{
    readonly DailyPlayer player = new();

    HeadlessHost Host => player.Host;

    /// <summary>
    /// Looked up on every use, since each deal brings a new game; use it only while a deal is on
    /// the table.
    /// </summary>
    CorvaneGame Game => Host.Get<GamesManager>().Game!;

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_won_day_is_on_disk_at_once_and_shows_its_star_only_when_that_has_landed()
    {
        // The first move below leaves one to play, so the handler for Won can be attached just
        // before the winning move.
        player.LeaveTwoMoves(March(14));
        Host.Tap("DailyBanner");
        Host.WaitForDeal();
        player.Move();
        using var copy = new TempFolder();
        var disk = "";
        // Reads the file while the win is being reported, before the results appear. A restart
        // from that text must already show the day as solved.
        Host.Get<DealReports>().Won += _ => disk = File.ReadAllText(Path.Combine(Host.UserFolder, "preferences.json"));
        player.Move();
        Host.WaitFor<DailyWInScreenVc>();
        File.WriteAllText(copy.File("preferences.json"), disk);
        using (var restarted = new DailyPlayer(userFolder: copy.Path)) Assert.Contains("Solved", restarted.BannerTexts);

        Host.Tap("common_continue");
        Host.Until(() => Host.Find<StarFlight>() != null);
        var star = player.Page.FindDay(March(14))!.Star;
        // The wait ends with whichever comes first. That the flight is then gone proves the star
        // did not appear before it landed.
        Host.Until(() => star.Active || Host.Find<StarFlight>() == null);
        Assert.Null(Host.Find<StarFlight>());
        Host.WaitFor<DailyChallengeCalendarWindow>();
        Assert.True(star.IsActive);

        Host.Type(Key.Escape);
        Host.WaitFor<MainScreenViewController>();
        // The banner of a solved day opens the calendar instead of a deal, and no star flies a
        // second time.
        Host.Tap("DailyBanner");
        Assert.Null(Host.Find<StarFlight>());
        Host.WaitFor<DailyChallengeCalendarWindow>();
        Assert.True(player.Page.FindDay(March(14))!.Star.IsActive);
        Assert.Equal(["from=win_screen", "from=banner"], player.Events("dc_calendar_show"));
    }

    [Fact]
    public void A_deal_that_was_left_fills_its_ring_and_goes_on_where_it_was_without_touching_the_run()
    {
        Host.Do(() => Host.Get<GamesManager>().StartNewHighScoreGame("test"));
        Host.WaitForDeal();
        player.Move();
        Leave<MainScreenViewController>();
        // The saved run, kept to show that playing the daily deal leaves it as it was. The banner
        // still offers Play, because this run is not a daily deal.
        var run = Host.Stage.Preferences.GetText("Random");
        Assert.Contains("Play", player.BannerTexts);

        Host.Tap("DailyBanner");
        Host.WaitForDeal();
        player.Move();
        var table = GameSave.CreateFrom(Game).Cards;
        Leave<MainScreenViewController>();
        Assert.Contains("Continue", player.BannerTexts);
        Assert.InRange(Host.Find("DailyBanner/Dial/Ring").Get<Ui.Ring>()!.Amount, 0.01f, 0.1f);

        player.OpenCalendar();
        Host.Tap("Card/Play");
        Host.WaitForDeal();
        Assert.Equal(table, GameSave.CreateFrom(Game).Cards);
        // A deal started from the calendar leads back to the calendar, while the one started from
        // the banner led to the main screen.
        Leave<DailyChallengeCalendarWindow>();
        Assert.True(Host.Find("Day 14/Disc/Track/Progress").IsActive);
        // Without this check, two empty texts would pass as an untouched run.
        Assert.NotEmpty(run);
        Assert.Equal(run, Host.Stage.Preferences.GetText("Random"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_deal_that_ends_without_moves_leaves_nothing_to_continue(bool isKilledAtPopup)
    {
        var save = WholeGame.GetSave(GameMode.DailyChallenge, SeenDeal.NearlyStuck);
        // Stored under today's key, so the banner picks up this deal. One move then leaves it
        // stuck, and the hint brings up the popup.
        save.SaveKey = GameSaveKeyProvider.GetDailySaveKey(March(14));
        Host.Do(() => Host.Get<GameSaveProvider>().SetSave(save));
        Host.Tap("DailyBanner");
        Host.WaitForDeal();
        player.Move();
        Host.Tap("Bar/Hint");
        Host.WaitFor<NoMovesVc>();

        // Whether the game is killed with the popup open or left through its button, the restarted
        // banner must offer Play and not Continue.
        if (!isKilledAtPopup)
        {
            Host.Tap("main_screen_tab_challenges");
            Host.WaitFor<DailyChallengeCalendarWindow>();
            Assert.False(player.Page.FindDay(March(14))!.Object.Find("Disc/Track/Progress")!.IsActive);
        }
        using var copy = new TempFolder();
        using var restarted = player.Kill(copy);
        Assert.Contains("Play", restarted.BannerTexts);
    }

    [Fact]
    public void Play_starts_the_selected_day_and_the_calendar_stays_until_the_white_has_covered_it()
    {
        using var language = new MachineIn("en-US");
        player.Solve(new(2026, 2, 1), 7);
        var calendar = player.OpenCalendar();
        Host.Tap("Card/Previous");
        Host.Until(() => !calendar.Card.IsJumpActive);
        Host.Tap("Day 3");
        Host.Tap("Card/Play");
        Host.Until(() => !calendar.IsShown);
        Assert.True(Host.Do(() => CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.GameScene)));

        Host.WaitForDeal();
        // 3 February is day 34 of the year, and the list counts from zero, hence 33.
        Assert.Equal((Host.Get<SpiderDailyChallengeConfig>().LevelsIds[33], "daily_challenge_calendar"), (Game.LevelNumber, Game.GameStartPlacement));
        Assert.Equal(
            ["day=past day_diff=-39 month=past month_diff=-1 state=completed progress=0.25 available=1.00 user_level= source=calendar type=restart"],
            player.Events("dc_calendar_play"));
    }

    [Fact]
    public void The_banner_moves_on_at_midnight_and_the_last_day_of_a_leap_year_has_a_deal()
    {
        player.SetNow(new(2028, 12, 30, 23, 59, 59));
        Host.Advance();
        Assert.Contains("30 December", player.BannerTexts);
        Host.Rest(2);
        Assert.Contains("31 December", player.BannerTexts);
        Host.Tap("DailyBanner");
        Host.WaitForDeal();
        // 2028 is a leap year: 31 December is its day 366, at index 365.
        Assert.Equal((Host.Get<SpiderDailyChallengeConfig>().LevelsIds[365], "daily_challenge_banner"), (Game.LevelNumber, Game.GameStartPlacement));
    }

    [Fact]
    public void A_reminder_comes_on_its_own_day_or_not_at_all_and_goes_when_the_player_returns()
    {
        player.SetNow(March(14).AddHours(12));
        Host.Focus(false);
        Host.Advance();

        // 4.9 days after noon on the 14th it is 09:36 on the 19th: the reminders of the days slept
        // through are gone and that day's is not yet due. Another 0.4 days lead to 19:12, when
        // only that of the 19th shows.
        Host.Sleep(TimeSpan.FromDays(4.9));
        Assert.Empty(Host.Notified);
        Host.Sleep(TimeSpan.FromDays(0.4));
        Assert.Equal([March(19)], Host.Notified.Select(reminder => reminder.Due.Date));
        Host.Sleep(TimeSpan.FromDays(1));
        Assert.Equal([March(20)], Host.Notified.Select(reminder => reminder.Due.Date));

        Host.Focus(true);
        Host.Advance();
        Assert.Empty(Host.Notified);
    }

    /// <summary>
    /// Reminders keep the time at which the player left if it lies from 10:00 to 21:59; at 09:15 or
    /// 22:00 they move to 18:58.
    /// </summary>
    [Theory]
    [InlineData("09:15", "18:58")]
    [InlineData("10:00", "10:00")]
    [InlineData("21:59", "21:59")]
    [InlineData("22:00", "18:58")]
    public void Seven_reminders_wait_while_the_player_is_away(string left, string due)
    {
        player.SetNow(March(31) + TimeSpan.Parse(left));
        // Losing focus again without a return must replace the seven reminders, not add seven
        // more.
        for (var round = 0; round < 2; round++)
        {
            Host.Focus(false);
            Host.Advance();
            var reminders = Host.Reminders.Scheduled.Where(reminder => reminder.Title == "Today’s deal is ready");
            Assert.Equal(Enumerable.Range(1, 7).Select(day => $"04-0{day} {due}"), reminders.Select(reminder => $"{reminder.Due:MM-dd HH':'mm}").Order());
        }
        Host.Focus(true);
        Host.Advance();
        Assert.Empty(Host.Reminders.Scheduled);
    }

    void Leave<TWindow>() where TWindow : class, Ui.IWindowController
    {
        // The save comes first, so that the menu and a later return find the deal as it was left.
        // TWindow is the screen the deal was started from.
        Host.Do(() => Host.Get<GameSaveScheduler>().RequestGameSave(true));
        Host.Do(() => Host.Get<DealFlow>().GoToMenu());
        Host.WaitFor<TWindow>();
    }
}
