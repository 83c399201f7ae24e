/*
 * Checks how the levels of an event open, are won and are paid for, and how their pack is
 * validated, replaced, chosen by segment, synced and migrated. A test builds an EventEngine, plays
 * through Do and Win, and then reads Levels, Rewards and Reports. Levels holds one letter per
 * level in pack order, such as CPLL for a won first level and a begun second. A repeated Start
 * acts as a restart: it keeps the progress and lets a newer pack count. In the text given to
 * Sequence a bar separates two stages.
 */
using Corvane.Game.Adapters;
using Corvane.LiveOps;
using static Corvane.Tests.TestEventServer;

namespace Corvane.Tests;

public sealed class EventLevelTests
{
    /// <summary>
    /// A JSON property merged into the offered event. With it the levels of later stages are open
    /// from the beginning, while a map opens them one after another.
    /// </summary>
    const string Postcards = """ "seasonal_type": 1 """;

    [Fact]
    public void A_map_opens_level_by_level_and_each_medal_replaces_the_ones_before()
    {
        using var engine = EventEngine.With();
        Assert.Equal("ULLL", engine.Levels);
        // Partial progress turns U into P, and the restart in the next line must keep it.
        engine.Do(app => app.Reach("a", 0.5f));
        Assert.Equal("PLLL", engine.Start().Levels);

        // Winning a and b completes the first stage, so EventStage goes from 0 to 1 and c opens,
        // while d still waits for c.
        engine.Win("a b");
        Assert.Equal(("CCUL", 1), (engine.Start().Levels, engine.Event.Progress.EventStage));
        Assert.Equal(engine.Rewards, engine.Event.Progress.NotVisitedReward);

        engine.Win("c d");
        Assert.Equal(LiveOpsEventState.Won, engine.Event.State);
        // Both medals stay in the list. The second replaces the first through IdsToHide, which
        // names reward 11 in the data checked below.
        Assert.Equal([11, 12], engine.Rewards.Select(reward => reward.Id));
        Assert.Equal(
            """{"FrameStyle":0,"RewardValue":2,"LocalPrefix":"prefix","Name":"second","PackId":1,"ResourceType":1,"InPackType":0,"IdsToHide":[11]}""",
            engine.Rewards[1].Data);
        Assert.Equal(["stage:1,segment_id:0", "stage:2,segment_id:0"], engine.Reports("liveops_stage_finish"));
    }

    [Fact]
    public void The_tiles_of_a_postcard_are_won_in_any_order_and_rewards_can_be_hints()
    {
        using var engine = new EventEngine();
        engine.Server.Offer(1, Postcards);
        // Reward types are matched without regard to case, so hINT pays a hint. The unknown type
        // pony pays nothing and does not make the pack invalid.
        engine.Server.UpdateLevels(Sequence("a b c d | e", new { type = "hINT", level = 1, value = 3 }, new { type = "pony", level = 1, value = 1 }));
        engine.Start().Do(app => app.Start("d"));
        // d stands fourth in the pack but is the first win, and that is enough for the reward with
        // level 1. The tile e is open although its stage comes second.
        engine.Win("d");
        Assert.Equal("UUUCU", engine.Levels);
        Assert.Equal([new(-1, LiveOpsRewardType.Hint, "3")], engine.Rewards);

        // A loss leaves the tile open, so b can still be won. The postcard is paid once a, b, c
        // and d are all won, whatever the order, and is then the last reward.
        engine.Do(app => app.Start("b"));
        engine.Do(app => app.Lose("b"));
        engine.Win("b a c");

        var postcard = engine.Host.Do(engine.Rewards[^1].GetGraphicData)!;
        Assert.Equal((LiveOpsRewardType.Postcard, 1, RewardValue.Bronze), (engine.Rewards[^1].Type, postcard.FrameStyle, postcard.RewardValue));
        Assert.Equal(["step:4,total_steps:6,segment_id:0", "step:5,total_steps:6,segment_id:0"], engine.Reports("liveops_onboarding"));
        Assert.Equal("level_num:4,level_id:d_7,difficulty_level:1,segment_id:0,loc:2,2", engine.Reports("liveops_level_start")[0]);
        Assert.Equal(@"level_num:4,level_id:d,difficulty_level:1,time_1s:60,loc:2,2,boosters:{\undo\:2},segment_id:0", engine.Reports("liveops_level_finish")[0]);
        Assert.Equal(["level_num:2,level_id:b,difficulty_level:1,time_1s:30,segment_id:0"], engine.Reports("liveops_level_lose"));
    }

