using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Sizes and places its object by the first of its settings that fits the device and the orientation.</summary>
public sealed class LiveOpsDeviceDependedRectTransform(params LiveOpsDeviceDependedRectTransform.RectTransformSettings[] settings) : Component
{
    /// <summary>Values for some devices and orientations; a null leaves that value as it is.</summary>
    public sealed record RectTransformSettings(
        TypeOfMobileDevice DeviceType,
        LumoScreenOrientation ScreenOrientations = LumoScreenOrientation.Everything,
        float? Width = null,
        float? Height = null,
        float? AnchoredX = null,
        float? AnchoredY = null);

    protected override void OnEnabled()
    {
        Stage.Screen.Resized += Apply;
        Apply();
    }

    protected override void OnDisabled() => Stage.Screen.Resized -= Apply;

    void Apply()
    {
        var orientation = Stage.Screen.IsWide ? LumoScreenOrientation.Landscape : LumoScreenOrientation.Portrait;
        var fitting = Array.Find(settings, s => s.DeviceType.HasFlag(ScreenUtils.DeviceType) && s.ScreenOrientations.HasFlag(orientation));
        if (fitting == null) return;
        Object.Size = new(fitting.Width ?? Object.Width, fitting.Height ?? Object.Height);
        Object.Position = new(fitting.AnchoredX ?? Object.X, fitting.AnchoredY ?? Object.Y);
    }
}
