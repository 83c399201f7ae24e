using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>Tells when the ad banner has another height than before the program lost focus.</summary>
public sealed class BannerHeightTracker(AdsManagerCorvane ads) : Component
{
    int bannerHeight = ads.GetBannerHeight();

    public event Action<int>? BannerHeightChanged;

    protected override void OnFocusChanged(bool focused)
    {
        if (!focused) return;
        var height = ads.GetBannerHeight();
        if (height == bannerHeight) return;
        bannerHeight = height;
        BannerHeightChanged?.Invoke(height);
    }
}
