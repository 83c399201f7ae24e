/*
 * Shows the closing popup of an event, won or lost, and settles the event when the popup hides.
 * Open stores the settings and the current event, then picks the texts and one of two layouts. The
 * button and the escape handler share one method that closes the window through the Manager. The
 * settling itself is in HideLogic, which works on the settings and the event that Open stored.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>How much of an event the player completed.</summary>
public enum EventFinishStatus
{
    All = 0,
    Partially = 1,
    Nothing = 2,
}

/// <summary>How the event ended, and what to call when the popup has gone, by its button or otherwise.</summary>
public sealed record EventFinishedPopUpSettings(EventFinishStatus FinishStatus, Action? Callback = null);

/// <summary>Tells the player that an event has ended. When it goes away, the event is marked as finished.</summary>
public sealed class EventFinishedPopUpVc(LiveOpsController controller) : AbstractWindowViewController, IOpen<EventFinishedPopUpSettings>
{
    EventFinishedPopUpSettings settings = new(EventFinishStatus.Nothing);
    /// <summary>
    /// The event for which the popup was opened. It is null before Open, when Open found no current
    /// event, and again after HideLogic.
    /// </summary>
    LiveOpsEvent? ended;

    /// <summary>
    /// Partially, for example, gives partially_finished_event_popup.
    /// </summary>
    public override string ScreenId => $"{settings.FinishStatus.ToString().ToLowerInvariant()}_finished_event_popup";

    public required LiveOpsFinishLayout WinLayout { get; init; }

    public required LiveOpsFinishLayout LoseLayout { get; init; }

    public required Caption TitleText { get; init; }

    /// <summary>Says that the time is up; hidden when the event was won.</summary>
    public required Caption TimerText { get; init; }

    public required Caption MessageText { get; init; }

    public required Button ActiveButton { get; init; }

    /// <summary>
    /// Only All counts as a win. Partially and Nothing get the same layout and texts, and differ
    /// here just in ScreenId.
    /// </summary>
    bool IsWon => settings.FinishStatus == EventFinishStatus.All;

    LiveOpsAnalytics.PopupType WindowType => IsWon ? LiveOpsAnalytics.PopupType.g_event_win : LiveOpsAnalytics.PopupType.g_event_time_over;

    public static EventFinishedPopUpVc Build(
        SceneObject window, LiveOpsController controller, LiveOpsBundleData bundle, Func<SceneObject, LiveOpsFinishLayout> winLayout)
    {
        var sheet = window.AddDialog();
        var art = sheet.AddArt();
        var win = art.AddChild("Win").Fill();
        win.AddEventBack(bundle).AddRays();
        return window.Add(new EventFinishedPopUpVc(controller)
        {
            WinLayout = winLayout(win),
            LoseLayout = LiveOpsFinishLoseLayout.Build(art.AddChild("Lose").Fill(), bundle),
            TitleText = sheet.AddTitle().InEventFont(),
            TimerText = sheet.AddText("liveops_postcard_end_nexttime_text1", ProjectFontStyle.CalloutBold).Centred().InEventFont(),
            MessageText = sheet.AddNote().InEventFont(),
            ActiveButton = sheet.AddFilledButton().InEventFont(),
        });
    }

    public void Open(EventFinishedPopUpSettings data)
    {
        // Checked before anything is stored: an undefined value would otherwise pass for a loss
        // and put its bare number into ScreenId.
        if (!Enum.IsDefined(data.FinishStatus)) throw new ArgumentOutOfRangeException(nameof(data), data.FinishStatus, null);
        settings = data;
        ended = controller.CurrentEvent;
        if (ended != null) controller.Analytics.LiveopsPopupOpen(ended, WindowType, LiveOpsAnalytics.OpenPlacement.g_startscreen);
        TimerText.Object.Active = !IsWon;
        TitleText.Says(IsWon ? "liveops_postcard_completed_title" : "liveops_postcard_end_nexttime_title");
        MessageText.Says(IsWon ? "liveops_postcard_completed_text" : "liveops_postcard_end_nexttime_text2");
        ActiveButton.Says(IsWon ? "liveops_postcard_completed_button_ok" : "liveops_postcard_end_nexttime_button");
        (IsWon ? WinLayout : LoseLayout).Show(controller);
        (IsWon ? LoseLayout : WinLayout).Hide();
    }

    protected override void OnInit() => ActiveButton.Clicked += OnActiveButtonPressed;

    protected override void OnSubscribe() => Manager.OnEscape = OnActiveButtonPressed;

    protected override void HideLogic(Action? onComplete)
    {
        base.HideLogic(onComplete);
        // The field is emptied first, so a second hide cannot finish the event again. The event is
        // marked only while it is still the controller's current one, and not during screen
        // casting.
        var finished = ended;
        ended = null;
        if (finished != null && finished == controller.CurrentEvent && !controller.Settings.IsScreenCasting) controller.SetEventFinished();
        // Taken out of the settings before it runs, so it is called once for each Open, and a
        // callback that opens this popup again keeps its new settings.
        var closed = settings.Callback;
        settings = settings with { Callback = null };
        closed?.Invoke();
    }

    void OnActiveButtonPressed()
    {
        // Must come before Close, because HideLogic clears the event that is reported here.
        if (ended != null) controller.Analytics.LiveopsPopupClose(ended, WindowType, LiveOpsAnalytics.CloseAction.ok);
        controller.Sounds.RequestSound(AudioPlacement.ButtonClick);
        Manager.Close<EventFinishedPopUpVc>(withOpenPrevious: false);
    }
}
