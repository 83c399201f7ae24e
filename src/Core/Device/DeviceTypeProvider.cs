namespace Corvane.Core;

public interface IDeviceTypeProvider
{
    bool IsTablet();
}

/// <summary>Answers from the class that the app chose at its start.</summary>
public sealed class DeviceTypeProvider : IDeviceTypeProvider
{
    public bool IsTablet() => ScreenUtils.DeviceType.HasFlag(TypeOfMobileDevice.Tablet);
}
