using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Adapters;

/// <summary>The banners of the main screen, from left to right.</summary>
public enum BannerPlace
{
    Daily,
    Event,
    Tournament,
}

/// <summary>A banner's place on the main screen.</summary>
/// <param name="Root">The object to build the banner in. It has a <see cref="SizeHint"/> of <see cref="Size"/>, and takes no room while it is inactive.</param>
/// <param name="Row">The row that holds it.</param>
/// <param name="Windows">The menu's window manager.</param>
/// <param name="ReportClick">Makes the main screen the current placement, and reports an action on it.</param>
public sealed record BannerSlot(SceneObject Root, BannersScroll Row, IWindowsManager Windows, Action<string> ReportClick)
{
    public static readonly Vector2 Size = new(320, 132);
}
