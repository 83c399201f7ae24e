using Corvane.Core;
using Corvane.Platform;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>Says where an ad banner belongs: at the top on a phone that lies on its side, otherwise at the bottom.</summary>
public sealed class BannerPositionProvider(OrientationProvider orientation, IDeviceTypeProvider device)
{
    public LumoBannerPosition BannerPosition =>
        !device.IsTablet() && orientation.CurrentOrientation == LumoScreenOrientation.Landscape ? LumoBannerPosition.top : LumoBannerPosition.bottom;

    public string Placement => BannerPosition.ToString();
}
