/*
 * Crosses each look of the timed events with each moment in an event's course, and adds one sheet
 * for each kind of alert. InWeekOf enters the event's week, starts the game at its menu, and waits
 * for an initialised event before it runs the moment's action. These actions complete levels, move
 * the clock or open the event screen through the shared helpers.
 */
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Shell;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Sheets;

/// <summary>The banner, the screen and the popups of each look of the timed events.</summary>
static class EventSheets
{
    /// <summary>
    /// The tutorial moment opens the screen without completing the tutorial, which the helper used
    /// by the four moments after it does first. The banner, won and over moments leave the main
    /// screen open.
    /// </summary>
    static readonly (string Name, Action<LiveOpsController, LiveOpsEvent> Open)[] Moments =
    [
        ("banner", (_, _) => { }),
        ("tutorial", (module, _) => OpenScreen(module)),
        ("start", (module, running) => OpenScreenAfter(module, running, levels: 0)),
        ("stage-2", (module, running) => OpenScreenAfter(module, running, levels: 6)),
        ("stage-3", (module, running) => OpenScreenAfter(module, running, levels: 11)),
        ("reward", (module, running) => OpenScreenAfter(module, running, levels: 8, isRewardSeen: false)),
        ("won", (_, running) => Win(running, levels: 12)),
        ("over", (_, running) => SetNow(running.FinishDate.AddMinutes(1))),
    ];

    /// <summary>
    /// Names join look and moment, as in "stage-2" after the look's name and a hyphen. The alerts
    /// are shown only in the first look.
    /// </summary>
    public static IEnumerable<(string Name, Action<Stage> Open)> All =>
        Looks.SelectMany(look => Moments.Select(moment => ($"{look.Name}-{moment.Name}", InWeekOf(look, moment.Open))))
            .Concat(Enum.GetValues<LiveOpsAlertPopupType>().Select(alert => ($"event-alert-{alert}", WithAlert(alert))));

    static IReadOnlyList<EventLook> Looks => EventProgramme.Shipped.Looks;

    static Action<Stage> WithAlert(LiveOpsAlertPopupType alert) => InWeekOf(Looks[0], (module, _) => module.UiAdapter.OpenAlertPopup(alert));

    static Action<Stage> InWeekOf(EventLook look, Action<LiveOpsController, LiveOpsEvent> open) => stage =>
    {
        // Comes before the game starts, so that it starts within the event's week.
        EventWeeks.Enter(stage, look.Name, days: 2.73);
        QuickStart.AtMenu(stage);
        Deferred.WaitFor(
            () => CorvaneSceneManager.IsCurrentScene(CorvaneSceneManager.MenuScene) && Module?.CurrentEvent is { IsInitialized: true },
            () => open(Module!, Module!.CurrentEvent!));
    };

    static LiveOpsController? Module => ProjectContext.GetInstance<LiveOpsController>();

    static void SetNow(DateTime now)
    {
        var host = (HeadlessHost)Stage.Current.Host;
        // The time is taken as local to the host's offset. Its kind is cleared first, because
        // DateTimeOffset throws when a UTC time is given an offset other than zero.
        host.SetNow(new(DateTime.SpecifyKind(now, DateTimeKind.Unspecified), host.Now.Offset));
    }

    /// <summary>
    /// With levels at 6, the levels at indexes 0 to 5 are completed and the one at index 6 stands
    /// at 0.375, so the event needs more levels than the number given. With the reward unseen, or
    /// with no levels won, no level is left partly done.
    /// </summary>
    static void OpenScreenAfter(LiveOpsController module, LiveOpsEvent running, int levels, bool isRewardSeen = true)
    {
        module.CompleteTutorial(running.EventType);
        Win(running, levels);
        if (isRewardSeen) running.VisitReward();
        if (isRewardSeen && levels > 0) running.SetLevelProgress(running.Implementation.LevelsProgress.Levels[levels].LevelId, 0.375f);
        OpenScreen(module);
    }

    static void OpenScreen(LiveOpsController module)
    {
        ProjectContext.Require<MainScreenFeatures>().Screen?.Close();
        module.OpenLiveOpsFromBanner();
    }

    static void Win(LiveOpsEvent running, int levels)
    {
        foreach (var level in running.Implementation.LevelsProgress.Levels.Take(levels)) running.SetLevelComplete(level.LevelId);
    }
}