    [Theory]
    [InlineData("")]
    [InlineData(Postcards)]
    public void A_complete_level_stays_complete_and_pays_once(string kind)
    {
        using var engine = EventEngine.With(kind);
        engine.Win("a b");
        var levels = engine.Levels;

        // Lower progress, a loss and a second win must not change a won level or pay the stage
        // again. The id unknown belongs to no level and has to be passed over without an
        // exception.
        engine.Do(app => app.Reach("b", 0.25f));
        engine.Do(app => app.Lose("a"));
        engine.Win("a b unknown");

        Assert.Equal(levels, engine.Levels);
        Assert.Single(engine.Rewards);
    }

    /// <summary>
    /// Progress is carried over by level id, not by position. With x inserted, b keeps its P in
    /// third place and x opens before it. With b removed, a alone completes the first stage, so the
    /// stage becomes 1 and c opens. A third stage adds only locked levels.
    /// </summary>
    [Theory]
    [InlineData("a x b | c d", "CUPLL", 0)]
    [InlineData("a | c d", "CUL", 1)]
    [InlineData("a b | c d | e f", "CPLLLL", 0)]
    public void A_newer_level_pack_counts_from_the_next_start_and_leaves_a_level_to_play(string levels, string states, int stage)
    {
        using var engine = EventEngine.With();
        engine.Win("a");
        engine.Do(app => app.Reach("b", 0.5f));
        // The pack with the January stamp must have no effect, neither on the levels in play nor
        // on the files kept.
        engine.Server.UpdateLevels(Sequence("outdated"), "2026-01-15T00:00:00Z");
        engine.Do(app => app.BeginSession());
        engine.Server.UpdateLevels(Sequence(levels));
        engine.Do(app => app.BeginSession());
        // The new pack has been offered, but the running game keeps the levels it started with
        // until the restart.
        Assert.Equal("CPLL", engine.Levels);

        Assert.Equal(states, engine.Start().Levels);
        Assert.Equal(stage, engine.Event.Progress.EventStage);
        // The cache must not collect old versions: one file is left after three packs were
        // offered.
        Assert.Single(Directory.GetFiles(engine.FileOf("LevelsPack")));
    }

    /// <summary>
    /// The message tells how far reading got: no sequence for the segment, text that is not JSON,
    /// or JSON whose content is refused, such as a null level or two levels with the same id.
    /// </summary>
    [Theory]
    [InlineData("", "no_segment_0_and_0")]
    [InlineData("{", "LiveOpsSequence_parsing")]
    [InlineData("""{"Levels": [{"Id": "a"}], "Rewards": []}""", "LiveOpsSequence")]
    [InlineData("""{"Levels": [null], "Rewards": [{}]}""", "LiveOpsSequence")]
    [InlineData("""{"Levels": [{"Id": "a", "S": 2000000000}], "Rewards": [{}]}""", "LiveOpsSequence")]
    [InlineData("""{"Levels": [{"Id": "a"}, {"Id": "a"}], "Rewards": [{}]}""", "LiveOpsSequence")]
    public void A_bad_level_pack_is_reported_once_and_the_repaired_one_is_taken(string sequence, string error)
    {
        using var engine = new EventEngine();
        engine.Server.Offer(1);
        engine.Server.UpdateLevels(sequence, FirstStamp);
        // Initializing again and trying to open from the banner meet the same bad pack, yet one
        // report is expected in total.
        engine.Start().Do(_ => engine.Event.InitializeData());
        Assert.False(engine.Controller.OpenLiveOpsFromBanner());
        Assert.Equal([$"reason:4,message:{error}"], engine.Reports("liveops_validation_error"));

        engine.Server.UpdateLevels(Sequence("a b"));
        engine.Do(app => app.BeginSession());
        Assert.True(engine.Controller.OpenLiveOpsFromBanner());
    }

