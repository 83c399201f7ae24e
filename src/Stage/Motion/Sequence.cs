/*
 * Plays child motions and callbacks on one clock. Insert and CallAt put them into a list ordered
 * by start and stretch Seconds to cover them. Show turns the share of a round into a moment, seeks
 * the motions to it and reports the callbacks passed since the moment in "reached". That field
 * goes back to -1 whenever the parts are rewound, or the next round would skip its early
 * callbacks.
 */
namespace Corvane.Stages;

/// <summary>A timeline of motions, pauses and callbacks, played as one motion.</summary>
public sealed class Sequence : Motion
{
    readonly Stage stage;
    readonly List<(double At, Motion? Motion, Action? Call)> parts = [];
    double lastStart;
    /// <summary>
    /// The moment last shown; -1 means none, so that a callback at 0 still lies ahead.
    /// </summary>
    double reached = -1;

    /// <summary>Begins an empty sequence; it starts in the next motion step, so fill it at once.</summary>
    public Sequence(Stage? stage = null) : base(stage ?? Stage.Current, null, 0)
    {
        this.stage = stage ?? Stage.Current;
        Easing = Stages.Ease.Linear;
    }

    /// <summary>Plays a motion after all that is there.</summary>
    public Sequence Append(Motion motion) => Insert(Seconds, motion);

    /// <summary>Plays a motion together with the last one.</summary>
    public Sequence Join(Motion motion) => Insert(lastStart, motion);

    /// <summary>Plays a motion from a moment on.</summary>
    public Sequence Insert(double at, Motion motion)
    {
        // Checked before anything changes, so a refused motion stays with the stage.
        if (double.IsInfinity(motion.TotalSeconds)) throw new ArgumentException("A motion that never ends has no place in a sequence.");
        // From here on only the sequence moves it; the stage would otherwise step it a second
        // time.
        stage.Motions.Remove(motion);
        motion.Within = this;
        Put(at, motion, null);
        Seconds = Math.Max(Seconds, at + motion.TotalSeconds);
        return this;
    }

    /// <summary>Waits after all that is there.</summary>
    public Sequence Pause(double seconds)
    {
        // A Join after a pause starts with the pause: after 2 seconds and Pause(1), Join starts at
        // 2 and Append at 3.
        lastStart = Seconds;
        Seconds += seconds;
        return this;
    }

    /// <summary>Calls something after all that is there.</summary>
    public Sequence Call(Action call) => CallAt(Seconds, call);

    /// <summary>Calls something at a moment.</summary>
    public Sequence CallAt(double at, Action call)
    {
        Put(at, null, call);
        Seconds = Math.Max(Seconds, at);
        return this;
    }

    internal override bool Moves(object target) => base.Moves(target) || parts.Exists(p => p.Motion?.Moves(target) == true);

    /// <summary>
    /// Callbacks count as left, but at least one motion must be, so a sequence of callbacks alone
    /// isn't.
    /// </summary>
    internal override bool IsLeft => Target != null
        ? base.IsLeft
        : parts.Exists(p => p.Motion?.IsLeft == true) && parts.TrueForAll(p => p.Motion?.IsLeft ?? true);

    private protected override void Begin() { }

    private protected override void Show(float share, int round)
    {
        var now = share * Seconds;
        if (now >= reached)
        {
            foreach (var (at, motion, call) in parts)
            {
                // The parts are ordered by start, so all later ones are still ahead.
                if (at > now) break;
                // What ended before the last step has nothing more to show.
                if (motion != null && (at + motion.TotalSeconds >= reached || reached < 0)) motion.Seek(now - at + Surplus);
                else if (call != null && at > reached) Report(call);
                // A part may have ended this sequence.
                if (!IsActive) return;
            }
        }
        else
        {
            for (var i = parts.Count - 1; i >= 0; i--)
            {
                var (at, motion, call) = parts[i];
                if (at > reached) continue;
                if (motion != null) motion.Seek(now - at);
                else if (call != null && at > now) Report(call);
                if (!IsActive) return;
            }
        }
        reached = now;
    }

    private protected override void EndRound(int round)
    {
        if (Repeating == Stages.Repeat.ThereAndBack)
        {
            // Even rounds end at the far end, odd ones at the start.
            Show((round & 1) == 0 ? 1 : 0, 0);
            return;
        }
        Show(1, 0);
        if (!IsActive) return;
        RewindParts(back: Repeating == Stages.Repeat.FromStart);
        if (Repeating != Stages.Repeat.AddingUp) return;
        foreach (var part in parts)
            if (part.Motion != null)
                part.Motion.RoundsBefore++;
    }

    internal override void Rewind(bool back = true)
    {
        base.Rewind(back: false);
        RewindParts(back);
    }

    internal override void End()
    {
        if (!IsActive) return;
        foreach (var part in parts) part.Motion?.End();
        base.End();
    }

    internal override void Revive()
    {
        base.Revive();
        foreach (var part in parts) part.Motion?.Revive();
    }

    void RewindParts(bool back)
    {
        // Last to first, so that the earliest part has the final say over a shared value.
        for (var i = parts.Count - 1; i >= 0; i--) parts[i].Motion?.Rewind(back);
        reached = -1;
    }

    void Put(double at, Motion? motion, Action? call)
    {
        // Equal starts keep the order of adding: with starts 0, 2, 2, a new 2 goes last and a 1
        // goes second.
        var index = parts.Count;
        while (index > 0 && parts[index - 1].At > at) index--;
        parts.Insert(index, (at, motion, call));
        lastStart = at;
    }
}
