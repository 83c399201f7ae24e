using System.Numerics;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>Two banks of clouds over a bridge. Once it is unlocked, they part as the bridge moves down the view.</summary>
public sealed class CloudsController : Component
{
    public const string FarPicture = "pictures/events/clouds-far", NearPicture = "pictures/events/clouds-near";

    const float LockedPos = 150, BankY = 22;
    const double SnapSeconds = 0.01, FollowSeconds = 0.1;

    static readonly Vector2 BankSize = new(1300, 310);
    static readonly DeviceValues Phone = new(-72.5f, 0.06f, 1), Tablet = new(-100, 0.04f, 1), TabletLandscape = new(-163, 0.04f, 1);

    DeviceValues device = Phone;
    float topPercent, bottomPercent, target = LockedPos;
    Motion? move;

    public required SceneObject CloudsLeft { get; init; }

    public required SceneObject CloudsRight { get; init; }

    public bool IsUnlocked { get; set; }

    /// <summary>Builds closed clouds.</summary>
    public static CloudsController Build(SceneObject clouds, Color transparent, Color solid)
    {
        return clouds.Add(new CloudsController { CloudsLeft = AddBank("Left", 1), CloudsRight = AddBank("Right", -1) });

        SceneObject AddBank(string name, float side)
        {
            var bank = clouds.AddChild(name);
            bank.Size = BankSize;
            bank.Pivot = new(1, 0.5f);
            bank.Scale = new(side, 1);
            bank.Position = new(side * LockedPos, BankY);
            bank.Add(new Image(FarPicture) { Color = transparent, TakesClicks = false });
            bank.AddChild("Near").Fill().Add(new Image(NearPicture) { Color = solid, TakesClicks = false });
            return bank;
        }
    }

    public void SetDevice(bool isTablet, bool isLandscape) => device = !isTablet ? Phone : isLandscape ? TabletLandscape : Tablet;

    /// <summary>Returns where the left bank stands when the clouds are open or closed.</summary>
    public float GetPos(bool isUnlocked) => isUnlocked ? device.UnlockedPos : LockedPos;

    /// <summary>Works out between which scroll positions they part, for a bridge <paramref name="selfPoint"/> below the top of the map.</summary>
    public void ApplyScrollRectValues(float viewHeight, float contentHeight, float selfPoint)
    {
        var hidden = Math.Max(1, contentHeight - viewHeight);
        topPercent = 1 - (selfPoint - device.ScreenTop * viewHeight) / hidden;
        bottomPercent = 1 - (selfPoint - device.ScreenBottom * viewHeight) / hidden;
    }

    /// <summary>Follows the map's scroll position, which is 1 at its top.</summary>
    public void SetPercent(float percent, bool animated)
    {
        if (!IsUnlocked) return;
        var closed = topPercent == bottomPercent ? 0 : Math.Clamp((percent - bottomPercent) / (topPercent - bottomPercent), 0, 1);
        var x = float.Lerp(GetPos(isUnlocked: true), GetPos(isUnlocked: false), closed);
        if (x == target) return;
        target = x;
        move?.Complete();
        var seconds = closed is 0 or 1 ? SnapSeconds : FollowSeconds;
        move = new Sequence().Append(CloudsLeft.MoveXTo(x, seconds)).Join(CloudsRight.MoveXTo(-x, seconds)).RealTime();
        if (!animated) move.Complete();
    }

    /// <summary>Where the open left bank stands, and how far down the view, from 0 to 1, the bridge is when the clouds are closed and open.</summary>
    sealed record DeviceValues(float UnlockedPos, float ScreenTop, float ScreenBottom);
}
