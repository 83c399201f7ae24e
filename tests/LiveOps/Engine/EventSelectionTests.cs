/*
 * Checks which of the offered events runs, when it starts, ends, is restored or is missed, and
 * what the game reports and lets the player open meanwhile. A test first sets the player's state
 * on engine.App and the events on engine.Server, and then calls Start, which reads both. Time
 * moves through Wait while the game runs, or through the later argument of Start while it is
 * closed. The extra text given to Offer is JSON merged into the entry, and an event lasts seven
 * days unless that text changes it. Spoil replaces a server reply, or leaves it alone by returning
 * null.
 */
using System.Text;
using Corvane.LiveOps;
using Corvane.LocalServer;
using static Corvane.LiveOps.LiveOpsEventState;
using static Corvane.Tests.TestEventServer;

namespace Corvane.Tests;

public sealed class EventSelectionTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no progress, clock or
    /// server content passes from one case to another.
    /// </summary>
    readonly EventEngine engine = new();

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// A value of the wrong JSON type is named by its path, as in conditions.levels_need for the
    /// number 5, while a string that cannot be used is named by its condition alone, as for many.
    /// The start in the year 9999 and the 2000000000 days would lead past the largest DateTime.
    /// </summary>
    [Theory]
    [InlineData("id", """ "id": -4 """)]
    [InlineData("duration", """ "duration": 86400, "duration_min": 172800 """)]
    [InlineData("seasonal_type", """ "seasonal_type": 2 """)]
    [InlineData("local_prefix", """ "local_prefix": "" """)]
    [InlineData("localization", """ "localization": null """)]
    [InlineData("level_pack", """ "level_pack": {"id": 1, "updated_at": "../../elsewhere"} """)]
    [InlineData("start_date", """ "conditions": {"start_date": ""} """)]
    [InlineData("start_date", """ "conditions": {"start_date": "9999-12-31T00:00:00Z"} """)]
    [InlineData("levels_need", """ "conditions": {"levels_need": "many"} """)]
    [InlineData("days_since_install", """ "conditions": {"days_since_install": "2000000000"} """)]
    [InlineData("custom_awards", """ "custom_awards": {"awards": [null]} """)]
    [InlineData("conditions.levels_need", """ "conditions": {"levels_need": 5} """)]
    [InlineData("duration", """ "duration": null """)]
    [InlineData("id", """ "id": [] """)]
    public void A_bad_entry_is_reported_and_skipped_at_this_start_and_the_next(string field, string changes)
    {
        engine.Server.Offer(1);
        engine.Server.Offer(2, changes);
        // A null entry is skipped without a report of its own, so the one expected report belongs
        // to event 2.
        engine.Server.Events.Add(null!);

        Assert.Equal(1, engine.Start().Event.Id);
        Assert.Equal([$"reason:3,message:{field}"], engine.Reports("liveops_validation_error"));
        // The second start must get past the same bad entry and still initialize the good event.
        Assert.True(engine.Start().Event.IsInitialized);
    }

    [Fact]
    public void The_configuration_the_mirrors_and_the_entries_of_packs_may_begin_with_a_byte_order_mark()
    {
        // The mark is put in front of pack entries as a character, and in front of the server's
        // replies as the UTF-8 preamble bytes.
        const string mark = "\uFEFF";
        var server = engine.Server;
        server.Offer(1);
        server.Files["levels/1"] = Pack(("LiveOpsSequence", mark + Sequence("a b")));
        server.Files["texts/1"] = Pack(("LiveOpsLocalizationSettings", mark + "{}"));
        server.Spoil = request => request.Path switch
        {
            "api/v1/event" => Marked(server.Events),
            "api/coord" => Marked(new { api = new[] { request.Root + "a" } }),
            _ => null,
        };

        Assert.True(engine.Start().Controller.CurrentEvent?.IsInitialized);

        static Reply Marked(object content) => new([.. Encoding.UTF8.Preamble, .. Reply.Json(new { content }).Body!]);
    }

    /// <summary>
    /// A readable reply without the expected content gives the event up once its end has passed.
    /// One hour before the end, or when the download fails with 404, the event is still current at
    /// first.
    /// </summary>
    [Theory]
    [InlineData("levels/1", 200, -1, true)]
    [InlineData("levels/1", 200, 1, false)]
    [InlineData("banner/1", 200, 1, false)]
    [InlineData("levels/1", 404, 1, true)]
    public void A_lost_event_whose_packs_cannot_be_read_makes_room_for_the_next(string pack, int status, int hoursAfterEnd, bool waitsAtFirst)
    {
        engine.Server.Offer(1);
        engine.Start().Win("a");
        // Marks the event as seen, so that it is brought back after its end instead of being
        // dropped at the restart.
        engine.Do(_ => engine.Event.SetCustomValue(LiveOpsEventProgress.BannerShown));
        engine.Server.Offer(2);
        engine.Server.Spoil = request => request.Path.EndsWith(pack) ? new(Pack(("Other", "{}")), status) : null;
        // Empties the cache, so the packs have to be downloaded again and meet the spoiled reply.
        Directory.Delete(engine.FileOf(""), recursive: true);
        engine.Start(later: TimeSpan.FromDays(7) + TimeSpan.FromHours(hoursAfterEnd));
        Assert.Equal(waitsAtFirst, engine.Event.Id == 1);

        // Fourteen steps make 70 minutes, enough to pass the end that is 60 minutes away in the
        // first case. Short steps give the controller repeated chances to update.
        for (var minutes = 0; minutes < 70; minutes += 5) engine.Wait(TimeSpan.FromMinutes(5));

        Assert.Equal((2, true), (engine.Event.Id, engine.Event.IsInitialized));
        Assert.Equal(Lost, engine.Host.Do(() => engine.Controller.GetProgress(1))!.State);
    }

    /// <summary>
    /// One level is complete and the clock stands at March 14, so only levels_need 2 is not met.
    /// Without conditions the second event runs. A levels_need that is met goes before a start
    /// date, and of two past dates the earlier one is chosen. An unknown condition does not keep an
    /// event from running.
    /// </summary>
    [Theory]
    [InlineData(2, "", "")]
    [InlineData(1, """ "unknown": "3", "levels_need": "0" """, """ "levels_need": "1" """)]
    [InlineData(1, """ "levels_need": "1" """, """ "start_date": "2026-03-13T00:00:00Z" """)]
    [InlineData(1, """ "start_date": "2026-03-12T00:00:00Z" """, """ "start_date": "2026-03-13T00:00:00Z" """)]
    [InlineData(2, """ "start_date": "2026-03-13T00:00:00Z" """, """ "start_date": "2026-03-12T00:00:00Z" """)]
    [InlineData(1, """ "start_date": "2026-03-13T00:00:00Z" """, """ "levels_need": "2" """)]
    public void Of_two_events_the_ready_one_with_the_higher_condition_runs(int chosen, string first, string second)
    {
        engine.App.LevelsComplete = 1;
        engine.Server.Offer(1, $$""" "conditions": { {{first}} } """);
        engine.Server.Offer(2, $$""" "conditions": { {{second}} } """);
        Assert.Equal(chosen, engine.Start().Event.Id);
    }

    [Fact]
    public void An_event_starts_only_when_the_last_of_its_conditions_is_met()
    {
        engine.App.InstallDate = new(2026, 3, 13, 23, 10, 0);
        engine.Server.Offer(1, """ "conditions": {"days_since_install": "2", "sessions_since_install": "3", "levels_need": "1", "after_completing_tutorial": "True"} """);
        // This start is the first session. The two calls of BeginSession below make three, and the
        // other conditions are met in between, so that only the days are left.
        engine.Start();

        engine.Do(app => app.FinishTutorial());
        engine.Do(app => app.BeginSession());
        engine.Do(app => app.WinOtherDeal());
        engine.Do(app => app.BeginSession());
        // From 09:30 this leads to 06:54 on March 15, and six more minutes lead to 07:00, when the
        // event starts. That is less than 32 hours after the installation, so days_since_install
        // does not count full periods of 24 hours.
        engine.Wait(TimeSpan.FromHours(21.4));
        Assert.Null(engine.Controller.CurrentEvent);

        engine.Wait(TimeSpan.FromHours(0.1));
        Assert.True(engine.Event.IsInitialized);
        // The division drops the seconds from yyyyMMddHHmmss.
        Assert.Equal(202603150700, engine.Event.Progress.StartTimeLong / 100);
    }

    [Fact]
    public void A_tutorial_that_was_completed_earlier_counts()
    {
        // Only the stored flag is set and FinishTutorial is not called, so the condition has to
        // look at the state and not wait for the moment of completion.
        engine.App.IsTutorialComplete = true;
        engine.Server.Offer(1, """ "conditions": {"after_completing_tutorial": "true"} """);
        Assert.Equal(Started, engine.Start().Event.State);
    }

    /// <summary>
    /// The event runs from March 9 to 16, so 38.5 hours are left at the start, less than the 48
    /// hours of duration_min. A player of 3 days misses it, while a player of 15 days still gets
    /// it.
    /// </summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(15, true)]
    public void The_last_days_of_an_event_are_not_offered_to_a_new_player(int daysSinceInstall, bool isOffered)
    {
        engine.App.InstallDate -= TimeSpan.FromDays(daysSinceInstall);
        engine.Server.Offer(1, """ "duration_min": 172800, "conditions": {"start_date": "2026-03-09T00:00:00Z"} """);
        engine.Start();

        Assert.Equal(isOffered, engine.Controller.CurrentEvent != null);
        Assert.Equal(isOffered ? 0 : 1, engine.Controller.GetFinishedEvents(Missed).Count);
    }

    [Fact]
    public void A_start_event_keeps_the_others_waiting_and_its_outcome_is_remembered()
    {
        engine.Server.Offer(1, """ "start_event": true, "conditions": {"levels_need": "1"} """);
        engine.Server.Offer(2);
        // Event 2 has no conditions and could run, but it is held back while the start event waits
        // for its level.
        Assert.Null(engine.Start().Controller.CurrentEvent);

        engine.Do(app => app.WinOtherDeal());
        engine.Win("a b c d");
        engine.Do(_ => engine.Controller.SetEventFinished());
        // Finishing alone does not choose a successor here. UpdateState with allowFinish closes
        // event 1 and moves on to event 2.
        engine.Do(_ => engine.Controller.UpdateState(allowFinish: true));

        Assert.Equal(2, engine.Event.Id);
        Assert.Equal(Won, engine.Start().Controller.GetStartEventState());
    }

    /// <summary>
    /// Each limit is 3. Session 4 and day 4 exceed it, and in the last case the required levels are
    /// still missing 15 days after installation. The start date has passed, so it is not what keeps
    /// the event back.
    /// </summary>
    [Theory]
    [InlineData("max_sessions_after_install", 4, 0)]
    [InlineData("max_days_after_install", 1, 4)]
    [InlineData("levels_need", 1, 15)]
    public void A_start_event_that_comes_too_late_is_missed(string limit, int session, int daysSinceInstall)
    {
        engine.App.SessionNumber = session;
        engine.App.InstallDate -= TimeSpan.FromDays(daysSinceInstall);
        engine.Server.Offer(1, $$""" "start_event": true, "conditions": {"{{limit}}": "3", "start_date": "2026-03-14T00:00:00Z"} """);
        engine.Server.Offer(2);

        Assert.Equal(2, engine.Start().Event.Id);
        Assert.Equal(Missed, engine.Controller.GetStartEventState());
        Assert.Contains("state:finished,segment_id:-1,message:skipped", engine.Reports("liveops_state", uid: 1));
    }

    [Theory]
    [InlineData("", Missed)]
    [InlineData("a", Lost)]
    [InlineData("a b c d", Won)]
    public void After_its_end_an_event_leaves_a_last_chance_until_it_may_finish(string wonLate, LiveOpsEventState outcome)
    {
        engine.Server.Offer(1);
        // Half a day after its end the event is still Started, because nothing has allowed it to
        // finish. Levels won in this time count towards the outcome.
        engine.Start().Wait(TimeSpan.FromDays(7.5));
        Assert.Equal(Started, engine.Event.State);

        engine.Win(wonLate);
        engine.Do(_ => engine.Controller.UpdateState(allowFinish: true));

        Assert.Equal(outcome, engine.Event.State);
        // Missed and Lost are both reported as a timeout. A single won level does not complete a
        // stage, so the report says stage:0.
        Assert.Equal([$"type:map,reason:{(outcome == Won ? "win,stage:2" : "timeout,stage:0")},segment_id:0"], engine.Reports("liveops_finish"));
    }

    /// <summary>
    /// Seven days of running and two of grace make nine, so 8 days away is inside and 10 is
    /// outside. Outside, the event is found only among the finished ones.
    /// </summary>
    [Theory]
    [InlineData(8, true)]
    [InlineData(10, false)]
    public void An_event_that_was_seen_is_restored_until_two_days_after_its_end(int daysAway, bool isRestored)
    {
        engine.Server.Offer(1);
        engine.Start().Win("a b");
        // The restoring depends on this value, which records that the player has seen the event.
        engine.Do(_ => engine.Event.SetCustomValue(LiveOpsEventProgress.BannerShown, "1"));

        engine.Start(later: TimeSpan.FromDays(daysAway));

        Assert.Equal(isRestored ? Lost : null, engine.Controller.CurrentEvent?.State);
        Assert.Equal(isRestored ? [] : [1], engine.Controller.GetFinishedEvents());
        // The request carries cached=1 only when the restored event is still held.
        Assert.Equal(isRestored ? "?cached=1&ab=b%20c" : "?ab=b%20c", engine.Server.Requests[0].Url.Query);
    }

    /// <summary>
    /// Here the end passes while the game is closed. Eight days is within the time for restoring,
    /// so the event is still current and its outcome can be read: one win makes it Lost instead of
    /// Missed.
    /// </summary>
    [Theory]
    [InlineData("", Missed)]
    [InlineData("a", Lost)]
    public void One_won_level_counts_also_when_the_event_ends_while_the_game_is_closed(string won, LiveOpsEventState outcome)
    {
        engine.Server.Offer(1);
        engine.Start().Win(won);
        engine.Do(_ => engine.Event.SetCustomValue(LiveOpsEventProgress.BannerShown, "1"));

        Assert.Equal(outcome, engine.Start(later: TimeSpan.FromDays(8)).Event.State);
    }

    [Fact]
    public void A_running_event_that_leaves_the_configuration_goes_on_with_its_awards()
    {
        engine.Server.Offer(1);
        // Event 1 is removed only after it has started, and event 2 would be ready to take its
        // place at the next session.
        engine.Start().Server.Events.Clear();
        engine.Server.Offer(2);
        engine.Do(app => app.BeginSession());

        Assert.Equal(1, engine.Event.Id);
        // The awards must still be found by their ids, although the entry that described them is
        // gone from the server.
        Assert.Equal([11, 12], engine.Host.Do(() => engine.Controller.GetCustomAwardsPack(1))!.InPackPaths.Keys);
    }

    [Fact]
    public void Analytics_follow_an_event_from_its_first_appearance_until_it_has_vanished()
    {
        // Event 1 has already begun and runs at once. Event 2 begins in April and never runs, so
        // it can only wait and then vanish.
        engine.Server.Offer(1, """ "conditions": {"start_date": "2026-03-09T00:00:00Z"} """);
        engine.Server.Offer(2, """ "conditions": {"start_date": "2026-04-06T00:00:00Z"} """);
        engine.Start().Server.Events.Clear();
        var life = engine.Reports("liveops_state", uid: 1);
        Assert.Equal("state:new,segment_id:0", life[0]);
        // One report lists everything that still holds the event back. Its message contains
        // commas, so it must not be split at them.
        Assert.Equal("state:wait,segment_id:0,message:download_banner,download_packs,validate_banner,validate_res,validate_local,validate_levels,no_active_event", life[1]);
        Assert.Equal("state:active,segment_id:0", life[^1]);

        // Ten days later event 1 is past its end and neither event is offered. The second restart
        // shows that the disappearance is not reported again.
        engine.Start(later: TimeSpan.FromDays(10)).Start();

        Assert.Equal(
            ["state:completed,segment_id:0,message:time", "state:finished,segment_id:-1,message:skipped", "state:disappeared,segment_id:-1,message:completed"],
            engine.Reports("liveops_state", uid: 1).Skip(life.Count));
        Assert.Equal(["state:disappeared,segment_id:0,message:unpublished"], engine.Reports("liveops_state", uid: 2).Where(report => report.Contains("disappeared")));
    }

    /// <summary>
    /// Scheme, host and parameter names are read without regard to case, and empty parameters are
    /// ignored. An eventtype of themed opens event 1 although eventid names 2. The type universal
    /// needs an event with is_universal, and another host or scheme opens nothing.
    /// </summary>
    [Theory]
    [InlineData(true, "", "CORVANE://LIVEOPS?EventId=1")]
    [InlineData(false, "", "corvane://liveops?eventid=2")]
    [InlineData(true, "", "corvane://universal?&&=x&eventtype=7")]
    [InlineData(true, "", "corvane://liveops?eventtype=themed&eventid=2")]
    [InlineData(false, "", "corvane://liveops?eventtype=universal")]
    [InlineData(true, """ "is_universal": true """, "corvane://liveops?eventtype=universal")]
    [InlineData(false, """ "start_event": true """, "corvane://liveops?eventtype=any")]
    [InlineData(false, "", "corvane://tournaments")]
    [InlineData(false, "", "https://liveops")]
    public void A_link_opens_only_the_event_that_it_asks_for(bool opens, string changes, string link)
    {
        engine.Server.Offer(1, changes);
        engine.Start();

        Assert.Equal(opens, engine.Controller.OpenLiveOpsScreenFromDeeplink(link));
        Assert.Equal(opens ? [LiveOpsAnalytics.OpenPlacement.g_event_deeplink] : [], engine.App.Opened.Select(opened => opened.Placement));
    }

    [Fact]
    public void The_link_of_the_start_chooses_among_the_events_that_have_a_record()
    {
        engine.Server.Offer(1, """ "conditions": {"levels_need": "5"} """);
        // Setting a value creates a record for the event, although its condition is not met.
        engine.Start().Do(_ => engine.Controller.SetCustomValue(1, "Invited"));
        Assert.Null(engine.Start().Controller.CurrentEvent);
        // With the record in place the link makes the event current without its five levels. The
        // start before, without a link, shows that the record alone is not enough.
        Assert.Equal(1, engine.Start("corvane://liveops?eventid=1").Event.Id);
    }

    /// <summary>
    /// The five days run from March 14 to 19, so three days left falls on the 16th and one day left
    /// on the 18th. The reminder for the last day needs a won level, and a universal event has only
    /// the first and the last. The list is not sorted by date.
    /// </summary>
    [Theory]
    [InlineData("", "", "start 14, day_2 15, 3daysleft 16")]
    [InlineData("", "a", "start 14, 1dayleft 18, day_2 15, 3daysleft 16")]
    [InlineData(""", "is_universal": true """, "a", "start 14, 1dayleft 18")]
    public void Reminders_come_in_the_evenings_and_one_a_day(string changes, string won, string expected)
    {
        engine.Server.Offer(1, """ "duration": 432000 """ + changes);
        engine.Start().Win(won);
        // Reminders are worked out when the game loses focus, from the progress and the clock at
        // that moment.
        engine.Do(app => app.LoseFocus());

        var reminders = engine.App.Reminders!;
        // Cuts the prefix and the suffix off by their length, so the prefix has to be spelled
        // exactly as in the keys.
        Assert.Equal(expected, string.Join(", ", reminders.Select(r => $"{r.Title["liveops_notiffication_".Length..^"_title".Length]} {r.TimeToShow.Day}")));
        Assert.All(reminders, reminder => Assert.Equal(new(18, 58, 0), reminder.TimeToShow.TimeOfDay));

        // This leads to the evening of March 18, after 18:58, so the time of the last reminder has
        // passed and the list must be empty.
        engine.Wait(TimeSpan.FromDays(4.5));
        engine.Do(app => app.LoseFocus());
        Assert.Empty(engine.App.Reminders!);
    }
}
