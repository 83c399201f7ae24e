using System.Numerics;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Whether a transition opens a window or closes one.</summary>
public enum LumoTransitionType
{
    Forward,
    Back,
}

/// <summary>Where the moving window goes.</summary>
public enum LumoTransitionDirection
{
    FromLeftToRight,
    FromRightToLeft,
    UpToDown,
    DownToUp,
}

/// <summary>Slides a window in over another one, or away from it, and may darken the one that is covered. Only what a <see cref="TransitionWindowBehaviour"/> names moves, if there is one.</summary>
public sealed class LumoTransition(LumoTransitionType type, LumoTransitionDirection direction, bool isFading = false) : IWindowTransition
{
    internal const double AnimationDuration = 0.3;

    internal static Ease Curve { get; } = Ease.Bezier(0.25f, 0.1f, 0.25f, 1);

    public void Transition(SceneObject oldWindow, SceneObject newWindow, Action onComplete)
    {
        var isForward = type == LumoTransitionType.Forward;
        var (moving, covered) = isForward ? (newWindow, oldWindow) : (oldWindow, newWindow);
        var content = moving.Get<TransitionWindowBehaviour>()?.Content ?? moving;
        var size = (oldWindow.Get<TransitionWindowBehaviour>()?.Content ?? oldWindow).Size;
        var way = size * direction switch
        {
            LumoTransitionDirection.FromLeftToRight => Vector2.UnitX,
            LumoTransitionDirection.FromRightToLeft => -Vector2.UnitX,
            LumoTransitionDirection.UpToDown => -Vector2.UnitY,
            _ => Vector2.UnitY,
        };
        if (isForward) content.Position = -way;
        else moving.MoveToFront();
        content.MoveTo(isForward ? Vector2.Zero : way, AnimationDuration).Ease(Curve).RealTime().OnEnded(() =>
        {
            onComplete();
            content.Position = Vector2.Zero;
        });
        if (isFading) covered.Get<TransitionWindowBehaviour>()?.PlayContentBlackoutFade(type);
    }
}

/// <summary>Names the parts of a window that a <see cref="LumoTransition"/> moves and darkens.</summary>
public sealed class TransitionWindowBehaviour : Component
{
    public required SceneObject Content { get; init; }

    /// <summary>Darkens the window while another one covers it; switched off at other times.</summary>
    public required Group Blackout { get; init; }

    internal void PlayContentBlackoutFade(LumoTransitionType type)
    {
        var covers = type == LumoTransitionType.Forward;
        Blackout.Object.Active = true;
        Blackout.Alpha = covers ? 0 : 1;
        Blackout.FadeTo(covers ? 1 : 0, LumoTransition.AnimationDuration).Ease(LumoTransition.Curve).RealTime().OnEnded(() => Blackout.Object.Active = false);
    }
}
