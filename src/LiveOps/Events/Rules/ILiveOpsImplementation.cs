using System.Diagnostics.CodeAnalysis;

namespace Corvane.LiveOps;

/// <summary>The rules of one kind of event: its levels, its rewards, and when it is won.</summary>
public interface ILiveOpsImplementation
{
    /// <summary>The type of the stored record of the levels.</summary>
    Type ProgressType { get; }

    int CompletePercent { get; }

    /// <summary>Reads the level pack and the stored progress.</summary>
    bool Initialize([NotNullWhen(false)] out string? error);

    /// <summary>Returns the rewards that are due now, or null.</summary>
    List<LiveOpsRewardItem>? GetAvailableReward();

    /// <summary>Returns the rewards that are due at a number of complete levels, or null.</summary>
    List<LiveOpsRewardItem>? GetAvailableReward(int completeLevels);

    /// <summary>Whether a level may still be finished after the event's end.</summary>
    bool IsLastChance();

    bool CheckWinCondition();

    /// <summary>Records a level's progress from 0 to 1; returns whether the event must store its own record.</summary>
    bool SetLevelProgress(string levelId, float progress);

    /// <summary>Takes the level progress of another copy of the game; returns whether anything changed.</summary>
    bool OnMerge(ILiveOpsProgressCollection syncCollection);
}
