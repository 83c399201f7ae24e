using System.Globalization;
using Corvane.Awards;
using Corvane.LiveOps;

namespace Corvane.Game.Adapters;

/// <summary>The game's handle on the awards module: it opens the cabinet, and feeds it the progress of months and the rewards of events.</summary>
public sealed class CorvaneAwardsManager(
    AwardsManager awardsManager,
    CorvaneAwardsAdapterUi ui,
    CorvaneAwardsAdapterChallenges challenges,
    CorvaneAwardsAdapterEvents events,
    Func<LiveOpsController?> findLiveOps)
{
    const string LiveOpsDescriptionPrefix = "liveops_awards_events_";

    bool isInited;

    public AwardsManager AwardsManager => awardsManager;

    public CorvaneAwardsAdapterUi AwardsAdapterUi => ui;

    public CorvaneAwardsAdapterChallenges AwardsAdapterChallenges => challenges;

    public CorvaneAwardsAdapterEvents AwardsAdapterEvents => events;

    /// <summary>True from the screen's arrival until the player closes it, or its scene is replaced.</summary>
    public bool IsAwardsOpened => ui.IsAwardsOpened && awardsManager.Scene.GetScreenName() != "";

    /// <summary>Returns the frame with the number of a style, or none.</summary>
    public static AwardFrameType ConvertFrameStyleToFrameType(int frameStyle) =>
        Enum.IsDefined((AwardFrameType)frameStyle) ? (AwardFrameType)frameStyle : AwardFrameType.None;

    /// <summary>Starts the module; a second call is ignored.</summary>
    public void Init()
    {
        if (isInited) return;
        isInited = true;
        awardsManager.Init();
    }

    public void OpenAwards(Action? onLoaded = null, Action<object>? onFallback = null, IOpenAwardsSceneReason? openReason = null) =>
        awardsManager.Scene.OpenAwardsScene(onLoaded, onFallback, openReason);

    /// <summary>Closes the screen as its Done button does, if it is open.</summary>
    public void RequestAwardsExit() => ui.RequestAwardsExit();

    public void ChallengesProgressChanged(DateTime monthDate, int completedDays) => challenges.ProgressChanged(monthDate, completedDays);

    /// <summary>Puts an event's reward into the cabinet, if it has a picture and the event has a container of awards.</summary>
    public void HandleEventStageCompleted(int eventId, LiveOpsRewardItem? reward)
    {
        if (reward?.GetGraphicData() is not { } graphic || findLiveOps()?.GetCustomAwardsPack(eventId) == null) return;
        var now = LiveOpsTimeManager.Now.ToLiveOpsLong();
        events.EventAwardChanged(new()
        {
            id = reward.Id.ToString(CultureInfo.InvariantCulture),
            localization_key = LiveOpsDescriptionPrefix + graphic.LocalPrefix,
            award_type = AwardType.Event,
            state = AwardState.Accepted,
            received_timestamp = now,
            IsPostcard = true,
            EndDateLong = now,
            EventId = eventId,
            FrameType = ConvertFrameStyleToFrameType(graphic.FrameStyle),
            EventState = AwardEventState.Collected,
            EventType = AwardEventType.LiveOps,
        });
    }
}
