using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Shell;

/// <summary>Arranges a part of a window for the orientation, when it is shown and each time the device is turned.</summary>
public abstract class OrientationHandler : Component
{
    public required OrientationProvider Orientation { get; init; }

    /// <summary>Whether it leaves a tablet's window as it was built.</summary>
    public bool PhoneOnly { get; init; } = true;

    protected abstract void Apply(bool isLandscape);

    protected override void OnEnabled()
    {
        if (PhoneOnly && ScreenUtils.IsTablet) return;
        Orientation.OrientationChanged += OnOrientationChanged;
        OnOrientationChanged(Orientation.CurrentOrientation);
    }

    protected override void OnDisabled() => Orientation.OrientationChanged -= OnOrientationChanged;

    void OnOrientationChanged(LumoScreenOrientation orientation) => Apply(orientation == LumoScreenOrientation.Landscape);
}

/// <summary>Gives a header its height, and lets the content begin below it.</summary>
public sealed class OrientationChangeHeaderSizeHandler(SceneObject? header, SceneObject? content) : OrientationHandler
{
    public float PortraitHeaderHeight { get; init; } = 44;

    public float LandscapeHeaderHeight { get; init; } = 50;

    protected override void Apply(bool isLandscape)
    {
        var height = isLandscape ? LandscapeHeaderHeight : PortraitHeaderHeight;
        header?.Height = height;
        content?.UpperRight = content.UpperRight with { Y = -height };
    }
}

/// <summary>Pads a row or column on both sides, so that its content keeps one width in the middle of a phone on its side.</summary>
public sealed class OrientationChangeLayoutPaddingHandler(Line layout) : OrientationHandler
{
    public int PortraitPadding { get; init; } = 16;

    public int LandscapeContentSize { get; init; } = 513;

    protected override void Apply(bool isLandscape)
    {
        var padding = isLandscape ? MathF.Max(PortraitPadding, MathF.Round((layout.Object.Width - LandscapeContentSize) / 2)) : PortraitPadding;
        layout.Padding = layout.Padding with { Left = padding, Right = padding };
    }
}

/// <summary>Shows some objects only upright, and others only on the side.</summary>
public sealed class OrientationChangeObjectsActiveHandler(SceneObject[] portraitEnable, SceneObject[] landscapeEnable) : OrientationHandler
{
    protected override void Apply(bool isLandscape)
    {
        foreach (var o in portraitEnable) o.Active = !isLandscape;
        foreach (var o in landscapeEnable) o.Active = isLandscape;
    }
}

/// <summary>Chooses the edges of the safe area that a window ignores.</summary>
public sealed class OrientationChangeSafeAreaSettingsHandler(CorvaneSafeArea safeArea) : OrientationHandler
{
    public (bool Top, bool Bottom) IgnoredInPortrait { get; init; }

    public (bool Top, bool Bottom) IgnoredInLandscape { get; init; }

    protected override void Apply(bool isLandscape)
    {
        (safeArea.IgnoreTop, safeArea.IgnoreBottom) = isLandscape ? IgnoredInLandscape : IgnoredInPortrait;
        safeArea.Apply();
    }
}
