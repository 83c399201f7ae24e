namespace Corvane.Stages;

/// <summary>What a routine yields: when it wants to go on.</summary>
public readonly struct Wait
{
    internal enum Kind { Frames, EndOfFrame, Game, Real, Until, Steps, Routine, Task }

    readonly object? subject;

    Wait(Kind what, double amount = 0, object? subject = null)
    {
        What = what;
        Amount = amount;
        this.subject = subject;
    }

    internal Kind What { get; }
    internal double Amount { get; }
    internal T Subject<T>() => (T)subject!;

    /// <summary>Resumes in the next frame.</summary>
    public static Wait NextFrame => new(Kind.Frames, 1);

    /// <summary>Resumes when this frame is drawn; at a frame's end, at the end of the next one.</summary>
    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    /// <summary>Resumes this many frames later.</summary>
    public static Wait Frames(int count) => new(Kind.Frames, count);

    /// <summary>Resumes after seconds of game time.</summary>
    public static Wait Seconds(double seconds) => new(Kind.Game, seconds);

    /// <summary>Resumes after seconds of real time.</summary>
    public static Wait RealSeconds(double seconds) => new(Kind.Real, seconds);

    /// <summary>Resumes once the condition holds.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.Until, 0, condition);

    /// <summary>Runs these steps first.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(Kind.Steps, 0, steps);

    /// <summary>Resumes when another routine has ended.</summary>
    public static Wait For(Routine routine) => new(Kind.Routine, 0, routine);

    /// <summary>Resumes when a motion has ended, whether it completed or was killed.</summary>
    public static Wait For(Motion motion) => Until(() => !motion.IsActive);

    /// <summary>Resumes when a task has ended; its error ends the routine too.</summary>
    public static Wait For(Task task) => new(Kind.Task, 0, task);

    /// <summary>Resumes when a scene has come or gone.</summary>
    public static Wait For(SceneChange change) => Until(() => change.IsDone);
}
