using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>An animation of a phone on its side. It reports its end once, to everyone who asked since the last one.</summary>
/// <param name="inputLocker">Given by an animation that locks all input while it plays.</param>
public abstract class SpiderLandscapeUIAnimation(InputLocker? inputLocker = null) : Component
{
    Action? completed;
    InputLocker.InputLock? inputLock;
    Motion? motion;

    public bool IsPlaying { get; private set; }

    /// <summary>Starts the animation, unless it is playing.</summary>
    public void Play()
    {
        if (IsPlaying) return;
        inputLock = inputLocker?.LockInput(lockGamePlayInput: true);
        IsPlaying = true;
        motion = PlayInternal().On(this).OnCompleted(Complete);
    }

    /// <summary>Shows the end state at once. Callbacks that were added before are dropped.</summary>
    public void PlayInstant()
    {
        Abandon();
        PlayInstantInternal();
    }

    /// <summary>Adds a callback for the next completion.</summary>
    public SpiderLandscapeUIAnimation OnComplete(Action? onComplete)
    {
        completed += onComplete;
        return this;
    }

    /// <summary>Ends a playing animation where it stands, and runs its callbacks.</summary>
    public void Complete()
    {
        var callbacks = IsPlaying ? completed : null;
        Abandon();
        callbacks?.Invoke();
    }

    /// <summary>Ends the animation without running its callbacks.</summary>
    public void Abort()
    {
        Abandon();
        AbortInternal();
    }

    /// <summary>Sets the start state and returns the motion; its completion completes the animation.</summary>
    protected abstract Motion PlayInternal();

    /// <summary>Sets the end state.</summary>
    protected abstract void PlayInstantInternal();

    /// <summary>Hides what an aborted animation would leave behind.</summary>
    protected virtual void AbortInternal() { }

    protected override void OnDestroyed() => Abandon();

    void Abandon()
    {
        IsPlaying = false;
        completed = null;
        inputLock?.Unlock();
        motion?.Kill();
    }
}
