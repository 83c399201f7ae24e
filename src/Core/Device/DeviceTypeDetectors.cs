using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Decides which class of device the app runs on.</summary>
public interface IDeviceTypeDetector
{
    /// <param name="aspect">The screen's long side by its short one.</param>
    TypeOfMobileDevice GetDeviceType(float aspect);
}

/// <summary>Large or nearly square screens are tablets, which most windows of a desktop are.</summary>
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

/// <summary>Holds a device to what somebody chose at the start; a phone's class still follows from its shape.</summary>
public sealed class DeviceTypeDetectorChosen(bool isTablet) : IDeviceTypeDetector
{
    public TypeOfMobileDevice GetDeviceType(float aspect) =>
        isTablet ? TypeOfMobileDevice.Tablet : DeviceTypeDetectorCommon.PhoneType(aspect);
}
