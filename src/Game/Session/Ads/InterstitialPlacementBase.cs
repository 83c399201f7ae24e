using Corvane.Platform;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>A moment at which an interstitial may come: it decides whether one does, and locks the input while it shows.</summary>
public abstract class InterstitialPlacementBase(AdPlacement placement, AdsManagerCorvane ads, InputLocker inputLocker)
{
    public AdPlacement Placement => placement;

    public virtual bool IsAvailable => ads.IsPlacementAvailable(placement);

    /// <summary>The placement's own rule.</summary>
    public virtual bool ShouldShowInterstitial => true;

    public bool IsInterstitialCached => ads.IsInterstitialReady(placement);

    public bool CanShowPlacement => IsAvailable && ShouldShowInterstitial && IsInterstitialCached;

    protected AdsManagerCorvane Ads => ads;

    /// <summary>Shows an interstitial if one may come, and calls back when it is over: at once if there is none.</summary>
    public void ShowInterstitial(Action? onFinished, Action<AdState>? onStateChanged = null)
    {
        if (!CanShowPlacement)
        {
            onFinished?.Invoke();
            return;
        }
        var inputLock = inputLocker.LockInput(lockGamePlayInput: true);
        ads.ShowInterstitial(placement, state =>
        {
            onStateChanged?.Invoke(state);
            if (state is not (AdState.closed or AdState.noads)) return;
            inputLock.Unlock();
            onFinished?.Invoke();
        });
        OnAdStartedToShow();
    }

    protected virtual void OnAdStartedToShow() { }
}
