namespace Corvane.Game.Engine;

/// <summary>The test groups that decide how deals are scored.</summary>
public interface IScoringGroups
{
    /// <summary>Whether random deals are stages of a run; the stock and the clock then cost no points.</summary>
    bool NewLoop { get; }

    bool TimeLowersScore { get; }

    bool MovesLowerScore { get; }

    /// <summary>Whether a lost run may go on once.</summary>
    bool SecondChance { get; }
}

/// <summary>Numbers that can be changed from afar.</summary>
public interface IRemoteValues
{
    /// <summary>The value of the key. One that fails the test is reported with the message, and the default answered in its place.</summary>
    int GetValue(string key, int defaultValue, Func<int, bool> isValid, string errorMessage);
}
