using System.Numerics;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Where a swipe goes.</summary>
public enum SwipeAnimationType
{
    FromLeftToRight,
    FromRightToLeft,

    /// <summary>From the lower edge upwards.</summary>
    Down,

    /// <summary>From the upper edge downwards.</summary>
    DownUp,
}

/// <summary>Slides the new window in over the old one.</summary>
public sealed class WindowSwipeTransitionForward(SwipeAnimationType animationType, float duration) : IWindowTransition
{
    public void Transition(SceneObject oldWindow, SceneObject newWindow, Action onComplete)
    {
        newWindow.Position = -Swipe.Way(animationType, newWindow.Size);
        newWindow.MoveTo(Vector2.Zero, duration).Ease(Ease.OutQuart).RealTime().OnEnded(onComplete);
    }
}

/// <summary>Slides the old window away from the new one.</summary>
public sealed class WindowSwipeTransitionBack(SwipeAnimationType animationType, float duration) : IWindowTransition
{
    public void Transition(SceneObject oldWindow, SceneObject newWindow, Action onComplete)
    {
        oldWindow.MoveToFront();
        oldWindow.MoveTo(Swipe.Way(animationType, oldWindow.Size), duration).Ease(Ease.OutQuart).RealTime().OnEnded(() =>
        {
            onComplete();
            oldWindow.Position = Vector2.Zero;
        });
    }
}

/// <summary>Changes windows at once, without their own animations.</summary>
public sealed class EmptyTransition : IWindowTransition
{
    public void Transition(SceneObject oldWindow, SceneObject newWindow, Action onComplete) => onComplete();
}

static class Swipe
{
    /// <summary>The way of a window that leaves.</summary>
    public static Vector2 Way(SwipeAnimationType type, Vector2 size) => type switch
    {
        SwipeAnimationType.FromLeftToRight => new(size.X, 0),
        SwipeAnimationType.FromRightToLeft => new(-size.X, 0),
        SwipeAnimationType.Down => new(0, size.Y),
        SwipeAnimationType.DownUp => new(0, -size.Y),
        _ => Vector2.Zero,
    };
}
