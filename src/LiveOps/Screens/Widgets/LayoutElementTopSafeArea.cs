using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Makes its object as high as the strip that the device covers at the top of <paramref name="fullScreen"/>.</summary>
public sealed class LayoutElementTopSafeArea(SceneObject fullScreen) : Component, IWishesSize
{
    public float Height => fullScreen.Height - ScreenUtils.ScaledSafeArea(fullScreen.Size).Max.Y;

    Wish IWishesSize.GetWish(Axis axis) => axis == Axis.Vertical ? new(Height, Height) : Wish.None;
}
