namespace Corvane.Game.Engine;

/// <summary>The points of one scoring mode.</summary>
public sealed class ScoringConfigs
{
    public ETypeScore TypeScore;

    /// <summary>Seconds from one time penalty to the next.</summary>
    public float ReduceTimerInSeconds;

    /// <summary>How often the stock may be turned over for nothing when it opens three cards at a time.</summary>
    public int MaxDraw3FreeRecycleWasteCount;
    public List<ScoreValue> ScoreValues = [];

    /// <summary>The points of the event; an event that isn't listed has none.</summary>
    public int GetValue(GameEventType code) => ScoreValues.Find(value => value.GameEventType == code)?.Value ?? 0;
}

public sealed class ScoreValue
{
    public GameEventType GameEventType;
    public int Value;
}
