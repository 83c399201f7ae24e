using Corvane.Platform;

namespace Corvane.Game.Session;

/// <summary>The game shows no advertisements: whoever waits for one goes on at once, with what it would have brought.</summary>
public sealed class AdsManagerCorvane : AdsManager
{
    public override bool ShowInterstitial(string placement) => false;

    public override bool ShowCrossPromo() => false;

    protected override void OnInitialized()
    {
        IsBannerEnable = IsInterstitialEnable = IsRewardedEnable = false;
        base.OnInitialized();
    }
}
