namespace Corvane.Game.Engine;

/// <summary>The A/B groups that decide how deals are scored.</summary>
public interface IScoringGroups
{
    /// <summary>Whether random deals are stages of a run; the stock and the clock then cost no points.</summary>
    bool NewLoop { get; }

    bool TimeLowersScore { get; }

    bool MovesLowerScore { get; }

    /// <summary>Whether a lost run may go on once.</summary>
    bool SecondChance { get; }
}

/// <summary>Reads numbers from the remote config.</summary>
public interface IRemoteValues
{
    /// <summary>Returns the key's value. One that fails validation is reported with the message, and the default is returned.</summary>
    int GetValue(string key, int defaultValue, Func<int, bool> isValid, string errorMessage);
}
