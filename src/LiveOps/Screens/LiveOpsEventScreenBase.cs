using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.LiveOps.LiveOpsConstants;

namespace Corvane.LiveOps;

/// <summary>What the map and the postcards share: the header, the level preview, the analytics, and leaving when the event is over.</summary>
public abstract class LiveOpsEventScreenBase(LiveOpsController controller) : AbstractWindowViewController, IOpen<EventScreenSettings>
{
    protected const double PreviewDelay = 0.2;

    LiveOpsEvent? shownEvent;
    LiveOpsLevelPreviewController? preview;

    /// <summary>Runs when the screen next gets its input back.</summary>
    Action? afterPopup;

    public override string ScreenId => "event_screen";

    public required EventHeader Header { get; init; }

    /// <summary>Builds the level preview, which stays clear of the header; without it the screen never shows one.</summary>
    public Func<SceneObject, EventHeader, LiveOpsLevelPreviewController>? PreviewTemplate { get; init; }

    /// <summary>The level that the screen would start.</summary>
    public abstract LiveOpsLevel? CurrentLevel { get; }

    /// <summary>The large pictures, which are painted when the screen is built so that they don't appear after it.</summary>
    protected abstract IEnumerable<Picture> Scenery { get; }

    protected LiveOpsController EventsController => controller;

    /// <summary>The event that was current when the screen was opened.</summary>
    protected LiveOpsEvent Event => shownEvent ?? throw new InvalidOperationException("The event screen was opened without a current event.");

    protected EventScreenSettings ScreenSettings { get; private set; } = new();

    /// <summary>Whether the screen is leaving for the start screen.</summary>
    protected bool IsAwaitHide { get; private set; }

    /// <summary>Whether the screen has found the event over, and closes itself.</summary>
    protected bool IsLost { get; private set; }

    /// <summary>The page that the tutorial popup hands back when it closes.</summary>
    protected virtual int CurrentPage => 0;

    protected bool IsRewardWaiting => Event.Progress.NotVisitedReward is { Count: > 0 };

    protected bool IsTutorialDue => !controller.IsTutorialCompleted(Event.EventType) && !Event.IsCustomValue(LiveOpsEventProgress.Tutorial);

    /// <summary>The level preview, made on first use; null unless the event has previews.</summary>
    protected LiveOpsLevelPreviewController? Preview => shownEvent is { IsLevelPreview: true } ? preview ??= BuildPreview() : null;

    public void Open(EventScreenSettings settings)
    {
        shownEvent = controller.CurrentEvent ?? shownEvent;
        ScreenSettings = settings;
        IsAwaitHide = IsLost = false;
        if (settings.Placement != LiveOpsAnalytics.OpenPlacement.none)
            controller.Analytics.LiveopsPopupOpen(Event, LiveOpsAnalytics.PopupType.ge_screen, settings.Placement);
        if (!Event.IsCustomValue(LiveOpsEventProgress.GeScreen)) Event.SetCustomValue(LiveOpsEventProgress.GeScreen, "");
        Event.ReportOnBoarding(OnBoardingStep.GeScreen);
        if (Event.Progress.CompletedOnBoardingSteps.Contains(OnBoardingStep.GameFinish)) Event.ReportOnBoarding(OnBoardingStep.GeScreenAgain);
    }

    /// <summary>Fills the screen, unless it is about to close.</summary>
    protected abstract void OnShow();

    protected override void OnInit()
    {
        Header.BackButton.Clicked += OnBackButton;
        Header.InfoButton.Clicked += OnInfoButtonPressed;
        foreach (var picture in Scenery) picture.PaintAhead(controller.WindowsManager.Canvas);
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(null);
        afterPopup = null;
        CheckEventLost(showMethod: true);
        if (!IsLost)
        {
            controller.UiAdapter.AppPopupStateChanged += OnAppPopupStateChanged;
            Preview?.OnScreenShow(Object);
            StartTimer();
            OnShow();
        }
        onComplete?.Invoke();
    }

    protected override void HideLogic(Action? onComplete)
    {
        controller.UiAdapter.AppPopupStateChanged -= OnAppPopupStateChanged;
        Preview?.OnScreenHide();
        base.HideLogic(onComplete);
    }

    protected override void OnSubscribe()
    {
        Manager.OnEscape = OnBackButton;
        controller.EventStateChanged += OnEventStateChanged;
        CheckEventLost(showMethod: false);
        var next = afterPopup;
        afterPopup = null;
        next?.Invoke();
    }

    protected override void OnUnsubscribe() => controller.EventStateChanged -= OnEventStateChanged;

    protected override void ApplyLocalization(string languageCode)
    {
        base.ApplyLocalization(languageCode);
        Header.Timer.OnLocalizationChanged();
    }

    protected override void OnResized() => preview?.UpdatePosition();

