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

    /// <summary>Applies the window's size. A window smaller than the tablet's reference size gets a smaller one, down to a phone's, so that texts and buttons keep their size.</summary>
    public void ApplyReferenceResolution()
    {
        var (phone, tablet) = Stage.Screen.IsWide
            ? (DefaultPhoneLandscapeReferenceResolution, DefaultTabletLandscapeReferenceResolution)
            : (DefaultPhoneReferenceResolution, DefaultTabletReferenceResolution);
        Get<Canvas>()!.ReferenceSize = ScreenUtils.IsTablet
            ? Vector2.Clamp(Stage.Screen.Size / Stage.Screen.Density, phone, tablet)
            : phone;
    }

    protected override void OnCreated()
    {
        ApplyReferenceResolution();
        Stage.Screen.Resized += ApplyReferenceResolution;
    }

    protected override void OnDestroyed() => Stage.Screen.Resized -= ApplyReferenceResolution;
}
