namespace Corvane.Stages;

/// <summary>A coroutine: an iterator that runs over several frames and yields a <see cref="Wait"/> between its steps.</summary>
public sealed class Routine
{
    readonly Stack<IEnumerator<Wait>> steps = new();
    readonly Stage stage;
    Wait wait;
    double due;
    long waitingSince;
    bool stepping;

    internal Routine(IEnumerator<Wait> first, Component? host, Stage stage)
    {
        steps.Push(first);
        Host = host;
        this.stage = stage;
    }

    /// <summary>True when it has run to its end, failed, or been stopped.</summary>
    public bool IsDone { get; private set; }

    internal Component? Host { get; }

    /// <summary>Whether work on another thread keeps it waiting.</summary>
    internal bool AwaitsWork => !IsDone && wait.What == Wait.Kind.Task && !wait.Subject<Task>().IsCompleted;

    /// <summary>Ends the routine where it is.</summary>
    public void Stop()
    {
        if (IsDone) return;
        IsDone = true;
        // A routine that stops itself is still running its step: it is disposed of when that returns.
        if (!stepping) Dispose();
    }

    /// <summary>Seconds of real time until this routine may go on: 0 when that must be looked at in every frame.</summary>
    internal double RestingSeconds => wait.What switch
    {
        Wait.Kind.Game => stage.Time.ToReal(due - stage.Time.Game),
        Wait.Kind.Real => Math.Max(0, due - stage.Time.Real),
        Wait.Kind.Until or Wait.Kind.Routine => double.MaxValue,
        Wait.Kind.Task when !wait.Subject<Task>().IsCompleted => double.MaxValue,
        _ => 0,
    };

    /// <summary>Resumes the routine if its wait is over.</summary>
    internal void Continue(bool endOfFrame)
    {
        if (!IsDone && IsDue(endOfFrame)) Step(endOfFrame);
    }

    internal void Step(bool endOfFrame = false)
    {
        stepping = true;
        stage.IsStirred = true;
        try
        {
            while (!IsDone)
            {
                var top = steps.Peek();
                if (!top.MoveNext())
                {
                    steps.Pop().Dispose();
                    if (steps.Count == 0) IsDone = true;
                    continue;
                }
                if (IsDone) break;
                wait = top.Current;
                if (wait.What == Wait.Kind.Steps)
                {
                    steps.Push(wait.Subject<IEnumerator<Wait>>());
                    continue;
                }
                waitingSince = stage.Time.Frame;
                due = wait.What switch
                {
                    Wait.Kind.Game => stage.Time.Game + wait.Amount,
                    Wait.Kind.Real => stage.Time.Real + wait.Amount,
                    Wait.Kind.EndOfFrame => stage.Time.Frame + (endOfFrame ? 1 : 0),
                    _ => stage.Time.Frame + wait.Amount,
                };
                if (wait.What != Wait.Kind.EndOfFrame && IsDue(false)) continue;
                if (wait.What == Wait.Kind.Task) wait.Subject<Task>().ConfigureAwait(false).GetAwaiter().UnsafeOnCompleted(stage.Host.Wake);
                break;
            }
        }
        catch (Exception error)
        {
            IsDone = true;
            stage.Log.Error(error, (object?)Host ?? "A routine");
        }
        finally
        {
            stepping = false;
            if (IsDone) Dispose();
        }
    }

    bool IsDue(bool endOfFrame)
    {
        if (wait.What == Wait.Kind.EndOfFrame) return endOfFrame && stage.Time.Frame >= due;
        if (endOfFrame) return false;
        switch (wait.What)
        {
            case Wait.Kind.Frames: return stage.Time.Frame >= due;
            case Wait.Kind.Game: return stage.Time.Game >= due && stage.Time.Frame > waitingSince;
            case Wait.Kind.Real: return stage.Time.Real >= due && stage.Time.Frame > waitingSince;
            case Wait.Kind.Until: return wait.Subject<Func<bool>>()();
            case Wait.Kind.Routine: return wait.Subject<Routine>().IsDone;
            default:
                var task = wait.Subject<Task>();
                if (task.IsCompleted) task.GetAwaiter().GetResult();
                return task.IsCompleted;
        }
    }

    void Dispose()
    {
        while (steps.TryPop(out var step)) stage.Guard(step.Dispose, (object?)Host ?? "A routine");
    }
}

/// <summary>The running routines of a stage.</summary>
public sealed class Routines
{
    readonly Stage stage;
    readonly List<Routine> running = [];

    internal Routines(Stage stage) => this.stage = stage;

    /// <summary>Starts a routine that ends with its host, or only with the stage; its first step runs now.</summary>
    public Routine Run(IEnumerator<Wait> steps, Component? host = null)
    {
        var routine = new Routine(steps, host, stage);
        if (host is { IsGone: true })
        {
            routine.Stop();
            return routine;
        }
        // It is listed first, so that it also ends when its own first step switches the object off.
        running.Add(routine);
        routine.Step();
        return routine;
    }

    /// <summary>Seconds of real time until the next routine may go on.</summary>
    internal double RestingSeconds
    {
        get
        {
            var least = double.MaxValue;
            foreach (var routine in running)
                if (!routine.IsDone)
                    least = Math.Min(least, routine.RestingSeconds);
            return least;
        }
    }

    /// <summary>Whether work on other threads keeps some routine waiting.</summary>
    internal bool AwaitWork => running.Exists(static r => r.AwaitsWork);

    internal void Continue(bool endOfFrame)
    {
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            try
            {
                running[i].Continue(endOfFrame);
            }
            catch (Exception error)
            {
                running[i].Stop();
                stage.Log.Error(error, (object?)running[i].Host ?? "A routine");
            }
        }
        running.RemoveAll(static r => r.IsDone);
    }

    internal void StopOf(Component host)
    {
        for (var i = 0; i < running.Count; i++)
            if (running[i].Host == host)
                running[i].Stop();
    }
}