    [Fact]
    public void The_game_is_asked_once_about_each_version_of_a_level_pack()
    {
        using var engine = new EventEngine();
        engine.App.LevelPackError = "too hard";
        engine.Server.Offer(1);
        // The second session sees the same version, so the refusal is remembered and the count of
        // checks stays at 1. Only the newer pack leads to a second question.
        engine.Start().Do(app => app.BeginSession());
        Assert.Equal((false, 1), (engine.Event.IsInitialized, engine.App.LevelPackChecks));

        engine.App.LevelPackError = null;
        engine.Server.UpdateLevels(Sequence("a"));
        engine.Do(app => app.BeginSession());
        Assert.Equal((true, 2), (engine.Event.IsInitialized, engine.App.LevelPackChecks));
    }

    /// <summary>
    /// Segment 2 finds LiveOpsSequence_2. Segment 3 has no sequence of its own, plays the common
    /// one as segment 0 and reports that change. Segment -1 also plays as 0, but without a report.
    /// </summary>
    [Theory]
    [InlineData(2, 2, "x")]
    [InlineData(3, 0, "a")]
    [InlineData(-1, 0, "a")]
    public void A_segment_gets_its_own_levels_or_else_the_common_ones(int segment, int played, string firstLevel)
    {
        using var engine = new EventEngine();
        engine.App.Segment = segment;
        engine.Server.Offer(1);
        engine.Server.Files["levels/1"] = Pack(("LiveOpsSequence", Sequence("a")), ("LiveOpsSequence_2", Sequence("x")));
        engine.Start();

        Assert.Equal((played, firstLevel), (engine.Controller.CurrentSegment, engine.Controller.GetLevel(1)!.LevelId));
        Assert.Equal(segment == 3 ? ["url:levels/1,segment_id:3"] : [], engine.Reports("liveops_segment_changed"));
    }

    [Fact]
    public void Another_copy_of_the_game_adds_what_it_has_won_and_takes_nothing_away()
    {
        using var here = EventEngine.With(Postcards);
        using var there = EventEngine.With(Postcards);
        here.Win("c");
        there.Win("a b");
        there.Do(_ => there.Controller.CompleteTutorial(LiveOpsEventType.postcard));

        Sync();
        // c was won here, a and b there. The union completes the first stage, although neither
        // copy had won all three levels.
        Assert.Equal(("CCCU", 1), (here.Start().Levels, here.Event.Progress.EventStage));
        Assert.True(here.Controller.IsTutorialCompleted(LiveOpsEventType.postcard));

        there.Do(_ => there.Controller.SetEventFinished());
        Sync();
        Assert.Null(here.Controller.CurrentEvent);

        // Carries progress one way, from there to here. Each call uses a fresh store, and each
        // side has its own collection, so the data can pass only through what was written to the
        // store.
        void Sync()
        {
            var store = new MemoryStore();
            there.Do(_ => there.Controller.GetSyncData(store, new CorvaneLiveOpsProgressCollection(store)));
            here.Do(_ => here.Controller.MergeSyncData(store, new CorvaneLiveOpsProgressCollection(store)));
        }
    }

    [Fact]
    public void Progress_of_an_earlier_implementation_is_taken_over_once()
    {
        using var engine = new EventEngine();
        engine.Server.Offer(1);
        engine.Server.Offer(2);
        // Migration has to run before the first Start. The second call finds progress already
        // taken over, so event 1 stays the current one.
        Migrate(1);
        Migrate(2);

        // The migrated record has no level b, yet b opens because a is complete: states are worked
        // out again against the pack, not just copied.
        Assert.Equal("CULL", engine.Start().Levels);
        Assert.Equal(1, engine.Event.Id);
        Assert.Contains("\"ModuleVersion\":\"2.4.6\",\"InstallModuleVersion\":\"1.0.0\"", engine.Store.Texts["LiveOps.CommonProgress"]);

        void Migrate(int id) => LiveOpsController.MigrateToLumoLiveOps(
            engine.Store, new CorvaneLiveOpsProgressCollection(engine.Store), new() { CurrentEventId = id }, new(), null,
            new() { Levels = [new() { LevelId = "a", State = LiveOpsLevelState.Complete }, new() { LevelId = "c", State = 0 }, new() { LevelId = "d", State = 0 }] });
    }
}
