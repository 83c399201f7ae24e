namespace Corvane.Game.Engine;

/// <summary>Scales the points of a deal.</summary>
public interface IScoreMultiplier
{
    float CurrentMultiplier { get; }

    /// <summary>Reads the deal's current state and subscribes to its changes.</summary>
    void Init(CoreGameController controller)
    {
    }

    bool IsApplicableFor(GameEventType code) => code != GameEventType.Undo;
}

/// <summary>Each stage of a run is worth more than the one before it.</summary>
public sealed class StageScoreMultiplier(int coefficient) : IScoreMultiplier
{
    public float CurrentMultiplier => coefficient;

    public bool IsApplicableFor(GameEventType code) => true;
}

/// <summary>Deals that open three cards at a time are worth more.</summary>
public sealed class Draw3ScoreMultiplier(IRemoteValues remote) : IScoreMultiplier
{
    public float CurrentMultiplier { get; } = remote.GetValue("draw3_mult", 15, value => value > 0, "draw3Multiplier <= 0") / 10f;
}

/// <summary>Points shrink while the clock runs.</summary>
public sealed class TimeScoreMultiplier(IRemoteValues remote) : IScoreMultiplier
{
    readonly FallingCoefficient coefficient = new(remote, "time", "time_max_coef_safe_time", "timeWithMaxCoef <= 0", 10);

    public float CurrentMultiplier => (float)coefficient.Current;

    public void Init(CoreGameController controller)
    {
        controller.OnSecondsChanged += coefficient.Update;
        coefficient.Update(controller.Game.Stats.TimeInSeconds);
    }
}

/// <summary>Points shrink with every move.</summary>
public sealed class MovesScoreMultiplier(IRemoteValues remote) : IScoreMultiplier
{
    readonly FallingCoefficient coefficient = new(remote, "moves", "moves_max_coef_safe_count", "movesWithMaxCoef <= 0", 5);

    public float CurrentMultiplier => (float)coefficient.Current;

    public void Init(CoreGameController controller)
    {
        controller.MoveExecutor.OnMovesCountChanged += coefficient.Update;
        coefficient.Update(controller.Game.Stats.MovesCount);
    }
}

/// <summary>Falls step by step from a greatest to a least value while something is counted up.</summary>
sealed class FallingCoefficient
{
    readonly decimal max;
    readonly decimal min;
    readonly decimal step;
    readonly int safeCount;
    readonly int interval;

    public FallingCoefficient(IRemoteValues remote, string prefix, string safeKey, string safeMessage, int defaultInterval)
    {
        max = Above0("max_coef", 35, "maxCoef <= 0") / 10m;
        min = Above0("min_coef", 10, "minCoef <= 0") / 10m;
        step = Above0("subtract_value", 1, "subtractValue <= 0") / 10m;
        interval = Above0("subtract_interval", defaultInterval, "subtractInterval <= 0");
        safeCount = remote.GetValue(safeKey, 0, value => value >= 0, safeMessage);
        Current = max;

        int Above0(string key, int defaultValue, string message) => remote.GetValue($"{prefix}_{key}", defaultValue, value => value > 0, message);
    }

    public decimal Current { get; private set; }

    public void Update(int count)
    {
        if (count > safeCount) Current = Math.Max(min, max - (count - safeCount + interval - 1) / interval * step);
    }
}
