using System.Numerics;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>A screen or popup that is one component on its own object: almost every window is of this kind.</summary>
public abstract class AbstractWindowViewController : Component, IWindowController
{
    readonly RunningHide hiding = new();
    IShowAnimation? showAnimation;
    IHideAnimation? hideAnimation;
    WindowInput input = null!;
    ILocalizationListener? localization;
    bool unloaded, wasSubscribed;

    public abstract string ScreenId { get; }

    /// <inheritdoc/>
    public bool IsOneOff { get; init; }

    /// <summary>Keeps the window's content inside the safe area.</summary>
    public SafeAreaBase? SafeArea { get; init; }

    public LumoUiMultiTouch MultiTouch { get; init; }

    public bool IsShown { get; private set; }

    public bool IsHiding => hiding.IsRunning;

    public bool IsSubscribed => input.IsOn;

    public Type ViewType => GetType();

    /// <summary>The manager that opened the window.</summary>
    protected IWindowsManager Manager { get; private set; } = null!;

    /// <summary>The orientation that the window last adapted to.</summary>
    protected LumoScreenOrientation ActualWindowOrientation { get; private set; }

    public SceneObject GetView() => Object;

    public void Init(IWindowsManager manager, AbstractWindowView? view, ILocalizationListener? listener)
    {
        Manager = manager;
        localization = listener;
        showAnimation = Get<IShowAnimation>();
        hideAnimation = Get<IHideAnimation>();
        input = new(Object, MultiTouch);
        input.Close();
        ActualWindowOrientation = manager.Orientation;
        OnInit();
    }

    public void Show(bool playAnimation, Action? onComplete)
    {
        if (IsShown)
        {
            onComplete?.Invoke();
            Stage.Guard(AfterShow, this);
            return;
        }
        IsShown = true;
        if (SafeArea is { IsApplied: false }) SafeArea.Apply();
        if (localization != null) localization.LocalizationChanged += ApplyLocalization;
        Manager.OrientationChanged += OnOrientationChanged;
        if (playAnimation && showAnimation != null)
        {
            showAnimation.PlayShow(() => Do(ShowLogic, isVisible: true, Appeared), onComplete);
        }
        else
        {
            Do(ShowLogic, isVisible: true, () =>
            {
                Appeared();
                onComplete?.Invoke();
            });
        }
        if (ActualWindowOrientation != Manager.Orientation) OnOrientationChanged(Manager.Orientation);
    }

    public void Hide(bool beforePopup, bool playAnimation, Action? onComplete)
    {
        if (beforePopup || !IsShown)
        {
            Disappeared();
            return;
        }
        IsShown = false;
        Unlisten();
        if (playAnimation && hideAnimation != null) hideAnimation.PlayHide(LeaveUnlessBack, hiding.Begin(Disappeared));
        else Do(HideLogic, isVisible: false, Disappeared);

        void LeaveUnlessBack()
        {
            if (!IsShown) Do(HideLogic, isVisible: false);
        }

        void Disappeared()
        {
            Stage.Guard(AfterHide, this);
            onComplete?.Invoke();
        }
    }

    public void EndHide()
    {
        if (IsHiding && !IsShown) Do(HideLogic, isVisible: false);
        hiding.End();
    }

    public void Subscribe()
    {
        if (IsSubscribed) return;
        input.Give();
        OnSubscribe();
    }

    public void Unsubscribe()
    {
        if (!IsSubscribed) return;
        input.Take();
        Stage.Guard(OnUnsubscribe, this);
    }

    public void Unload()
    {
        if (unloaded) return;
        unloaded = true;
        OnUnload();
        Object.Destroy();
    }

    /// <summary>Runs once, when the window is made.</summary>
    protected virtual void OnInit() { }

    /// <summary>Runs each time the window gets input: here it starts to listen to its buttons.</summary>
    protected virtual void OnSubscribe() { }

    /// <summary>Runs each time the window loses its input.</summary>
    protected virtual void OnUnsubscribe() { }

    /// <summary>Runs each time the window has become visible.</summary>
    protected virtual void AfterShow() { }

    /// <summary>Runs each time the window was hidden, or covered by a popup.</summary>
    protected virtual void AfterHide() { }

    /// <summary>Runs once, before the window is destroyed.</summary>
    protected virtual void OnUnload() { }

    /// <summary>Runs each time the window is shown, and when the language changes; mirrors it for languages written from right to left.</summary>
    protected virtual void ApplyLocalization(string languageCode) => Mirror(Object, localization);

    /// <summary>Runs when a shown window has become tall or wide.</summary>
    protected virtual void OnOrientationChanged(LumoScreenOrientation orientation)
    {
        ActualWindowOrientation = Manager.Orientation;
        SafeArea?.OnRotate(orientation);
    }

    /// <summary>Makes the window visible, in front of the others.</summary>
    protected virtual void ShowLogic(Action? onComplete)
    {
        Object.Active = true;
        Object.MoveToFront();
        onComplete?.Invoke();
    }

    /// <summary>Makes the window invisible.</summary>
    protected virtual void HideLogic(Action? onComplete)
    {
        Object.Active = false;
        onComplete?.Invoke();
    }

    /// <summary>For a module's window: gives up the input while a popup of the game is open, and takes it back if it had it.</summary>
    protected void OnAppPopupStateChanged(bool opened)
    {
        if (opened)
        {
            wasSubscribed = IsSubscribed;
            Unsubscribe();
        }
        else if (wasSubscribed)
        {
            Subscribe();
        }
    }

    protected override void OnDestroyed()
    {
        if (IsShown) Unlisten();
    }

    internal static void Mirror(SceneObject window, ILocalizationListener? localization) =>
        window.Scale = new Vector2(localization?.IsArabic() == true ? -1 : 1, 1);

    /// <summary>Shows or hides the window, and goes on even if that fails: otherwise no window would have input, or a closed one would take the clicks.</summary>
    void Do(Action<Action?> logic, bool isVisible, Action? then = null)
    {
        var isDone = false;
        try
        {
            logic(GoOn);
        }
        catch (Exception error)
        {
            Stage.Log.Error(error, this);
            Object.Active = isVisible;
            GoOn();
        }

        void GoOn()
        {
            if (isDone) return;
            isDone = true;
            then?.Invoke();
        }
    }

    void Appeared() => Stage.Guard(() =>
    {
        if (localization != null) ApplyLocalization(localization.GetLanguageCode());
        AfterShow();
    }, this);

    void Unlisten()
    {
        if (localization != null) localization.LocalizationChanged -= ApplyLocalization;
        Manager.OrientationChanged -= OnOrientationChanged;
    }
}
