using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Fades a window in while its panel slides up to rest, and takes both back again.</summary>
public sealed class MoveWindowAnimationController : Component, IShowAnimation, IHideAnimation
{
    const float PhoneOffset = 16, LongPhoneOffset = 34, LongPhoneAspect = 0.56f;
    const double Seconds = 0.25;

    Motion? running;

    /// <summary>Fades the whole window.</summary>
    public required Group Group { get; init; }

    /// <summary>What slides; its pivot is on its lower edge.</summary>
    public required SceneObject MovedPanel { get; init; }

    /// <summary>The height at which the panel rests.</summary>
    public float Offset => Stage.Screen.Aspect < LongPhoneAspect ? LongPhoneOffset : PhoneOffset;

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        // A panel that is still on its way out comes back from where it is.
        var isOnItsWay = running is { IsActive: true };
        running?.Kill();
        showLogic();
        if (!isOnItsWay)
        {
            MovedPanel.Arrange();
            Group.Alpha = 0;
            MovedPanel.Y = -MovedPanel.Height;
        }
        Play(1, Offset, onComplete);
    }

    public void PlayHide(Action hideLogic, Action? onComplete)
    {
        running?.Kill();
        Play(0, -MovedPanel.Height, hideLogic + onComplete);
    }

    void Play(float alpha, float y, Action? ended) => running = new Sequence()
        .Append(Group.FadeTo(alpha, Seconds))
        .Join(MovedPanel.MoveYTo(y, Seconds).Ease(Ease.OutCubic))
        .RealTime()
        .OnEnded(() => ended?.Invoke());
}
