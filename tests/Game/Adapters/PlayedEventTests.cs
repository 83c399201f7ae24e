/*
 * Plays events in the whole game under a clock that the tests move, and checks what the player
 * meets: deals and their saves, rewards, closing popups, reminders and links. Each case has its
 * own EventGame, as xunit creates the class anew for it. Within a case a further game.Start is a
 * restart that finds what the run before it stored, and many tests compare the state before and
 * after one. The helpers at the end lead to common situations: an event about to end, a level left
 * half way, and the question whether to continue.
 */
using Corvane.Awards;
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class PlayedEventTests : IDisposable
{
    static readonly int Week = EventGame.Week;
    /// <summary>
    /// An event ends where the next week's begins. Tests that sleep three minutes from here arrive
    /// about one minute after the end.
    /// </summary>
    static readonly DateTimeOffset TwoMinutesBeforeTheEnd = new(EventProgramme.StartOf(Week + 1).AddMinutes(-2), TimeSpan.Zero);

    readonly EventGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_level_deals_its_own_deal_and_a_win_leads_back_to_the_next_one(int weeksLater)
    {
        game.Start(EventGame.Wednesday.AddDays(7 * weeksLater)).OpenEvent();
        game.ClickLevel();
        game.WaitForDeal();
        Assert.Equal((GameMode.LiveOps, EventProgramme.Shipped.LevelsOf(Week + weeksLater).First().Deal, "event"), (game.Deal.GameMode, game.Deal.LevelNumber, game.Deal.GameStartPlacement));
        Assert.Null(game.EventWindow);

        game.WinDeal();
        // The base class is awaited because the first week's event has a map and the following one
        // postcards.
        Assert.Equal(2, game.Host.WaitFor<LiveOpsEventScreenBase>().CurrentLevel!.LevelNum);
        // After the restart the level number has to come from storage, no longer from memory.
        game.Start().OpenEvent();
        Assert.Equal(2, game.Host.WaitFor<LiveOpsEventScreenBase>().CurrentLevel!.LevelNum);
    }

    [Theory]
    [InlineData("common_continue", true, 7 / 8f)]
    [InlineData("game_screen_restart", true, 0)]
    [InlineData("game_screen_restart", false, 0)]
    public void A_level_that_was_left_half_way_is_continued_or_restarted(string choice, bool isSaveKept, float progress)
    {
        var (key, deal) = LeaveNearlyWon();
        // One of eight runs is left in the save, hence 7/8.
        Assert.Equal(7 / 8f, game.Events.GetLevel(1)!.Progress);
        // Without the save the event still knows the level's progress, so the click below brings
        // up the same question and a restart has to work from there.
        if (!isSaveKept) game.Host.Do(() => game.Host.Get<GameSaveProvider>().DeleteSave(key));

        game.ClickLevel();
        game.Host.WaitFor<ActionSheetLiveOpsVc>();
        game.Host.Advance(0.5);
        game.Host.Tap(choice);
        game.WaitForDeal();

        Assert.Equal((deal, progress), (game.Deal.LevelNumber, game.Deal.Progress));
        Assert.Null(game.EventWindow);
    }

    /// <param name="isKept">Whether event and saved level are still there in the end.</param>
    /// <param name="days">The later starts, in days from the one in which the level was left.</param>
    [Theory]
    [InlineData(true, 5)]
    [InlineData(false, 7)]
    [InlineData(true, -365, -365, 1)]
    [InlineData(false, -365, -365, 30)]
    public void A_saved_level_goes_when_its_event_is_over_and_not_when_the_clock_is_wrong_for_a_while(bool isKept, params int[] days)
    {
        var (key, _) = LeaveNearlyWon();
        // Days count from the Wednesday, not from the start before. Day 5 is the Monday after the
        // end, when the event can still be closed; on day 7 it is gone. The two starts a year
        // early must remove nothing, so that day 1 finds the event again and day 30 clears it as
        // usual.
        foreach (var day in days)
        {
            game.Start(EventGame.Wednesday.AddDays(day));
            game.Host.Rest(5);
        }

        // Both values share one expectation: a save without its event, or an event without its
        // save, fails.
        Assert.Equal((isKept, isKept), (game.Events.CurrentEventId == Week, game.Host.Stage.Preferences.Has(key)));
    }

    [Fact]
    public void A_save_counts_for_its_own_level_and_not_for_the_one_asked_for_last()
    {
        LeaveNearlyWon();
        var left = game.Deal;
        var next = game.Events.GetLevel(2)!;

        // Level 2 is requested but not dealt, then the deal of level 1 is saved. The progress must
        // follow the deal: 7/8 stays with level 1, and level 2 remains at 0.
        game.Host.Do(() =>
        {
            game.Events.AppStateSender.RequestLevelStart(new(Week, next.LevelId, next.LevelNum, 1, 0, null));
            game.Host.Get<GameSaveProvider>().SaveGame(left);
        });

        Assert.Equal([7 / 8f, 0], game.Events.GetAllLevels()!.Take(2).Select(level => level.Progress));
    }

    [Fact]
    public void The_helps_of_an_abandoned_attempt_count_when_the_level_is_won()
    {
        game.Start().OpenEvent();
        IReadOnlyDictionary<string, int>? boosters = null;
        // The handler must be attached before the win. If the event is not raised, boosters stays
        // null and the comparison below throws.
        game.Host.Get<CorvaneLiveOpsAppStateSender>().LiveOpsLevelComplete += (_, _, _, used, _) => boosters = used;
        Attempt(jokers: 0, undos: 1, hints: 1);
        game.Host.Do(() => game.Host.Get<DealFlow>().StartNewGame("test"));
        Attempt(jokers: 1, undos: 2, hints: 3);
        game.WinDeal();

        // The sums of both attempts: jokers 0 + 1, undos 1 + 2, hints 1 + 3. The text also fixes
        // the order in which they are reported.
        Assert.Equal("joker 1, undo 3, hint 4", string.Join(", ", boosters!.Select(used => $"{used.Key} {used.Value}")));

        void Attempt(int jokers, int undos, int hints)
        {
            game.ClickLevel();
            game.WaitForDeal();
            // Writes the counters straight into the running deal, so no help has to be used on the
            // table.
            game.Deal.Stats.JokersCount = jokers;
            game.Deal.Stats.UsedUndoCount = undos;
            game.Deal.Stats.UsedHintsCount = hints;
        }
    }

    [Theory]
    [InlineData("in the menu", "nothing")]
    [InlineData("on the map", "nothing")]
    [InlineData("as a level is dealt", "partially")]
    [InlineData("as a level is continued", "partially")]
    [InlineData("in mid-deal", "partially")]
    [InlineData("while the game is closed", "nothing")]
    public void However_an_event_ends_it_is_closed_by_one_popup_and_the_next_banner_follows(string where, string popup)
    {
        var isPlaying = where is "as a level is dealt" or "as a level is continued" or "in mid-deal";
        StartBeforeTheEnd();
        if (isPlaying || where == "on the map") game.OpenEvent();
        // Stays null where no level is to be clicked: in the menu, on the map and with the game
        // closed.
        var toClick = where == "as a level is continued" ? AskToContinue() : isPlaying ? game.NextLevel : null;
        // Both cases that start with "as " wait until 0.1 seconds before the end, so that the
        // event ends while the cards are being dealt. In mid-deal the click comes at once, and the
        // end falls into the sleep below.
        if (where.StartsWith("as ", StringComparison.Ordinal)) game.Host.Sleep(TwoMinutesBeforeTheEnd.AddSeconds(119.9) - game.Host.Now);
        if (toClick != null)
        {
            game.Host.Tap(toClick);
            game.WaitForDeal();
        }

        if (where == "while the game is closed") game.Start(game.Host.Now.AddDays(1));
        else game.Host.Sleep(TimeSpan.FromMinutes(3));
        // A deal that outlives its event can still be won, and the win counts: the popup then says
        // "partially" where it would say "nothing".
        if (isPlaying) game.WinDeal();

        Assert.Equal(popup, game.ConfirmEnd());
        AssertNextBanner();
        // The second check after a restart shows that the closed event was stored as finished,
        // once, and does not come back.
        game.Start();
        AssertNextBanner();

        void AssertNextBanner()
        {
            game.Host.Until(() => game.Events.CurrentEventId == Week + 1);
            game.OpenEvent();
            Assert.IsType<PostcardScreenVc>(game.EventWindow);
            Assert.Single(game.Events.GetFinishedEvents(), Week);
        }
    }

    [Fact]
    public void Who_first_plays_on_a_Sunday_begins_with_Mondays_event()
    {
        game.Start(TwoMinutesBeforeTheEnd);
        game.Host.Advance(1);
        // A new player gets no event this close to its end. StartBeforeTheEnd does get one,
        // because there the player has seen it on Wednesday.
        Assert.Null(game.Events.CurrentEvent);
        game.Host.Sleep(TimeSpan.FromMinutes(3));
        game.WaitForBanner();
        Assert.Equal(Week + 1, game.Event.Id);
    }

    [Theory]
    [InlineData(0, "its banner", "nothing")]
    [InlineData(0, "its level", "nothing")]
    [InlineData(1, "its level", "nothing")]
    [InlineData(0, "the tutorial", "nothing")]
    [InlineData(0, "the question whether to continue", "nothing")]
    [InlineData(1, "a reward", "partially")]
    public void The_click_that_wakes_the_machine_after_the_end_deals_no_level_and_the_main_screen_comes(int weeksLater, string clicked, string popup)
    {
        StartBeforeTheEnd(weeksLater);
        game.Host.Await(() => game.Event.IsInitialized);
        // Four levels earn a reward, whose popup is then open. These wins are also why this case
        // ends with "partially".
        if (clicked == "a reward") game.WinLevels(4);
        // The banner has to stay unclicked where it is itself the button under test; the other
        // cases start from the event's screen.
        if (clicked != "its banner") game.ClickBanner();
        var button = clicked switch
        {
            "its banner" => game.Host.Find<LiveOpsBannerView>()!.Object,
            "the tutorial" => OpenTutorial(),
            "the question whether to continue" => AskToContinue(),
            "a reward" => game.Host.WaitFor<EventRewardPopUpVc>().CloseButton.Object,
            _ => game.NextLevel,
        };
        game.Host.Advance(0.5);
        // The place is taken before the clock jumps, so that press and release need no further
        // look at the screen.
        var place = game.Host.PlaceOf(button);

        // No frame has seen the end yet when the click comes.
        game.Host.SetNow(game.Host.Now.AddMinutes(3));
        game.Host.Press(place);
        game.Host.Release(place);

        Assert.Equal(popup, game.ConfirmEnd());
        game.Host.WaitFor<MainScreenViewController>();

        SceneObject OpenTutorial()
        {
            game.Host.WaitFor<LiveOpsEventScreenBase>();
            game.Host.Tap("Header/Bar/info");
            var tutorial = game.Host.WaitFor<LiveOpsEventTutorialPopUpVc>();
            // Turns to the last page and leaves its button untouched: with three pages there are
            // two taps, and the third button is the one returned.
            for (var page = 1; page < tutorial.Pages.Pages.Count; page++) game.Host.Tap(tutorial.ActiveButton.Object);
            return tutorial.ActiveButton.Object;
        }
    }

    [Fact]
    public void An_event_that_ends_behind_the_trophies_says_so_when_those_have_gone()
    {
        StartBeforeTheEnd();
        game.Host.Tap("cup");
        game.Host.WaitFor<AwardsScreenVc>();

        game.Host.Sleep(TimeSpan.FromMinutes(3));
        // The event is over by now, but its popup has to wait as long as the trophies are on the
        // screen.
        Assert.Null(game.EventWindow);
        game.Host.Tap("Done");

        Assert.Equal("nothing", game.ConfirmEnd());
    }

    [Theory]
    [InlineData("the end of the display time")]
    [InlineData("the adapter")]
    [InlineData("a deal")]
    public void A_closing_popup_that_goes_without_its_button_makes_room_for_the_next_banner_too(string closedBy)
    {
        StartBeforeTheEnd();
        game.Host.Sleep(TimeSpan.FromMinutes(3));
        game.Host.WaitFor<EventFinishedPopUpVc>();

        // The popup stays open until the time for showing a finished event has run out.
        if (closedBy == "the end of the display time") game.Host.Sleep(TimeSpan.FromDays(2));
        if (closedBy == "the adapter") game.Host.Do(game.Host.Get<CorvaneLiveOpsUiAdapter>().ForceHideLiveOpsUi);
        if (closedBy == "a deal")
        {
            // Starts an ordinary deal over the popup, then leaves it with Escape, so the popup's
            // own button is not used.
            game.Host.Do(() => game.Host.Get<GamesManager>().StartNewHighScoreGame("test"));
            game.WaitForDeal();
            game.Host.Type(Key.Escape);
        }

        // However the popup went, the old event must be finished exactly once, and the next one
        // must open.
        game.Host.Until(() => game.Events.CurrentEventId == Week + 1);
        game.OpenEvent();
        Assert.IsType<PostcardScreenVc>(game.EventWindow);
        Assert.Single(game.Events.GetFinishedEvents(), Week);
    }

    [Theory]
    [InlineData("America/New_York")]
    [InlineData("Asia/Tokyo")]
    public void Through_twelve_weeks_of_wins_losses_and_absence_each_week_has_its_own_event(string zone)
    {
        // Levels won in each week; a dash is a week away. New York changes to daylight saving time meanwhile.
        var weeks = "12 5 0 - 12 - - 4 12 0 - 1".Split(' ');
        var firstMonday = new DateTime(2027, 1, 25);
        var trophies = new List<int>();
        // Tells whether the event of the week before still waits for its closing popup when the
        // player arrives.
        var unfinished = false;
        game.Start(At(firstMonday.AddMinutes(5)));

        foreach (var (i, played) in weeks.Index())
        {
            if (played == "-")
            {
                // After a whole week away no popup is due any more. The 0 in the third week is
                // followed by a dash, so the fifth week begins without one.
                unfinished = false;
                continue;
            }
            var monday = firstMonday.AddDays(7 * i);
            var week = EventProgramme.WeekOf(monday);
            var arrival = At(monday.AddMinutes(10));
            // Some weeks begin with a restart, the others with a return to the running game, so
            // both ways of noticing a new week take part.
            if (i % 3 == 1) game.Start(arrival);
            else game.ComeBackAfter(arrival - game.Host.Now);
            // Keeps the instant and changes the offset, as a computer's clock does when daylight
            // saving time begins.
            game.Host.SetNow(game.Host.Now.ToOffset(arrival.Offset));
            // In the first week unfinished is false, so weeks[-1] is not read.
            if (unfinished) Assert.Equal(weeks[i - 1] == "0" ? "nothing" : "partially", game.ConfirmEnd());

            game.Host.Until(() => game.Events.CurrentEvent is { IsInitialized: true, State: LiveOpsEventState.Started });
            game.WaitForBanner();
            // In either zone the event runs from Monday midnight to Monday midnight in local time.
            Assert.Equal((week, monday, monday.AddDays(7)), game.Host.Do(() => (game.Event.Id, game.Event.StartDate, game.Event.FinishDate)));
            Assert.Equal(EventProgramme.Shipped.LookOf(week).HasPostcards ? LiveOpsEventType.postcard : LiveOpsEventType.map, game.Event.EventType);

            var wins = int.Parse(played);
            game.WinLevels(wins);
            // One trophy for four wins, numbered from ten times the week plus one: 5 wins give one
            // trophy, 12 give three.
            trophies.AddRange(Enumerable.Range(10 * week + 1, wins / 4));
            unfinished = wins < 12;
            if (unfinished) continue;
            // Twelve wins complete the event, so its popup comes at once and no event is current
            // for the rest of the week.
            Assert.Equal("all", game.ConfirmEnd());
            game.Host.Rest(5);
            Assert.Null(game.Events.CurrentEvent);
        }

        // Three of the listed weeks have 12 wins.
        Assert.Equal(3, game.Events.GetFinishedEvents(LiveOpsEventState.Won).Count);
        Assert.Equal(game.Events.GetFinishedEvents().Distinct(), game.Events.GetFinishedEvents());
        var cabinet = game.Host.Stage.Preferences.GetText("AwardsManager.Data");
        // The quotes belong to the search, so that an id is not found inside a longer number.
        Assert.All(trophies, id => Assert.Contains($"\"{id}\"", cabinet));

        DateTimeOffset At(DateTime local) => new(local, TimeZoneInfo.FindSystemTimeZoneById(zone).GetUtcOffset(local));
    }

    [Theory]
    [InlineData("open")]
    [InlineData("asleep")]
    [InlineData("minimised")]
    public void A_window_that_nobody_closes_has_the_event_of_each_week(string absence)
    {
        game.Start().WaitForBanner();
        for (var week = Week + 1; week <= Week + 6; week++)
        {
            if (absence == "minimised") game.ComeBackAfter(TimeSpan.FromDays(7));
            if (absence == "asleep") game.Host.Sleep(TimeSpan.FromDays(7));
            for (var night = 0; absence == "open" && night < 7; night++)
            {
                // One minute awake and the rest of the day asleep make one day, and seven of them
                // a week.
                game.Host.Rest(60);
                game.Host.Sleep(TimeSpan.FromDays(1) - TimeSpan.FromMinutes(1));
            }
            // After the absence the mouse moves but clicks nothing; the new week's event has to be
            // there five seconds later.
            game.Host.Move(new(200, 20));
            game.Host.Advance();

            game.Host.Advance(5);
            Assert.Equal(week, game.Events.CurrentEventId);
            game.WaitForBanner();
        }
    }

    [Theory]
    [InlineData(0, 4, 1)]
    [InlineData(0, 12, 1)]
    [InlineData(1, 4, 1)]
    [InlineData(1, 12, 400)]
    public void Trophies_that_were_won_without_a_cabinet_are_in_it_from_the_next_start_on(int weeksLater, int wins, int daysAway)
    {
        // Has to be set before the start: this first run wins its trophies with no cabinet to put
        // them in.
        game.HasAwards = false;
        game.Start(EventGame.Wednesday.AddDays(7 * weeksLater)).WaitForBanner();
        game.Host.Await(() => game.Event.IsInitialized);
        game.WinLevels(wins);
        // Twelve wins end the event and bring its popup, which four do not.
        if (wins == 12) game.ConfirmEnd();
        game.Host.Advance(2);

        game.HasAwards = true;
        // Even after 400 days, long after the event has gone, the trophies must still be handed
        // over.
        game.Start(game.Host.Now.AddDays(daysAway));
        var cabinet = game.Host.Get<CorvaneAwardsManager>().AwardsManager.Cabinet;
        Assert.Equal(Enumerable.Range(1, wins / 4).Select(award => $"{10 * (Week + weeksLater) + award}"), cabinet.GetCollectedEventAwards().Select(award => award.id));
        Assert.Equal(wins / 4, cabinet.GetUnwatchedCountByTab(AwardsTabType.Events));

        game.Host.Do(() => cabinet.SetTabWatched(AwardsTabType.Events));
        var stored = game.Host.Stage.Preferences.GetText("AwardsManager.Data");
        game.Start(game.Host.Now.AddMinutes(5));
        // Equal text means that the next start neither adds the trophies again nor marks them as
        // unwatched.
        Assert.Equal(stored, game.Host.Stage.Preferences.GetText("AwardsManager.Data"));
    }

    [Fact]
    public void The_install_date_is_kept_in_local_time()
    {
        game.Start(new(2026, 12, 23, 1, 0, 0, TimeSpan.FromHours(9)));
        // In UTC it is still 16:00 on 22 December, so a date kept in UTC would show another day.
        Assert.Contains("\"InstallDateLong\":202612230100", game.Host.Stage.Preferences.GetText("LiveOps.CommonProgress"));
    }

    [Fact]
    public void The_events_reminders_are_scheduled_while_the_player_is_away()
    {
        game.Start().OpenEvent();
        game.Host.Focus(false);
        game.Host.Advance();
        var reminder = Assert.Single(game.Host.Reminders.Scheduled, reminder => reminder.Title == "Two days left");
        // Days drops the fraction, so the reminder is due at least two and less than three days
        // before the end.
        Assert.Equal(2, (game.Events.CurrentEvent!.FinishDate - reminder.Due).Days);
        game.Host.Focus(true);
        game.Host.Advance();
        // Coming back takes the reminders away again, so none speaks up while the game is being
        // played.
        Assert.Empty(game.Host.Reminders.Scheduled);
    }

    [Fact]
    public void Offline_a_downloaded_banner_explains_why_its_event_cannot_be_opened()
    {
        game.Start().Host.Until(() => game.Events.CurrentEvent is { State: LiveOpsEventState.Started });
        // The connection goes after the event has started, so the game knows the event but cannot
        // fetch what is missing.
        game.Host.Stage.Get<WebAccess>().Reachability = () => false;
        game.WaitForBanner();
        game.ClickBanner();

        Assert.Equal("no_internet_popup", game.Host.WaitFor<LumoPopupController>().ScreenId);
        game.Host.Advance(0.5);
        game.Host.Tap("Button");
        game.Host.WaitFor<MainScreenViewController>();
    }

    [Fact]
    public void A_link_opens_the_running_event_in_place_of_the_main_screen()
    {
        game.Start().WaitForBanner();
        // The first start has made the event known; this one gets a link with the event's id.
        game.Start(null, $"vantrelcorvanespider://liveops?eventid={Week}");
        game.Host.WaitFor<LiveOpsMapScreenVc>();
        // No window may be open beneath the map, so the main screen was replaced and not just
        // covered.
        Assert.Null(game.Host.Get<WindowsManager>().GetTop());
    }

    /// <summary>Starts two minutes before the end of an event that the player has seen on its Wednesday.</summary>
    void StartBeforeTheEnd(int weeksLater = 0)
    {
        // Two starts are needed, because a player who first came this late would get no event. The
        // first one stores that the event was seen.
        game.Start(EventGame.Wednesday.AddDays(7 * weeksLater)).WaitForBanner();
        game.Start(TwoMinutesBeforeTheEnd.AddDays(7 * weeksLater)).WaitForBanner();
    }

    /// <summary>Plays the first level from a save with one run left, leaves it, and returns its save's key and its deal.</summary>
    (string Key, int Deal) LeaveNearlyWon()
    {
        game.Start().OpenEvent();
        var id = game.Events.GetLevel(1)!.LevelId;
        var save = WholeGame.GetSave(GameMode.LiveOps, SeenDeal.NearlyWon);
        // The key joins week, level id and level number. It must match the level that is clicked,
        // or the click would deal afresh instead of finding this save.
        save.SaveKey = GameSaveKeyProvider.GetLiveOpsSaveKey(Week, id, 1);
        // A level's id is the number of its deal as text.
        save.LevelNumber = int.Parse(id);
        game.Host.Do(() => game.Host.Get<GameSaveProvider>().SetSave(save));
        game.ClickLevel();
        game.WaitForDeal();
        game.Host.Tap("Hud/Back");
        game.Host.WaitFor<LiveOpsMapScreenVc>();
        return (save.SaveKey, save.LevelNumber);
    }

    /// <summary>Clicks a level that was begun before, and returns the button that goes on with it.</summary>
    SceneObject AskToContinue()
    {
        game.Host.WaitFor<LiveOpsEventScreenBase>();
        // Progress alone makes the level count as begun; no save is needed for the question to
        // appear.
        game.Host.Do(() => game.Event.SetLevelProgress(game.Events.GetLevel(1)!.LevelId, 0.5f));
        game.ClickLevel();
        game.Host.WaitFor<ActionSheetLiveOpsVc>();
        return game.Host.Find("common_continue");
    }
}
