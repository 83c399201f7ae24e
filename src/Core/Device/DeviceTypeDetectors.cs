using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Decides which class of device the app runs on.</summary>
public interface IDeviceTypeDetector
{
    /// <param name="aspect">The screen's long side divided by its short side.</param>
    TypeOfMobileDevice GetDeviceType(float aspect);
}

/// <summary>Large or nearly square screens are tablets.</summary>
public sealed class DeviceTypeDetectorCommon : IDeviceTypeDetector
{
    const float PointsPerInch = 96;
    const float LeastTabletInches = 7.8f;

    public TypeOfMobileDevice GetDeviceType(float aspect)
    {
        var screen = Stage.Current.Screen;
        var inches = screen.Size.Length() / (screen.Density * PointsPerInch);
        return inches >= LeastTabletInches || aspect <= 1.5f ? TypeOfMobileDevice.Tablet : PhoneType(aspect);
    }

    internal static TypeOfMobileDevice PhoneType(float aspect) => aspect switch
    {
        > 1.9f => TypeOfMobileDevice.PhoneX,
        > 1.778f => TypeOfMobileDevice.Phone,
        _ => TypeOfMobileDevice.Phone5,
    };
}

/// <summary>Uses a class that is known already, from <c>--device</c> or because it is a desktop; the kind of phone still follows from the aspect ratio.</summary>
public sealed class DeviceTypeDetectorChosen(bool isTablet) : IDeviceTypeDetector
{
    public TypeOfMobileDevice GetDeviceType(float aspect) =>
        isTablet ? TypeOfMobileDevice.Tablet : DeviceTypeDetectorCommon.PhoneType(aspect);
}
