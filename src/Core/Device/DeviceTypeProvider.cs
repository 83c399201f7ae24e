namespace Corvane.Core;

/// <summary>Reports the device class that was chosen at start-up.</summary>
public sealed class DeviceTypeProvider : IDeviceTypeProvider
{
    public bool IsTablet() => (ScreenUtils.DeviceType & TypeOfMobileDevice.Tablet) == TypeOfMobileDevice.Tablet;
}
