namespace Corvane.Stages;

/// <summary>The running motions of a stage.</summary>
public sealed class Motions
{
    readonly Stage stage;
    readonly List<Motion?> running = [];

    internal Motions(Stage stage) => this.stage = stage;

    internal Log Log => stage.Log;

    internal bool IsAttended => stage.IsAttended;

    /// <summary>Seconds of real time until something moves; 0 while it does.</summary>
    internal double RestingSeconds
    {
        get
        {
            var least = double.MaxValue;
            foreach (var motion in running)
                if (motion != null)
                    least = Math.Min(least, motion.InRealTime ? motion.RestingSeconds : stage.Time.ToReal(motion.RestingSeconds));
            return least;
        }
    }

    /// <summary>Whether anything moves a target.</summary>
    public bool IsMoving(object target) => running.Exists(m => m != null && m.Moves(target));

    /// <summary>Stops everything that moves a target, where it is.</summary>
    public void Kill(object target) => ForEach(target, static m => m.Kill());

    /// <summary>Brings everything that moves a target to its end.</summary>
    public void Complete(object target) => ForEach(target, static m => m.Complete());

    internal void Add(Motion motion) => running.Add(motion);

    internal void Remove(Motion motion)
    {
        var at = running.IndexOf(motion);
        if (at >= 0) running[at] = null;
        // A routine that waits for its end goes on in the next frame.
        stage.IsStirred = true;
    }

    internal void Step(float game, float real)
    {
        var count = running.Count;
        real = Math.Min(real, (float)Clock.LongestStep);
        for (var i = 0; i < count; i++)
            if (running[i] is { } motion)
                motion.Advance(motion.InRealTime ? real : game);
        running.RemoveAll(static m => m == null);
    }

    /// <summary>Ends the motions that have nothing left to move, now that this target is gone.</summary>
    internal void KillOf(object destroyed)
    {
        for (var i = 0; i < running.Count; i++)
            if (running[i] is { } motion && motion.Moves(destroyed) && motion.IsLeft)
                motion.Kill();
    }

    void ForEach(object target, Action<Motion> act)
    {
        var count = running.Count;
        for (var i = 0; i < count; i++)
            if (running[i] is { } motion && motion.Moves(target))
                act(motion);
    }
}
