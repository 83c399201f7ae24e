/*
 * Keeps ads switched off behind the interface that the placements and rewards call. Init reads the
 * pacing and starts the base manager, whose OnInitialized leads to UpdateAdsState, where the
 * enable flags are cleared. Overloads that take an AdPlacement turn it into the plug-in's string
 * first. The banner has a state of its own: BannerShown and isBannerAllowed decide whether a call
 * goes on to the plug-in.
 */
using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>The game's ads manager. It disables every kind of ad, so callers that wait for one continue at once.</summary>
public sealed class AdsManagerCorvane(InterstitialPacing pacing, IDeviceTypeProvider device, BannerPositionProvider bannerPosition) : AdsManager
{
    /// <summary>The plug-in class that shows the banner on phones.</summary>
    const string NativeLandscapeBanner = "com.vantrel.wrappers.LandscapeBanner";

    bool isBannerAllowed = true, isSetUp;

    public InterstitialPacing Pacing => pacing;

    public bool BannerShown { get; private set; }

    /// <summary>The last state of an interstitial or a rewarded video.</summary>
    public AdState CurrentAdState { get; private set; }

    public CrossPromoState CrossPromoState { get; private set; }

    /// <summary>Whether the cross-promotion at start-up has been handled.</summary>
    public bool FirstCrossPromoShown { get; set; }

    public bool IsAdShowing => IsInterstitialShown || IsRewardedShown || CurrentAdState == AdState.showing;

    /// <summary>
    /// The placements in the middle of a deal share one string, so asking for this one answers for
    /// all of them.
    /// </summary>
    public bool IsProgressInterstitialCached => IsInterstitialReady(AdPlacement.SpiderDealCards);

    /// <summary>
    /// None has no string and throws, as would a new value without an arm here.
    /// </summary>
    public static string GetPlacementStringByPlacement(AdPlacement placement) => placement switch
    {
        AdPlacement.LevelStart => "level_start",
        AdPlacement.GameWin => "level_completed",
        AdPlacement.Waste or AdPlacement.Foundation or AdPlacement.SpiderDealCards or AdPlacement.SpiderFoundation => "gamescreen_progress",
        _ => throw new NotImplementedException($"No implementation for {placement}"),
    };

    /// <summary>Reads the pacing from the remote config and starts the plug-in.</summary>
    public void Init(ConfigWrapper config)
    {
        // Set before Initialize, so that an OnInitialized raised within that call already passes
        // the check in UpdateAdsState.
        isSetUp = true;
        pacing.ReadConfig(config);
        Initialize();
    }

    public void UpdateAdsState()
    {
        if (isSetUp) IsBannerEnable = IsInterstitialEnable = IsRewardedEnable = false;
        else Log.Here.Warning("[AdsManagerCorvane] UpdateAdsState: ad hasn't initialized yet");
    }

    /// <summary>
    /// Waste and Foundation are left out, so their placements are never available and
    /// CanShowPlacement is false for them.
    /// </summary>
    public bool IsPlacementAvailable(AdPlacement placement) =>
        placement is AdPlacement.LevelStart or AdPlacement.GameWin or AdPlacement.SpiderFoundation or AdPlacement.SpiderDealCards;

    public bool IsInterstitialReady(AdPlacement placement) => IsInterstitialReady(GetPlacementStringByPlacement(placement));

    public void ShowInterstitial(AdPlacement placement, Action<AdState>? callback) => ShowInterstitial(GetPlacementStringByPlacement(placement), callback);

    /// <summary>
    /// Doesn't call the base, so a request made here starts nothing.
    /// </summary>
    public override bool ShowInterstitial(string placement) => false;

    public override bool ShowCrossPromo() => false;

    public void ShowBanner()
    {
        if (BannerShown || !isBannerAllowed) return;
        if (device.IsTablet()) ShowBanner(bannerPosition.BannerPosition, bannerPosition.Placement);
        else LumoNativeAndroid.Plugins.Open(NativeLandscapeBanner).Call("ShowBanner", bannerPosition.Placement);
        // Records that the banner was asked for, which makes a second call do nothing until
        // HideBanner clears it.
        BannerShown = true;
    }

    public override void HideBanner()
    {
        if (!BannerShown) return;
        // Must branch on the device as ShowBanner does, so that the banner is hidden by the same
        // route that showed it.
        if (device.IsTablet()) base.HideBanner();
        else LumoNativeAndroid.Plugins.Open(NativeLandscapeBanner).Call("HideBanner");
        BannerShown = false;
    }

    /// <summary>Forbids the banner, which hides it, or allows it again.</summary>
    public void AllowBanner(bool allowed)
    {
        // Allowing only lifts the ban; the caller must call ShowBanner to bring the banner back.
        isBannerAllowed = allowed;
        if (!allowed) HideBanner();
    }

    protected override void OnInitialized()
    {
        base.OnInitialized();
        UpdateAdsState();
    }

    protected override void OnInterstitialStateChanged(AdState state)
    {
        // Stored before the base runs, so code that the base calls reads the new state; for
        // rewarded videos it is stored afterwards.
        CurrentAdState = state;
        base.OnInterstitialStateChanged(state);
    }

    protected override void OnRewardedStateChanged(AdState state)
    {
        base.OnRewardedStateChanged(state);
        CurrentAdState = state;
    }

    protected override void OnCrossPromoStateChanged(CrossPromoState state)
    {
        base.OnCrossPromoStateChanged(state);
        CrossPromoState = state;
        // Once a promotion has closed this stays true through later states, until a caller resets
        // it.
        FirstCrossPromoShown |= state == CrossPromoState.closed;
    }
}
