/*
 * Supplies scoring with settings, draw and suit modes, remote values, a store and a clock, held in
 * plain properties. Tests change a property and then fire a score event or build a multiplier.
 * Refused remote values are gathered in Errors, and NewGame builds the game to score.
 */
using Corvane.Game.Engine;
using Corvane.Game.Session;

namespace Corvane.Tests;

/// <summary>Everything that scoring asks of the rest of the game, to be set by the test.</summary>
sealed class ScoreWorld : TimeProvider, IScoringGroups, IRemoteValues, IDrawModeProvider, ISuitsModeProvider
{
    public MemoryStore Store { get; } = new();

    public bool NewLoop { get; set; }

    public bool TimeLowersScore { get; set; }

    public bool MovesLowerScore { get; set; }

    public bool SecondChance { get; set; }

    public DrawMode SelectedDrawMode { get; private set; }

    public SuitsMode SuitsMode { get; set; } = SuitsMode.Suits1;

    public DateTime Now { get; set; } = new(2026, 12, 27, 15, 0, 0);

    public Dictionary<string, int> RemoteValues { get; } = [];

    /// <summary>What was reported about bad remote values.</summary>
    public List<string> Errors { get; } = [];

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    /// <summary>
    /// Now is read as UTC. A value of local kind would throw on a machine whose offset is not zero.
    /// </summary>
    public override DateTimeOffset GetUtcNow() => new(Now, TimeSpan.Zero);

    public void SetDrawMode(DrawMode drawMode) => SelectedDrawMode = drawMode;

    public int GetValue(string key, int defaultValue, Func<int, bool> isValid, string errorMessage)
    {
        // A missing key yields the default, which is checked like a remote value. A refused value
        // is logged and the default returned: draw3_mult at 0 leaves "draw3Multiplier <= 0 value =
        // 0".
        var value = RemoteValues.GetValueOrDefault(key, defaultValue);
        if (isValid(value)) return value;
        Errors.Add($"{errorMessage} value = {value}");
        return defaultValue;
    }

    public static CorvaneGame NewGame(GameMode mode = GameMode.HighScore, ETypeScore scoreMode = ETypeScore.SpiderHighScore)
        => new GameBuilder().For(mode).With(scoreMode).WithGameStartPlacement("test").WithSaveKey("test").Create();
}
