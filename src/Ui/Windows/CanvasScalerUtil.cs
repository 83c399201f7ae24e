using System.Numerics;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Gives its canvas the reference size for the device and for a tall or wide window.</summary>
public sealed class CanvasScalerUtil : Component
{
    public Vector2 DefaultPhoneReferenceResolution { get; init; } = new(375, 667);
    public Vector2 DefaultPhoneLandscapeReferenceResolution { get; init; } = new(667, 375);
    public Vector2 DefaultTabletReferenceResolution { get; init; } = new(768, 1024);
    public Vector2 DefaultTabletLandscapeReferenceResolution { get; init; } = new(1024, 768);

    public void ApplyReferenceResolution() => Get<Canvas>()!.ReferenceSize = (ScreenUtils.IsTablet, Stage.Screen.IsWide) switch
    {
        (true, true) => DefaultTabletLandscapeReferenceResolution,
        (true, false) => DefaultTabletReferenceResolution,
        (false, true) => DefaultPhoneLandscapeReferenceResolution,
        (false, false) => DefaultPhoneReferenceResolution,
    };

    protected override void OnCreated() => ApplyReferenceResolution();
}
