/*
 * Turns the current event's state into what the start screen's banner shows. Controller events,
 * clicks, the view's timer and regained focus lead to `UpdateBannerState`, which picks a case from
 * the event and goes through `SetBannerState` to animate. `Show` and `Hide` switch those updates
 * on and off, while `Subscribe` and `Unsubscribe` separately attach and detach the handlers. When
 * an ended event's popup is due, the banner becomes a stub and asks for the popup; opening it
 * freezes the banner, and closing it hides the banner, looks for the next event and subscribes
 * again.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The start screen's way into the current event. It follows the event's state, and offers the closing popup when it has ended.</summary>
public sealed class LiveOpsBanner : Component, IBanner, IStartScreenPopupProvider
{
    readonly LiveOpsController controller;
    readonly IBannerAnimation animation;
    readonly LiveOpsStartScreenPopupProvider popupProvider;
    /// <summary>
    /// Belongs to one event and is kept while hidden; `TryMakeView` replaces it when the current
    /// event is another one.
    /// </summary>
    LiveOpsBannerView? view;
    /// <summary>
    /// Updates run only with `isShown` set and `isFinishPopupShown` clear; the latter also makes
    /// `Subscribe` refuse.
    /// </summary>
    bool isShown, isSubscribed, isFinishPopupShown;

    LiveOpsBanner(LiveOpsController controller, IBannerAnimation animation)
    {
        this.controller = controller;
        this.animation = animation;
        popupProvider = new(controller, OnFinishPopupOpened);
    }

    /// <summary>Called when the event has ended and its closing popup is due.</summary>
    public Action<IStartScreenPopupProvider>? RequestToShowPopup { get; set; }

    public BannerState State { get; private set; }

    public bool IsBannerActive => State is BannerState.Active or BannerState.ActiveStub;

    public bool IsBannerVisible => view is { Object.IsActive: true };

    /// <summary>Makes an object hold the view of whichever event is current. Without an animation it pops in and fades out.</summary>
    public static LiveOpsBanner Build(SceneObject banner, LiveOpsController controller, IBannerAnimation? animation = null) =>
        banner.Add(new LiveOpsBanner(controller, animation ?? LiveOpsBannerAnimation.Create(banner)));

    public void Show()
    {
        isShown = true;
        // If the flag were left from an earlier popup, the update below would return at once and
        // `Subscribe` would do nothing.
        isFinishPopupShown = false;
        // The last event may have been finished while no banner was there to ask for the next one.
        if (controller is { IsEnabled: true, CurrentEvent: null }) controller.UpdateState(allowFinish: true);
        UpdateBannerState();
    }

    public void Hide()
    {
        // Cleared first, so that a hide callback left over from a closed popup stops before it
        // updates the controller or subscribes.
        isShown = false;
        animation.DoFinalize();
        if (view == null) State = BannerState.Hidden;
        else SetBannerState(BannerState.Hidden, animated: false);
    }

    public void Subscribe()
    {
        if (isFinishPopupShown || isSubscribed) return;
        // Set before the update below, because a view made there gets its handlers only if this is
        // true.
        isSubscribed = true;
        controller.EventChanged += UpdateBannerState;
        controller.EventInitializationStateChanged += OnInitializationStateChanged;
        controller.EventStateChanged += OnEventStateChanged;
        view?.Subscribe(OnBannerClick, OnFinishTimer);
        // The event may have come or ended while a popup covered the start screen.
        UpdateBannerState();
    }

    public void Unsubscribe()
    {
        isSubscribed = false;
        view?.Unsubscribe();
        controller.EventChanged -= UpdateBannerState;
        controller.EventInitializationStateChanged -= OnInitializationStateChanged;
        controller.EventStateChanged -= OnEventStateChanged;
    }

    public bool IsNeedToShowPopup() => popupProvider.IsNeedToShowPopup();

    public bool ShowPopup(Action? closeCallback) => popupProvider.ShowPopup(() => OnFinishPopupClosed(closeCallback));

    protected override void OnFocusChanged(bool focused)
    {
        // Time may have run past the event's end without any controller event, so the state is
        // checked again.
        if (focused && isSubscribed) this.DelayFrames(UpdateBannerState, 1);
    }

    protected override void OnDestroyed()
    {
        isShown = false;
        Unsubscribe();
    }

    void OnInitializationStateChanged(LiveOpsEvent changed) => UpdateBannerState();

    void OnEventStateChanged(LiveOpsEvent changed, LiveOpsEventState state) => UpdateBannerState();

    void UpdateBannerState()
    {
        if (!isShown || isFinishPopupShown) return;
        if (!controller.IsEnabled || controller.CurrentEvent is not { } current || !current.InitState.HasFlag(InitState.validate_banner))
        {
            SetBannerState(BannerState.Hidden, animated: false);
        }
        else if (LiveOpsStartScreenPopupProvider.WentUnseen(current))
        {
            // Checked before `TryMakeView`, so no view is built for such an event.
            popupProvider.FinishCurrentEvent();
        }
        else if (!TryMakeView(current) || current.State == LiveOpsEventState.Idle)
        {
            // The view is made before the state is tested, so an idle event already has one,
            // hidden, when it starts.
            SetBannerState(BannerState.Hidden, animated: false);
        }
        else if (current.State == LiveOpsEventState.Started)
        {
            // The end can pass without the timer having fired; this takes the same path as the
            // timer.
            if (current.FinishDate < Stage.Time.Now) OnFinishTimer();
            else ShowStarted(current);
        }
        else if (IsNeedToShowPopup())
        {
            // Only the view's handlers go; the controller's stay until the popup opens. An ended
            // event whose popup isn't due leaves the banner as it is.
            view?.Unsubscribe();
            SetBannerState(BannerState.ActiveStub, animated: false);
            RequestToShowPopup?.Invoke(this);
        }
    }

    /// <summary>Makes the view of an event unless it is there; returns false when the event has none.</summary>
    bool TryMakeView(LiveOpsEvent current)
    {
        if (view?.Event == current) return true;
        // Resets `State` too. Otherwise, going from one running event to another, `SetBannerState`
        // would find `Active` unchanged and never show the new view.
        SetBannerState(BannerState.Hidden, animated: false);
        view?.Object.Destroy();
        view = current.Banner?.MakeUnder(Object, active: false) as LiveOpsBannerView;
        if (view == null) return false;
        view.Object.Name = $"{current.Id}";
        view.Initialize(current);
        if (isSubscribed) view.Subscribe(OnBannerClick, OnFinishTimer);
        return true;
    }

    /// <summary>Shows a running event, and reports its first showing, and its first showing with everything downloaded.</summary>
    void ShowStarted(LiveOpsEvent current)
    {
        var isFirst = !current.GetCustomValue(LiveOpsEventProgress.BannerShown, out var shown);
        // The stored value tells the two reports apart. A first showing during the download stores
        // "" and reports; once initialized, "" becomes "1" and a second report follows; after "1"
        // there are none.
        if (isFirst || (string.IsNullOrEmpty(shown) && current.IsInitialized))
        {
            current.SetCustomValue(LiveOpsEventProgress.BannerShown, current.IsInitialized ? "1" : "");
            controller.Analytics.LiveopsShowBanner(current, current.InitState.HasFlag(InitState.download_packs));
        }
        SetBannerState(BannerState.Active, animated: isFirst);

        // The screen is built before the click, so that its large pictures are painted by then.
        if (current.IsInitialized) controller.WindowsManager.Prepare<LiveOpsEventScreenBase>();
    }

    void SetBannerState(BannerState state, bool animated, Action? callback = null)
    {
        if (state == State)
        {
            // Nothing is animated here, but the caller's next step must still run.
            callback?.Invoke();
            return;
        }
        State = state;
        if (state == BannerState.Hidden)
        {
            animation.Hide(animated, callback);
            return;
        }
        animation.Show(animated, callback);
        if (state == BannerState.Active) view?.ShowActiveState();
        else view?.ShowActiveStateStub();
    }

    void OnBannerClick()
    {
        controller.Sounds.RequestSound(AudioPlacement.ButtonClick);
        // This may be the click that wakes the machine, after the end of the event.
        UpdateBannerState();
        // The update may have hidden the banner or changed the event, so both are read afresh.
        if (State != BannerState.Active || controller.CurrentEvent is not { } current) return;
        controller.OnBannerClicked();
        if (current.IsInitialized)
        {
            controller.UiAdapter.CloseStartScreen();
            controller.OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);
        }
        else if (!controller.ResourceManager.IsInternetConnection)
        {
            Alert(LiveOpsAnalytics.PopupType.g_event_no_connection, LiveOpsAlertPopupType.NoInternet);
        }
        else if (controller.ResourceManager.IsNoDiskSpace)
        {
            Alert(LiveOpsAnalytics.PopupType.g_event_full_storage, LiveOpsAlertPopupType.NoDiskSpace);
        }
        else if (current.InitState.HasFlag(InitState.download_packs) && !current.InitState.HasFlag(InitState.Data))
        {
            Alert(LiveOpsAnalytics.PopupType.g_event_smth_wrong, LiveOpsAlertPopupType.SomethingWrong);
        }
        else
        {
            controller.Analytics.LiveopsShowLoading(current);
            controller.UiAdapter.OpenLoadingScreen();
        }

        void Alert(LiveOpsAnalytics.PopupType reported, LiveOpsAlertPopupType alert)
        {
            controller.Analytics.LiveopsPopupOpen(current, reported, LiveOpsAnalytics.OpenPlacement.g_startscreen);
            controller.UiAdapter.OpenAlertPopup(alert);
        }
    }

    void OnFinishTimer()
    {
        if (controller.CurrentEvent is not { State: LiveOpsEventState.Started } current)
        {
            UpdateBannerState();
            return;
        }
        // Marked before the update, which then finds the last chance already used up.
        current.SetCustomValue(LiveOpsEventProgress.LastLevel, "");
        controller.UpdateState(allowFinish: true);
    }

    void OnFinishPopupOpened()
    {
        // Keeps the stub unchanged under the popup until `OnFinishPopupClosed` clears the flag.
        isFinishPopupShown = true;
        Unsubscribe();
        SetBannerState(BannerState.ActiveStub, animated: false);
    }

    void OnFinishPopupClosed(Action? closeCallback)
    {
        animation.DoFinalize();
        closeCallback?.Invoke();
        // The callback waits for the hiding animation, or runs at once if the banner is already
        // hidden.
        SetBannerState(BannerState.Hidden, animated: true, () =>
        {
            // Must precede `Subscribe`, which refuses while it is set. The controller moves on
            // first, so the update inside `Subscribe` draws the resulting event.
            isFinishPopupShown = false;
            if (!isShown) return;
            controller.UpdateState(allowFinish: true);
            Subscribe();
        });
    }
}
