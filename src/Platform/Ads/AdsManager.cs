/*
 * Shows banners, full-screen ads and cross-promotion through the plug-ins, and tells the game how
 * each ad fares. Initialize registers OnNativeMessage and starts the ads plug-in, whose messages
 * then arrive as state changes. The Show methods with a callback go through Follow, which keeps
 * the callback while the ad is open. States from a successful Show and from the plug-in meet in
 * the same On...StateChanged methods, which update the shown flags, raise the events and call the
 * kept callback. A callback is dropped once its ad is closed, which frees the place for the next
 * one.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Platform;

public enum CrossPromoState
{
    noAds,
    shown,
    closed,
}

/// <summary>
/// The names go to the plug-in in upper case, bottom as "BOTTOM", so renaming a member changes what
/// is sent.
/// </summary>
public enum LumoBannerPosition
{
    top,
    bottom,
}

public enum BannerAlignment
{
    bottom,
    center,
    top,
}

/// <summary>
/// Requests ads from the plug-ins. Each kind is disabled until it is enabled,
/// and a caller that waits for an ad that won't come is called back at once.
/// </summary>
public class AdsManager(IAdsScreenRotator? screenRotator = null)
{
    // One full-screen ad at a time; app-open ads have their own callback.
    Action<AdState>? adsCallback, openAdsCallback;
    Action<CrossPromoState>? crossPromoCallback;
    /// <summary>
    /// The shown flags are fields because Changed sets them by reference; the two started flags are
    /// never reset, so each plug-in starts only once.
    /// </summary>
    bool isStarted, isCrossPromoStarted, isInterstitialShown, isRewardedShown, isOpenAdShown;

    /// <summary>Raised when ads can be asked for.</summary>
    public event Action? Initialized;

    public event Action<AdState>? InterstitialStateChanged;
    public event Action<AdState>? RewardedStateChanged;
    public event Action<AdState>? OpenAdStateChanged;
    public event Action<CrossPromoState>? CrossPromoStateChanged;

    public static bool IsInternetAvailable => ApplicationUtils.IsInternetConnection;

    public bool IsInitialized { get; private set; }

    public bool IsInterstitialShown => isInterstitialShown;

    public bool IsRewardedShown => isRewardedShown;

    public bool IsOpenAdShown => isOpenAdShown;

    public bool IsBannerEnable { get; set => Switch(ref field, value, "Banner"); }

    public bool IsInterstitialEnable { get; set => Switch(ref field, value, "Interstitial"); }

    public bool IsRewardedEnable { get; set => Switch(ref field, value, "Rewarded"); }

    public bool IsOpenAdEnable { get; set => Switch(ref field, value, "OpenAd"); }

    /// <summary>Whether other games of the maker are shown.</summary>
    public bool IsCrossPromoEnable
    {
        get;
        set
        {
            // Only the first true starts the plug-in. Setting false later sends nothing, but
            // ShowCrossPromo with a callback then answers noAds.
            field = value;
            if (!value || isCrossPromoStarted) return;
            isCrossPromoStarted = true;
            LumoNativeAndroid.CallStatic(AndroidModule.CrossPromo, "CrossPromoInit");
        }
    }

    /// <summary>Starts the plug-in, once.</summary>
    public void Initialize()
    {
        if (isStarted) return;
        isStarted = true;
        // The listener comes first, so that a message sent while AdsInit runs already finds it.
        LumoDispatcherAndroid.RegisterListener(OnNativeMessage);
        Call("AdsInit", LumoDispatcherAndroid.LogsOff);
    }

    /// <summary>Pixels that a banner takes.</summary>
    public int GetBannerHeight() => Call<int>("GetBannerHeight");

    public void ShowBanner(LumoBannerPosition position, string placement) => Call("ShowBanner", placement, position.ToString().ToUpperInvariant());

    /// <summary>Shows a banner so many pixels away from its edge.</summary>
    public void ShowBanner(LumoBannerPosition position, string placement, int verticalOffset) =>
        Call("ShowBanner", placement, position.ToString().ToUpperInvariant(), verticalOffset);

    /// <exception cref="NotImplementedException">Always: this plug-in places banners only at an edge.</exception>
    public void ShowBannerWithPosition(Box rect, BannerAlignment alignment, string placement) => throw new NotImplementedException("ios 4.3+ only");

    /// <summary>Where an object is, in fractions of the screen counted from its upper left corner, as the plug-in places ads.</summary>
    public static Box GetNativeAdPos(SceneObject element, Camera camera)
    {
        var bounds = element.BoundsIn();
        var min = camera.ToFraction(bounds.Min);
        var max = camera.ToFraction(bounds.Max);
        // Turns the vertical axis over, so the top edge comes from max and the bottom edge from
        // min. An object from 0.7 to 0.9 of the height, counted from below, becomes 0.1 to 0.3.
        return new(new(min.X, 1 - max.Y), new(max.X, 1 - min.Y));
    }

    public virtual void HideBanner() => Call("HideBanner");

    public bool IsInterstitialReady(string placement) => IsInterstitialEnable && Call<bool>("IsInterstitialCached", placement);

    public bool IsRewardedReady(string placement) => Call<bool>("IsRewardedCached", placement);

    public bool IsOpenAdCached() => Call<bool>("IsOpenAdCached");

    /// <summary>Shows an ad; false when there is none.</summary>
    public virtual bool ShowInterstitial(string placement) => Show("ShowInterstitial", placement, OnInterstitialStateChanged);

    /// <summary>
    /// Doesn't look at IsRewardedEnable; the overload with a callback does. When it returns true,
    /// the showing state has already been passed on.
    /// </summary>
    public virtual bool ShowRewardedVideo(string placement) => Show("ShowRewarded", placement, OnRewardedStateChanged);

    public virtual bool ShowOpenAd() => Show("ShowOpenAd", null, OnOpenAdStateChanged);

    public virtual bool ShowCrossPromo()
    {
        screenRotator?.BeforeShowCall();
        return LumoNativeAndroid.CallStatic<bool>(AndroidModule.CrossPromo, "CrossPromoShow");
    }

    /// <summary>Shows an ad and follows it until it is closed; without one, <see cref="AdState.noads"/> comes at once.</summary>
    public void ShowInterstitial(string placement, Action<AdState>? callback) =>
        Follow(ref adsCallback, callback, IsInterstitialEnable, () => ShowInterstitial(placement), AdState.noads);

    /// <summary>
    /// Shares adsCallback with interstitials: while either is being followed, a second request gets
    /// noads at once and the first keeps its callback.
    /// </summary>
    public void ShowRewardedVideo(string placement, Action<AdState>? callback) =>
        Follow(ref adsCallback, callback, IsRewardedEnable, () => ShowRewardedVideo(placement), AdState.noads);

    public void ShowOpenAd(Action<AdState>? callback) => Follow(ref openAdsCallback, callback, IsOpenAdEnable, ShowOpenAd, AdState.noads);

    public void ShowCrossPromo(Action<CrossPromoState>? callback) =>
        Follow(ref crossPromoCallback, callback, IsCrossPromoEnable, ShowCrossPromo, CrossPromoState.noAds);

    /// <summary>Tells the plug-in how often the player has tried this deal.</summary>
    public void SetLevelAttempt(int levelAttempt) => Call("SetLevelAttempt", levelAttempt);

    public void TrackUserAction()
    {
        if (LumoDispatcherAndroid.IsAtLeast("4.5.0")) Call("TrackUserAction");
    }

    /// <summary>Opens the plug-in's debugger for ad networks.</summary>
    public void ShowMaxMediationDebugger()
    {
        if (LumoDispatcherAndroid.IsAtLeast("4.5.0")) Call("ShowMaxMediationDebugger");
    }

    protected virtual void OnInitialized()
    {
        // Set before the event, so listeners already see it as true. The event isn't repeated for
        // those who subscribe later; they must check IsInitialized.
        IsInitialized = true;
        Initialized?.Invoke();
    }

    /// <summary>
    /// Reached both from Show and from the plug-in's messages. An override must call this one, or
    /// the shown flag, the event and the waiting callback all miss the change.
    /// </summary>
    protected virtual void OnInterstitialStateChanged(AdState state) =>
        Changed(state, InterstitialStateChanged, ref isInterstitialShown, ref adsCallback);

    protected virtual void OnRewardedStateChanged(AdState state) => Changed(state, RewardedStateChanged, ref isRewardedShown, ref adsCallback);

    protected virtual void OnOpenAdStateChanged(AdState state) => Changed(state, OpenAdStateChanged, ref isOpenAdShown, ref openAdsCallback);

    /// <summary>
    /// Works like Changed, but has no shown flag and doesn't tell the screen rotator.
    /// </summary>
    protected virtual void OnCrossPromoStateChanged(CrossPromoState state)
    {
        CrossPromoStateChanged?.Invoke(state);
        var callback = crossPromoCallback;
        if (state == CrossPromoState.closed) crossPromoCallback = null;
        callback?.Invoke(state);
    }

    static void Call(string method, params object?[] arguments) => LumoNativeAndroid.CallStatic(AndroidModule.Ads, method, arguments);

    static T? Call<T>(string method, params object?[] arguments) => LumoNativeAndroid.CallStatic<T>(AndroidModule.Ads, method, arguments);

    /// <summary>
    /// Each kind starts as off, so setting false first sends nothing. A real change sends one call,
    /// such as "EnableBanner" or "DisableBanner".
    /// </summary>
    static void Switch(ref bool isOn, bool value, string kind)
    {
        if (isOn == value) return;
        isOn = value;
        Call((value ? "Enable" : "Disable") + kind);
    }

    bool Show(string method, string? placement, Action<AdState> changed)
    {
        screenRotator?.BeforeShowCall();
        if (!Call<bool>(method, placement == null ? [] : [placement])) return false;
        // Reports showing itself instead of waiting for a message, so the flag and the callback
        // are up to date before the caller goes on.
        changed(AdState.showing);
        return true;
    }

    /// <summary>
    /// Calls back with none at once when the kind is disabled, another ad is being followed, or
    /// show returns false. A null callback is allowed, but then nothing marks the place as taken.
    /// </summary>
    static void Follow<T>(ref Action<T>? pending, Action<T>? callback, bool isEnabled, Func<bool> show, T none)
    {
        if (pending == null && isEnabled)
        {
            // Must be set before show, which reports the showing state while it runs; set
            // afterwards, the callback would miss it.
            pending = callback;
            if (show()) return;
            pending = null;
        }
        callback?.Invoke(none);
    }

    void Changed(AdState state, Action<AdState>? changed, ref bool isShown, ref Action<AdState>? pending)
    {
        screenRotator?.OnAdsStateChanged(state);
        // Worked out before isShown changes. After showing, the first closed raises the event; a
        // second one finds isShown false and doesn't. The rotator and a waiting callback are told
        // in either case.
        var isNews = state != AdState.closed || isShown;
        if (state is AdState.showing or AdState.closed) isShown = state == AdState.showing;
        if (isNews) changed?.Invoke(state);
        var callback = pending;
        // Cleared before the call, so that the callback can itself ask for the next ad and Follow
        // finds the place free. Other states, such as clicked, leave it set.
        if (state == AdState.closed) pending = null;
        callback?.Invoke(state);
    }

    /// <summary>
    /// A message whose data yields no state fails its guard and is ignored, as are messages with
    /// other names.
    /// </summary>
    void OnNativeMessage(string message, string data)
    {
        switch (message)
        {
            case "EASdkInitialized":
                OnInitialized();
                break;
            case "EAInterstitialStateChanged" when MessageData.State<AdState>(data) is { } state:
                OnInterstitialStateChanged(state);
                break;
            case "EARewardedStateChanged" when MessageData.State<AdState>(data) is { } state:
                OnRewardedStateChanged(state);
                break;
            case "EAOpenAdStateChanged" when MessageData.State<AdState>(data) is { } state:
                OnOpenAdStateChanged(state);
                break;
            case "ECrossPromoCallbackChanged" when MessageData.State<CrossPromoState>(data) is { } state:
                OnCrossPromoStateChanged(state);
                break;
        }
    }
}
