using System.Text.Json.Serialization;
using Corvane.Core;

namespace Corvane.LiveOps;

/// <summary>The names of the built-in templates that a banner pack chooses.</summary>
public sealed record LiveOpsBannerData(
    [property: JsonPropertyName("_bannerPhone")] string BannerPhone,
    [property: JsonPropertyName("_bannerTablet")] string BannerTablet)
{
    public string GetBannerPath() => ScreenUtils.IsTablet ? BannerTablet : BannerPhone;
}
