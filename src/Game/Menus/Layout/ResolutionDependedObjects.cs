/*
 * Rescales the given objects in height alone, once at the start and again whenever the screen is
 * resized while this is enabled.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Game.Menus;

/// <summary>Keeps thin lines about as many pixels high as they are units, however large the canvas is shown.</summary>
public sealed class ResolutionDependedObjects(IDeviceTypeProvider device, params SceneObject?[] verticalScale) : Component
{
    const float LeastTabletScale = 0.64f;

    public void ScaleElementsVertical()
    {
        if (Object.GetAbove<Canvas>() is not { } canvas) return;
        var scale = device.IsTablet() ? Math.Max(1 / canvas.PixelsPerUnit, LeastTabletScale)
            : Stage.Screen.IsWide ? canvas.ReferenceSize.Y / Stage.Screen.Size.Y
            : 1 / canvas.PixelsPerUnit;
        foreach (var scaled in verticalScale)
            scaled?.Scale = scaled.Scale with { Y = scale };
    }

    protected override void OnEnabled() => Stage.Screen.Resized += ScaleElementsVertical;

    protected override void OnStarted() => ScaleElementsVertical();

    protected override void OnDisabled() => Stage.Screen.Resized -= ScaleElementsVertical;
}
