using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>An animation that the <see cref="GameScreenAnimationsHandler"/> plays after a move.</summary>
public abstract class GameScreenAnimation : Component
{
    Motion? motion;

    /// <summary>Raised when the animation has finished, or was completed early.</summary>
    public Signal OnComplete { get; } = new();

    public abstract AnimationKind Kind { get; }

    public bool IsPlaying => motion is { IsActive: true };

    /// <summary>Starts the animation; one that is still playing completes first.</summary>
    public void Play() => Follow(Begin);

    /// <summary>Shows the end state at once.</summary>
    public virtual void PlayInstant() { }

    /// <summary>Jumps to the end, if this animation may be cut short; the others play on.</summary>
    public virtual void ForceComplete() { }

    /// <summary>Sets the start state and returns the motion.</summary>
    protected abstract Motion Begin();

    /// <summary>Plays a motion as this animation.</summary>
    protected void Follow(Func<Motion> begin)
    {
        Complete();
        motion = begin().On(this).OnEnded(() =>
        {
            if (!IsGone) OnComplete.Raise();
        });
    }

    /// <summary>Jumps to the end of the playing motion.</summary>
    protected void Complete() => motion?.Complete();
}
