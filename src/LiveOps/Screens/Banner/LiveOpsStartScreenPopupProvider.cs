using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Decides when the popup that closes an event is due, and opens it once for each event.</summary>
/// <param name="controller">The module's controller.</param>
/// <param name="onOpenPopup">Called just before the popup opens.</param>
public sealed class LiveOpsStartScreenPopupProvider(LiveOpsController controller, Action onOpenPopup) : IStartScreenPopupProvider
{
    int? shownEventId;

    /// <summary>Never called: this provider does not watch the event, it only answers when asked.</summary>
    public Action<IStartScreenPopupProvider>? RequestToShowPopup { get; set; }

    /// <summary>Returns whether the popup is due. An ended event that will never get one is finished here, so that the next one can come.</summary>
    public bool IsNeedToShowPopup()
    {
        if (controller.CurrentEvent is not { } current || current.Id == shownEventId) return false;
        if (!current.IsInitialized || current.IsCustomValue(LiveOpsEventProgress.Finished))
        {
            controller.UpdateState(allowFinish: true);
            return false;
        }
        if (StatusOf(current) == null) return false;
        if (!WentUnseen(current) && Stage.Current.Time.Now <= controller.GetUiFinishTime(current.Progress, current.Config.duration)) return true;
        FinishCurrentEvent();
        return false;
    }

    public bool ShowPopup(Action? closeCallback)
    {
        if (!IsNeedToShowPopup() || controller.CurrentEvent is not { } current || StatusOf(current) is not { } status) return false;
        onOpenPopup();
        shownEventId = current.Id;
        controller.WindowsManager.Open<EventFinishedPopUpVc, EventFinishedPopUpSettings>(new(status, closeCallback), isPopup: true);
        return true;
    }

    /// <summary>Whether an event ran out before it was ready, or before its banner was shown.</summary>
    internal static bool WentUnseen(LiveOpsEvent ended) => ended.State == LiveOpsEventState.Missed
        && !(ended.IsCustomValue(LiveOpsEventProgress.WasInitialized) && ended.IsCustomValue(LiveOpsEventProgress.BannerShown));

    internal void FinishCurrentEvent()
    {
        controller.SetEventFinished();
        controller.UpdateState(allowFinish: true);
    }

    static EventFinishStatus? StatusOf(LiveOpsEvent current) => current.State switch
    {
        LiveOpsEventState.Won => EventFinishStatus.All,
        LiveOpsEventState.Lost => EventFinishStatus.Partially,
        LiveOpsEventState.Missed => EventFinishStatus.Nothing,
        _ => null,
    };
}