    protected void SoundClick() => controller.Sounds.RequestSound(AudioPlacement.ButtonClick);

    protected void AnalyticsClosePopup(LiveOpsAnalytics.CloseAction action) =>
        controller.Analytics.LiveopsPopupClose(Event, LiveOpsAnalytics.PopupType.ge_screen, action);

    /// <summary>Asks the game to play a level, as long as the event runs.</summary>
    protected void RequestLevelStart(LiveOpsLevel? level, SceneObject playButton)
    {
        SoundClick();
        // This may be the click that wakes the machine.
        CheckEventLost(showMethod: false);
        if (level == null || Event.State != LiveOpsEventState.Started) return;
        controller.AppStateSender.RequestLevelStart(new(Event.LevelPackId, level.LevelId, level.LevelNum, level.Difficulty, level.Progress, playButton));
        // It stays in sight until the deal has covered it, and must not end the event meanwhile.
        Unsubscribe();
    }

    /// <summary>Explains the event. <paramref name="closed"/> runs when the popup has gone and the screen has its input back.</summary>
    protected void OpenTutorialPopup(EventScreenSettings settings, Action? closed = null)
    {
        // The event may have ended within the frame since the popup was asked for.
        if (IsAwaitHide) return;
        Manager.Open<LiveOpsEventTutorialPopUpVc, EventScreenSettings>(settings, isPopup: true);
        afterPopup = closed;
    }

    /// <summary>Shows the rewards not yet seen. <paramref name="closed"/> runs when the popup has gone and the screen has its input back.</summary>
    protected void OpenRewardPopup(Action closed)
    {
        if (IsAwaitHide) return;
        var settings = new EventRewardPopupSettings(Event, Event.Progress.NotVisitedReward ?? [])
        {
            Placement = LiveOpsAnalytics.OpenPlacement.ge_screen,
            OnCloseCallback = () => afterPopup = closed,
        };
        Manager.Open<EventRewardPopUpVc, EventRewardPopupSettings>(settings, isPopup: true);
    }

    /// <summary>
    /// Ends the event if its time is up, which closes a screen that is in use. One that was opened later stays, unless the
    /// display time is over too, or the player has just come from a level or a reward (<paramref name="showMethod"/>) and has
    /// no other reward to see. A won event never closes.
    /// </summary>
    protected void CheckEventLost(bool showMethod)
    {
        if (IsLost || Event.State == LiveOpsEventState.Won || Event.FinishDate > Stage.Time.Now) return;
        Event.SetCustomValue(LiveOpsEventProgress.LastLevel, "");
        Event.UpdateState(allowFinish: true);
        var comesFromPlay = (ScreenSettings.OpenPlacement & ~LiveOpsScreenPlacement.LosePlacements) == 0;
        if (controller.IsUiTimeFinished(Event.FinishDate) || showMethod && comesFromPlay && !IsRewardWaiting) LeaveAtTimeEnd();
    }

    void LeaveAtTimeEnd()
    {
        if (IsLost) return;
        IsAwaitHide = IsLost = true;
        Unsubscribe();
        this.DelayFrames(() =>
        {
            AnalyticsClosePopup(LiveOpsAnalytics.CloseAction.time_end);
            LeaveForStartScreen();
        }, 1);
    }

    void OnBackButton()
    {
        if (!IsSubscribed) return;
        IsAwaitHide = true;
        SoundClick();
        AnalyticsClosePopup(LiveOpsAnalytics.CloseAction.back);
        Event.UpdateState(allowFinish: true);
        LeaveForStartScreen();
    }

    void OnInfoButtonPressed()
    {
        SoundClick();
        OpenTutorialPopup(new() { CurrentPage = CurrentPage });
    }

    void LeaveForStartScreen()
    {
        Manager.Close<LiveOpsEventScreenBase>(withOpenPrevious: false);
        controller.UiAdapter.OpenStartScreen();
    }

    void StartTimer()
    {
        Header.Timer.StopTimer();
        Header.Timer.Hide();
        if (Event.State != LiveOpsEventState.Won) Header.Timer.StartTimer(Event.FinishDate, OnFinishTimer);
    }

    void OnFinishTimer()
    {
        // Under a popup the screen waits until that has closed.
        if (IsSubscribed) CheckEventLost(showMethod: false);
    }

    void OnEventStateChanged(LiveOpsEvent changed, LiveOpsEventState state)
    {
        if (changed == Event && state is LiveOpsEventState.Lost or LiveOpsEventState.Missed) LeaveAtTimeEnd();
    }

    LiveOpsLevelPreviewController? BuildPreview()
    {
        var made = PreviewTemplate?.Invoke(Object.AddChild("Preview"), Header);
        made?.Button.Clicked += () => RequestLevelStart(CurrentLevel, made.Button.Object);
        return made;
    }
}
