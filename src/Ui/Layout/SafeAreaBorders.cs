using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Sizes a bar at each edge of the screen to the inset of the safe area.</summary>
public sealed class SafeAreaBorders : SafeAreaBase
{
    Box fitted;

    /// <summary>An object that fills the screen.</summary>
    public required SceneObject FullScreen { get; init; }

    public SceneObject? Top { get; init; }
    public SceneObject? Bottom { get; init; }
    public SceneObject? Left { get; init; }
    public SceneObject? Right { get; init; }

    public override void Apply()
    {
        var (area, screen) = (ScreenUtils.ScaledSafeArea(FullScreen.Size), FullScreen.Size);
        fitted = area;
        Top?.Height = screen.Y - area.Max.Y;
        Bottom?.Height = area.Min.Y;
        Left?.Width = area.Min.X;
        Right?.Width = screen.X - area.Max.X;
        ReportApplied();
    }

    protected override void OnLateUpdate()
    {
        if (!IsApplied || fitted != ScreenUtils.ScaledSafeArea(FullScreen.Size)) Apply();
    }
}
