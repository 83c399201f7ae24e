/*
 * Draws a padlock from an arc and a body with a caption, and switches it between closed and open,
 * at once or as an animation. Build must run first, since it creates the closed look that the
 * state flag starts from. SetState then compares the wanted state with that flag and either sets
 * position and alpha directly or chains three motions, reporting each step to the caller. Until
 * the chain completes, further calls return without effect and without callbacks.
 */
using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The steps of a padlock's animation.</summary>
public enum LockerAnimationState
{
    None = 0,
    /// <summary>
    /// Reported before the first motion; the three steps below are reported as their own motion
    /// ends.
    /// </summary>
    Start = 1,
    ArcY = 2,
    ArcX = 3,
    Alpha = 4,
}

/// <summary>The padlock between two stages: its arc rises and moves aside, and then it fades away.</summary>
public sealed class LockerController : Component
{
    const double ArcYSeconds = 0.25, ArcXSeconds = 0.25, AlphaSeconds = 0.3;

    /// <summary>
    /// Opening lifts the arc by 12 and shifts it by 14 to the left.
    /// </summary>
    static readonly Vector2 ArcClosed = new(0, 30), ArcOpen = new(-14, 42);

    bool isOpen;

    public required Caption Text { get; init; }

    public required Group Fade { get; init; }

    public required SceneObject Arc { get; init; }

    public bool IsOnAnimation { get; private set; }

    /// <summary>Builds a closed padlock.</summary>
    public static LockerController Build(SceneObject padlock)
    {
        var arc = padlock.AddChild("Arc");
        arc.Size = new(44);
        // Must match the closed state that isOpen starts with, because SetState(false) on a new
        // padlock moves nothing.
        arc.Position = ArcClosed;
        arc.Add(new Image("pictures/events/padlock-arc") { TakesClicks = false });
        var body = padlock.AddChild("Body");
        body.Size = new(64, 52);
        body.Y = -8;
        body.Add(new Image("pictures/events/padlock-body") { TakesClicks = false });
        var text = body.AddChild("Text").Fill(6, 4, 6).AddNumber("", 18);
        return padlock.Add(new LockerController { Text = text, Arc = arc, Fade = padlock.Add(new Group()) });
    }

    /// <summary>Opens or closes it; ignored while it is animating.</summary>
    public void SetState(bool isUnlocked, bool isAnimated, Action<LockerAnimationState>? onAnimationStep = null, Action? onAnimationDone = null)
    {
        if (IsOnAnimation) return;
        if (isOpen == isUnlocked)
        {
            onAnimationDone?.Invoke();
            return;
        }
        // Holds the target from here on, even while the motions still run.
        isOpen = isUnlocked;
        var arc = isUnlocked ? ArcOpen : ArcClosed;
        var alpha = isUnlocked ? 0 : 1;
        if (!isAnimated)
        {
            // An instant change calls neither callback.
            Arc.Position = arc;
            Fade.Alpha = alpha;
            return;
        }

        (Motion Motion, LockerAnimationState Step)[] steps =
        [
            (Arc.MoveYTo(arc.Y, ArcYSeconds), LockerAnimationState.ArcY),
            (Arc.MoveXTo(arc.X, ArcXSeconds), LockerAnimationState.ArcX),
            (Fade.FadeTo(alpha, AlphaSeconds), LockerAnimationState.Alpha),
        ];
        // Closing plays backwards: fade in, move across, then drop. Each step keeps its motion, so
        // Alpha is reported first and ArcY last.
        if (!isUnlocked) Array.Reverse(steps);
        var sequence = new Sequence().Call(() => onAnimationStep?.Invoke(LockerAnimationState.Start));
        foreach (var (motion, step) in steps) sequence.Append(motion.Ease(Ease.InOutQuad)).Call(() => onAnimationStep?.Invoke(step));
        IsOnAnimation = true;
        sequence.RealTime().On(this).OnCompleted(() =>
        {
            // Cleared before the callback, so that the callback itself may call SetState again.
            IsOnAnimation = false;
            onAnimationDone?.Invoke();
        });
    }
}
