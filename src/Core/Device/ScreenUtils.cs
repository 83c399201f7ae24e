using System.Numerics;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Facts about the screen. The device class is chosen once; everything else follows the window.</summary>
public static class ScreenUtils
{
    public static Vector2 PhoneReferenceResolution => new(375, 667);

    public static Vector2 TabletReferenceResolution => new(834, 1194);

    /// <summary>The shorter side of the screen in pixels.</summary>
    public static float MinDimension => MathF.Min(Size.X, Size.Y);

    /// <summary>The long side divided by the short side.</summary>
    public static float ScreenAspect => MathF.Max(Size.X, Size.Y) / MinDimension;

    /// <summary>The short side divided by the long side.</summary>
    public static float InverseScreenAspect => 1 / ScreenAspect;

    public static bool IsLandscape => Stage.Current.Screen.IsWide;

    /// <summary>Decides the device class on first use. Start options may replace it before that.</summary>
    public static IDeviceTypeDetector DeviceTypeDetector
    {
        get => Facts.Detector;
        set => Facts.Detector = value;
    }

    public static TypeOfMobileDevice DeviceType => Facts.DeviceType ??= Facts.Detector.GetDeviceType(ScreenAspect);

    public static bool IsTablet => DeviceType == TypeOfMobileDevice.Tablet;

    /// <summary>The part of the screen, in pixels, that no notch or system bar covers.</summary>
    public static Box SafeArea => Stage.Current.Screen.SafeArea;

    /// <summary>The safe area in the units of a rectangle that fills the screen.</summary>
    public static Box ScaledSafeArea(Vector2 size)
    {
        var (area, scale) = (SafeArea, size / Size);
        return new(area.Min * scale, area.Max * scale);
    }

    static Vector2 Size => Stage.Current.Screen.Size;

    static DeviceFacts Facts => Stage.Current.Get<DeviceFacts>();

    sealed class DeviceFacts
    {
        public IDeviceTypeDetector Detector { get; set; } = new DeviceTypeDetectorCommon();
        public TypeOfMobileDevice? DeviceType { get; set; }
    }
}
