using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>A window whose controller is a plain object and whose view may be another one when the screen is tall than when it is wide.</summary>
public abstract class AbstractWindowController<T> : IWindowController where T : AbstractWindowView
{
    readonly RunningHide hiding = new();
    ILocalizationListener? localization;
    bool unloaded;

    public abstract string ScreenId { get; }

    public bool IsShown { get; private set; }
    public bool IsHiding => hiding.IsRunning;

    public bool IsSubscribed { get; private set; }
    public bool IsOneOff => View.IsOneOff;
    public Type ViewType => typeof(T);

    protected T View { get; private set; } = null!;
    protected IWindowsManager Manager { get; private set; } = null!;

    /// <summary>The orientation that the window last adapted to.</summary>
    protected LumoScreenOrientation ActualWindowOrientation { get; private set; }

    public SceneObject GetView() => View.Object;

    public void Init(IWindowsManager manager, AbstractWindowView? view, ILocalizationListener? listener)
    {
        Manager = manager;
        localization = listener;
        View = (T)view!;
        View.Finalized = ViewDestroyed;
        ActualWindowOrientation = manager.Orientation;
        OnInit();
    }

    public void Show(bool playAnimation, Action? onComplete)
    {
        if (IsShown)
        {
            onComplete?.Invoke();
            AfterShow();
            return;
        }
        IsShown = true;
        Manager.OrientationChanged += OrientationChanged;
        if (localization != null)
        {
            localization.LocalizationChanged += ApplyLocalization;
            ApplyLocalization(localization.GetLanguageCode());
        }
        OnShow(playAnimation, () =>
        {
            AfterShow();
            onComplete?.Invoke();
        });
        if (ActualWindowOrientation != Manager.Orientation) OrientationChanged(Manager.Orientation);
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
        OnHide(playAnimation, hiding.Begin(Disappeared));

        void Disappeared()
        {
            AfterHide();
            onComplete?.Invoke();
        }
    }

    public void EndHide()
    {
        if (IsHiding && !IsShown) View.Hide(playAnimation: false, null);
        hiding.End();
    }

    public void Subscribe()
    {
        if (IsSubscribed) return;
        IsSubscribed = true;
        View.Input.Give();
        OnSubscribe();
    }

    public void Unsubscribe()
    {
        if (!IsSubscribed) return;
        IsSubscribed = false;
        View.Input.Take();
        View.OnUnsubscribe();
        OnUnsubscribe();
    }

    public void Unload()
    {
        if (unloaded) return;
        unloaded = true;
        OnUnload();
        View.Unload();
    }

    protected virtual void OnInit() { }
    protected abstract void OnSubscribe();
    protected virtual void OnUnsubscribe() { }
    protected virtual void AfterShow() { }
    protected virtual void AfterHide() { }
    protected virtual void OnUnload() { }

    /// <summary>Runs when a view was destroyed.</summary>
    protected virtual void OnFinalize() { }

    /// <summary>Runs each time the window is about to be shown, and when the language changes.</summary>
    protected virtual void OnLanguageChanged(string languageCode) { }

    /// <summary>Runs when a shown window has become tall or wide.</summary>
    protected virtual void OnOrientationChanged(LumoScreenOrientation orientation) { }

    /// <summary>Runs before another view takes the place of the current one.</summary>
    protected virtual void OnViewChange(T oldView, T newView) { }

    protected virtual void OnShow(bool playAnimation, Action? onComplete) => View.Show(playAnimation, onComplete);

    protected virtual void OnHide(bool playAnimation, Action? onComplete) => View.Hide(playAnimation, onComplete);

    void ViewDestroyed()
    {
        if (IsShown) Unlisten();
        OnFinalize();
    }

    void Unlisten()
    {
        Manager.OrientationChanged -= OrientationChanged;
        if (localization != null) localization.LocalizationChanged -= ApplyLocalization;
    }

    void ApplyLocalization(string languageCode)
    {
        AbstractWindowViewController.Mirror(View.Object, localization);
        OnLanguageChanged(languageCode);
    }

    void OrientationChanged(LumoScreenOrientation orientation)
    {
        ActualWindowOrientation = Manager.Orientation;
        OnOrientationChanged(orientation);
        var next = Manager.GetView<T>();
        if (next != View)
        {
            OnViewChange(View, next);
            var hadInput = IsSubscribed;
            Unsubscribe();
            Hide(beforePopup: false, playAnimation: false, null);
            // The new view takes the old one's place among its siblings, so that it doesn't cover a popup.
            var place = View.Object.Index;
            View = next;
            View.Finalized = ViewDestroyed;
            Show(playAnimation: false, null);
            View.Object.Index = place;
            if (hadInput) Subscribe();
        }
        View.OnOrientationChanged(orientation);
    }
}
