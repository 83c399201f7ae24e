namespace Corvane.Stages;

/// <summary>The time of a stage. Game time skips long stalls and follows <see cref="Scale"/>; real time is the host's.</summary>
public sealed class Clock
{
    /// <summary>The longest step that game time takes at once: more than this is a stall or a sleeping machine.</summary>
    public const double LongestStep = 0.3;

    readonly Host host;

    internal Clock(Host host) => this.host = host;

    /// <summary>Seconds of game time since the stage began.</summary>
    public double Game { get; private set; }

    /// <summary>Seconds of real time since the stage began.</summary>
    public double Real { get; private set; }

    /// <summary>Game seconds that the current frame adds.</summary>
    public float Delta { get; private set; }

    /// <summary>Real seconds that the current frame adds.</summary>
    public float RealDelta { get; private set; }

    /// <summary>The number of the current frame.</summary>
    public long Frame { get; private set; }

    /// <summary>How fast game time runs.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Game seconds since the current scene replaced the last one.</summary>
    public double SinceSceneLoaded => Game - SceneLoadedAt;

    /// <summary>The local date and time; a test sets it on its host.</summary>
    public DateTime Now => DateTime.SpecifyKind(host.Now.DateTime, DateTimeKind.Local);

    public DateTime UtcNow => host.Now.UtcDateTime;

    internal double SceneLoadedAt { get; set; }

    /// <summary>The real seconds in which so much game time passes.</summary>
    internal double ToReal(double game) => Scale > 0 ? Math.Max(0, game) / Scale : double.MaxValue;

    internal void Step(double seconds)
    {
        Frame++;
        RealDelta = (float)seconds;
        Real += seconds;
        var game = Math.Min(seconds, LongestStep) * Scale;
        Delta = (float)game;
        Game += game;
    }
}
