using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The view of an <see cref="AbstractWindowController{T}"/>.</summary>
public abstract class AbstractWindowView : Component
{
    IShowAnimation? showAnimation;
    IHideAnimation? hideAnimation;
    Group? group;
    bool shown, unloaded;

    public bool IsOneOff { get; init; }
    public LumoUiMultiTouch MultiTouch { get; init; }
    public SafeAreaBase? SafeArea { get; init; }

    /// <summary>Called when the view is destroyed.</summary>
    internal Action? Finalized { get; set; }

    internal WindowInput Input { get; private set; } = null!;

    public virtual void Init()
    {
        showAnimation = Get<IShowAnimation>();
        hideAnimation = Get<IHideAnimation>();
        group = Get<Group>();
        Input = new(Object, MultiTouch);
        Input.Close();
    }

    public void Show(bool playAnimation, Action? onComplete)
    {
        shown = true;
        if (SafeArea is { IsApplied: false }) SafeArea.Apply();
        if (playAnimation && showAnimation != null) showAnimation.PlayShow(() => ShowLogic(null), onComplete);
        else ShowLogic(onComplete);
    }

    public void Hide(bool playAnimation, Action? onComplete)
    {
        shown = false;
        if (playAnimation && hideAnimation != null) hideAnimation.PlayHide(LeaveUnlessBack, onComplete);
        else HideLogic(onComplete);

        void LeaveUnlessBack()
        {
            if (!shown) HideLogic(null);
        }
    }

    public void Unload()
    {
        if (unloaded) return;
        unloaded = true;
        OnUnload();
        Object.Destroy();
    }

    /// <summary>Runs when the window loses its input: here the view stops listening to its buttons.</summary>
    protected internal abstract void OnUnsubscribe();

    protected virtual void OnUnload() { }

    protected internal virtual void OnOrientationChanged(LumoScreenOrientation orientation) => SafeArea?.OnRotate(orientation);

    /// <summary>Makes the view visible, in front of the others.</summary>
    protected virtual void ShowLogic(Action? onComplete)
    {
        Object.Active = true;
        SetVisible(true);
        Object.MoveToFront();
        onComplete?.Invoke();
    }

    /// <summary>Makes the view invisible.</summary>
    protected virtual void HideLogic(Action? onComplete)
    {
        // A view with a group of its own only fades, so that its routines go on.
        if (group != null) SetVisible(false);
        else Object.Active = false;
        onComplete?.Invoke();
    }

    protected override void OnDestroyed() => Finalized?.Invoke();

    void SetVisible(bool isVisible)
    {
        if (group == null) return;
        group.Alpha = isVisible ? 1 : 0;
        group.Usable = group.TakesClicks = isVisible;
    }
}
