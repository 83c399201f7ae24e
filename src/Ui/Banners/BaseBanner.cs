using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Shows and hides a banner; the callback of a motion that is cut short comes at once.</summary>
public interface IBannerAnimation
{
    void Show(bool animated, Action? callback);
    void Hide(bool animated, Action? callback);

    /// <summary>Brings a running motion to its end.</summary>
    void DoFinalize();
}

/// <summary>A banner on a start screen. The module that it belongs to decides on its state; the screen shows it, hides it and gives it input.</summary>
public abstract class BaseBanner<T> : Component, IBanner where T : Component
{
    IBannerAnimation animation = null!;
    bool isSubscribed, isShown;

    /// <summary>What is shown and hidden; the own object unless another is set.</summary>
    public SceneObject? RootBannerObject { get; init; }

    /// <summary>Fades the banner.</summary>
    public Group? CanvasGroup { get; init; }

    public BannerState State { get; private set; }

    /// <summary>The banner's content, once there is any.</summary>
    protected T? BannerView { get; set; }

    /// <summary>Whether its screen is shown, whatever the banner's own state.</summary>
    protected bool IsShown => isShown;

    protected virtual bool CanSubscribe => !isSubscribed;

    SceneObject Root => RootBannerObject ?? Object;

    public void Initialize(IBannerAnimation? bannerAnimation)
    {
        animation = bannerAnimation ?? new DefaultBannerAnimation(Root, CanvasGroup);
        OnInitialize();
    }

    public void Show()
    {
        isShown = true;
        OnShow();
    }

    public void Hide()
    {
        isShown = false;
        animation.DoFinalize();
        if (BannerView != null) SetBannerState(BannerState.Hidden, animated: false, null);
        else State = BannerState.Hidden;
    }

    public void Subscribe()
    {
        if (!CanSubscribe) return;
        isSubscribed = true;
        OnSubscribe();
    }

    public void Unsubscribe()
    {
        if (!isSubscribed) return;
        isSubscribed = false;
        OnUnsubscribe();
    }

    /// <summary>Goes over to another state. The callback is for those that show or hide the banner.</summary>
    public void SetBannerState(BannerState state, bool animated, Action? callback)
    {
        if (state == State) return;
        State = state;
        switch (state)
        {
            case BannerState.Hidden:
                animation.Hide(animated, callback);
                break;
            case BannerState.Active or BannerState.ActiveStub:
                animation.Show(animated, callback);
                break;
            case BannerState.Loading:
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(state), state, null);
        }
        OnStateUpdated();
    }

    /// <summary>Completes a running animation, whose path was computed for the other orientation.</summary>
    public void OnOrientationChanged(LumoScreenOrientation orientation) => animation.DoFinalize();

    protected abstract void OnInitialize();
    protected abstract void OnBecomeVisible();
    protected abstract void OnSubscribe();
    protected abstract void OnUnsubscribe();
    protected abstract void OnFocused();

    /// <summary>Decides on the state and sets it.</summary>
    protected abstract void UpdateBannerState();

    protected virtual void OnStateUpdated() { }

    protected virtual void OnShow() => UpdateBannerState();

    protected override void OnEnabled()
    {
        if (isShown) OnBecomeVisible();
    }

    protected override void OnFocusChanged(bool focused)
    {
        if (focused && isSubscribed) OnFocused();
    }
}
