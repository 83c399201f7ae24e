namespace Corvane.Stages;

/// <summary>What a motion does when it is repeated.</summary>
public enum Repeat
{
    FromStart,
    ThereAndBack,
    AddingUp,
}

/// <summary>A tween: a change over time. It starts by itself in the next motion step.</summary>
public abstract class Motion
{
    /// <summary>What a motion gets beyond its length, since sums of seconds are rounded and may fall just short of it.</summary>
    private protected const double Surplus = 1e-9;

    readonly Motions motions;
    double time;
    int cycle;
    bool isMoving, completesNext;

    private protected Motion(Stage stage, object? target, double seconds)
    {
        motions = stage.Motions;
        Target = target;
        Seconds = Math.Max(0, seconds);
        motions.Add(this);
    }

    /// <summary>What it moves; it is killed when that is destroyed.</summary>
    public object? Target { get; internal set; }

    /// <summary>The length of one run, without the delay.</summary>
    public double Seconds { get; private protected set; }

    /// <summary>True until it has completed or been killed.</summary>
    public bool IsActive { get; private set; } = true;

    /// <summary>True while it runs: active, and not paused.</summary>
    public bool IsPlaying => IsActive && !Paused;

    public bool Paused { get; set; }

    /// <summary>Seconds since it began to move.</summary>
    public double Elapsed => Math.Max(0, time - DelaySeconds);

    internal Ease Easing { get; set; } = Ease.OutQuad;
    internal double DelaySeconds { get; set; }
    internal int Times { get; set; } = 1;
    internal Repeat Repeating { get; set; }
    internal bool InRealTime { get; set; }
    internal Sequence? Within { get; set; }

    /// <summary>How many incremental repetitions the enclosing sequence has completed.</summary>
    internal int RoundsBefore { get; set; }

    internal Action? Started { get; set; }
    internal Action? Stepped { get; set; }
    internal Action? Completed { get; set; }
    internal Action? Ended { get; set; }

    /// <summary>Seconds until it begins to move.</summary>
    internal double RestingSeconds => StandsStill ? double.MaxValue : HasBegun ? 0 : Math.Max(0, DelaySeconds - time);

    /// <summary>The whole length: delay and all repetitions.</summary>
    internal double TotalSeconds => DelaySeconds + (Times < 0 ? double.PositiveInfinity : Seconds * Times);

    /// <summary>Whether time doesn't count for it: it is paused, or would go on for ever though nobody is there.</summary>
    bool StandsStill => Paused || (Times < 0 && !motions.IsAttended);

    private protected bool HasBegun { get; private set; }
    bool HasCompleted { get; set; }

    /// <summary>Stops where it is; only "ended" is reported.</summary>
    public void Kill()
    {
        if (Within == null) End();
    }

    /// <summary>Jumps to the end: the steps still to come, "completed" and "ended" are reported inside this call.</summary>
    public void Complete()
    {
        if (!IsActive || Within != null) return;
        // Called from one of its own callbacks, it completes after the current step.
        completesNext = isMoving;
        if (isMoving) return;
        if (Times < 0) Times = cycle + 1;
        Go(TotalSeconds + Surplus);
    }

    /// <summary>Plays again from the beginning, with its delay, even if it has ended.</summary>
    public void Restart()
    {
        if (Within != null) return;
        if (HasBegun) Rewind();
        time = 0;
        Paused = false;
        if (IsActive) return;
        Revive();
        motions.Add(this);
    }

    /// <summary>Reads where the motion starts from.</summary>
    private protected abstract void Begin();

    /// <summary>Shows the state at a share of the way; <paramref name="round"/> counts the repetitions that add up.</summary>
    private protected abstract void Show(float share, int round);

    internal virtual bool Moves(object target) => Target == target;

    /// <summary>Whether all its targets are destroyed.</summary>
    internal virtual bool IsLeft => Target is ILiving { IsGone: true };

    internal void Advance(double seconds)
    {
        if (!StandsStill && IsActive) Go(time + seconds);
    }

