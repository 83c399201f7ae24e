/*
 * Pairs sheet names with actions that store a made-up awards cabinet, start the game at its menu
 * and open the awards window on one tab. The cabinet goes into the saved preferences before the
 * game starts. A routine on the stage then waits for the menu scene, opens the window, waits until
 * it is subscribed and clicks the tab.
 */
using Corvane.Awards;
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Shell;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Ui;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Sheets;

/// <summary>The tabs of the trophy cabinet, with the awards of a keen player.</summary>
public static class AwardsSheets
{
    /// <summary>
    /// Each reading builds new cabinets, so no two sheets share one. Filled puts in all three lists
    /// whatever options it is given; the options only go into the cabinet's own Options field.
    /// </summary>
    public static IEnumerable<(string Name, Action<Stage> Open)> All =>
    [
        ("awards-cups", Open(Filled(ActiveOptions.None), tab: 0)),
        ("awards-events", Open(Filled(ActiveOptions.None), tab: 1)),
        ("awards-empty", Open(new(), tab: 1)),
        ("awards-achievements", Open(Filled(ActiveOptions.Challenges | ActiveOptions.Events | ActiveOptions.Achievements), tab: 2)),
    ];

    /// <summary>Returns a cabinet with a year of cups, seven trophies, and achievements in every state.</summary>
    public static AwardsManagerData Filled(ActiveOptions tabs) => new()
    {
        Options = tabs,
        MedalsChallenges = [.. new[] { 31, 9, 31, 30, 1, 30, 4, 31, 12, 31, 30, 19 }.Select((days, index) => Cup(2099, index + 1, days))],
        MedalsEvents =
        [
            Trophy(3, AwardFrameType.None),
            Trophy(11, AwardFrameType.Bronze),
            Trophy(12, AwardFrameType.Silver),
            Trophy(13, AwardFrameType.Gold),
            Trophy(22, AwardFrameType.None),
            Trophy(31, AwardFrameType.Wooden),
            new()
            {
                id = "medal",
                localization_key = "tournaments_award_key",
                state = AwardState.Accepted,
                received_timestamp = 20240401120000,
                resource_id = "tournament_medal_gold",
                EventState = AwardEventState.Collected,
                EventType = AwardEventType.Tournaments,
            },
        ],
        MedalsAchievements =
        [
            Achievement(1, 0, "bronze", AwardState.Locked),
            Achievement(2, 0, "bronze", AwardState.Accepted),
            Achievement(2, 1, "silver", AwardState.Locked),
            Achievement(3, 0, "silver", AwardState.Accepted),
            Achievement(3, 1, "gold", AwardState.Wait),
            Achievement(4, 0, "gold", AwardState.Accepted),
        ],
    };

    /// <summary>
    /// A cup counts as won only when the days equal the length of the month: 31 in January gives
    /// Accepted, while 9 of February's 28 days gives Locked. With the numbers in Filled, seven
    /// months are won and five are not.
    /// </summary>
    static AwardChallenge Cup(int year, int month, int days) => new()
    {
        Year = year,
        Month = month,
        CurrentValue = days,
        RequiredValue = DateTime.DaysInMonth(year, month),
        state = days == DateTime.DaysInMonth(year, month) ? AwardState.Accepted : AwardState.Locked,
        resource_id = $"dc_award_{month}",
    };

    /// <summary>
    /// Whole division by ten picks the look, so 11, 12 and 13 share look 1 and differ only in
    /// frame, day and id. The id also sets the day of receipt, counted from 20 February 2024: 3
    /// gives 23 February and 11 gives 2 March.
    /// </summary>
    static AwardEvent Trophy(int id, AwardFrameType frame) => new()
    {
        id = $"{id}",
        localization_key = "liveops_awards_events_" + EventProgramme.Shipped.LookOf(id / 10).TextKey,
        state = AwardState.Accepted,
        received_timestamp = new DateTime(2024, 2, 20).AddDays(id).ToSecondsPrecision(),
        IsPostcard = true,
        FrameType = frame,
        EventState = AwardEventState.Collected,
        EventType = AwardEventType.LiveOps,
    };

    /// <summary>
    /// The goal grows with stack and stage, so stack 3 at stage 1 needs 40. The current value is 7
    /// in every state, even Accepted, so the state is set by the caller and does not follow from
    /// the two values. The id is only the medal's name and repeats between stacks; stack and stage
    /// together tell the entries apart.
    /// </summary>
    static AwardAchievement Achievement(int stack, int stage, string medal, AwardState state) => new()
    {
        id = medal,
        stack_id = stack,
        Stage = stage,
        state = state,
        localization_key = "newloop_stage",
        resource_id = $"tournament_medal_{medal}",
        RequiredValue = 10 * (stack + stage),
        CurrentValue = 7,
        WithGift = true,
    };

    static Action<Stage> Open(AwardsManagerData cabinet, int tab) => stage =>
    {
        // Must come before the start of the game, so that the cabinet is already stored when the
        // awards are first read.
        new PrefsDataProvider(new LibraryJsonProvider()).SetValue("AwardsManager.Data", cabinet);
        QuickStart.AtMenu(stage);
        stage.Routines.Run(ShowTab(stage, tab));
    };

    /// <summary>
    /// The tab is a zero-based position among the selector's children, so a change in their order
    /// changes what a sheet shows.
    /// </summary>
    static IEnumerator<Wait> ShowTab(Stage stage, int tab)
    {
        yield return Wait.Until(() => CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.MenuScene));
        ProjectContext.Require<CorvaneAwardsManager>().OpenAwards();
        // The window is looked up afresh on each check, since it may not exist yet right after the
        // call that opens it.
        yield return Wait.Until(() => stage.Scenes.Find<AwardsScreenVc>() is { IsSubscribed: true });
        stage.Scenes.Find<AwardsScreenVc>()!.Selector.Items.Children[tab].Get<Button>()!.Click();
    }
}