    /// <summary>Advances to a time. An exception from a setter ends only this motion.</summary>
    void Go(double to)
    {
        isMoving = true;
        try
        {
            Seek(to);
        }
        catch (Exception error)
        {
            LogError(error);
            End();
        }
        isMoving = false;
        if (HasCompleted) End();
        else if (completesNext) Complete();
    }

    /// <summary>Goes to a moment counted from the start of the delay, forwards or backwards.</summary>
    internal void Seek(double to)
    {
        time = to;
        var moved = to - DelaySeconds;
        if (moved < 0)
        {
            if (HasBegun) Show(0, 0);
            return;
        }
        if (!HasBegun)
        {
            HasBegun = true;
            Begin();
            Report(Started);
            if (!IsActive) return;
        }
        var atEnd = Times >= 0 && moved >= Seconds * Times;
        var now = atEnd ? Math.Max(0, Times - 1) : Seconds > 0 ? (int)(moved / Seconds) : cycle + 1;
        for (; cycle < now; cycle++)
        {
            EndRound(cycle);
            if (!IsActive) return;
        }
        var share = atEnd || Seconds == 0 ? 1 : (float)(moved / Seconds - now);
        if (Repeating == Repeat.ThereAndBack && (now & 1) == 1) share = 1 - share;
        Show(Easing.At(share), RoundsBefore + (Repeating == Repeat.AddingUp ? now : 0));
        if (!IsActive) return;
        Report(Stepped);
        if (!atEnd || HasCompleted || !IsActive) return;
        HasCompleted = true;
        Report(Completed);
    }

    /// <summary>Called between two repetitions.</summary>
    private protected virtual void EndRound(int round) { }

    /// <summary>Makes it ready to be played again; <paramref name="back"/> also shows the beginning.</summary>
    internal virtual void Rewind(bool back = true)
    {
        if (HasBegun && back) Show(0, RoundsBefore);
        cycle = 0;
        HasCompleted = false;
    }

    internal virtual void End()
    {
        if (!IsActive) return;
        IsActive = false;
        motions.Remove(this);
        Report(Ended);
    }

    internal virtual void Revive() => IsActive = true;

    private protected void Report(Action? report)
    {
        if (report == null) return;
        try
        {
            report();
        }
        catch (Exception error)
        {
            LogError(error);
        }
    }

    void LogError(Exception error) => motions.Log.Error(error, $"A motion of {Target ?? "nothing"}");
}

/// <summary>Fluent settings for a <see cref="Motion"/>.</summary>
public static class MotionSettings
{
    public static T Ease<T>(this T motion, Ease ease) where T : Motion => With(motion, m => m.Easing = ease);

    /// <summary>Seconds to wait before it begins; the start value is read after them.</summary>
    public static T Delay<T>(this T motion, double seconds) where T : Motion => With(motion, m => m.DelaySeconds = seconds);

    /// <summary>Plays it several times; -1 is for ever, and stands still while the stage isn't attended.</summary>
    public static T Repeat<T>(this T motion, int times, Repeat how = Stages.Repeat.FromStart) where T : Motion =>
        With(motion, m => (m.Times, m.Repeating) = (times, how));

    /// <summary>Lets it ignore the scale of game time.</summary>
    public static T RealTime<T>(this T motion, bool real = true) where T : Motion => With(motion, m => m.InRealTime = real);

    /// <summary>Ties it to something: it ends when that is destroyed, and with "kill all" for it.</summary>
    public static T On<T>(this T motion, object target) where T : Motion => With(motion, m => m.Target = target);

    /// <summary>Called when it begins to move, after the delay.</summary>
    public static T OnStarted<T>(this T motion, Action call) where T : Motion => With(motion, m => m.Started += call);

    /// <summary>Called after each step.</summary>
    public static T OnStepped<T>(this T motion, Action call) where T : Motion => With(motion, m => m.Stepped += call);

    /// <summary>Called when it gets to its end.</summary>
    public static T OnCompleted<T>(this T motion, Action call) where T : Motion => With(motion, m => m.Completed += call);

    /// <summary>Called exactly once and last, whether it completed or was killed.</summary>
    public static T OnEnded<T>(this T motion, Action call) where T : Motion => With(motion, m => m.Ended += call);

    static T With<T>(T motion, Action<T> set)
    {
        set(motion);
        return motion;
    }
}
