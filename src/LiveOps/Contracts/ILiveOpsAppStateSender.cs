using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>A level was started; <paramref name="stage"/> is -1 where a level has no stages.</summary>
public delegate void LevelStartedHandler(string levelId, int stage = -1);

/// <summary>A level has ended with some progress from 0 to 1, after so many seconds, with so many of each help.</summary>
public delegate void LevelCompleteHandler(string levelId, float progress, int time1S, IReadOnlyDictionary<string, int>? usedBoosters, int stage = -1);

/// <summary>A level was lost or given up.</summary>
public delegate void LevelFailedHandler(string levelId, float progress, int time1S, int stage = -1);

/// <summary>Tells the module what the player does in the game, and plays the levels and sounds that it asks for.</summary>
public interface ILiveOpsAppStateSender
{
    event LevelStartedHandler? LiveOpsLevelStarted;

    /// <summary>Raised with a level's id and its progress from 0 to 1.</summary>
    event Action<string, float>? LiveOpsLevelProgressChanged;

    event LevelCompleteHandler? LiveOpsLevelComplete;

    event LevelFailedHandler? LiveOpsLevelFailed;

    /// <summary>Raised when a deal outside the event was won.</summary>
    event Action? NotLiveOpsLevelComplete;

    event Action? TutorialComplete;

    /// <summary>Raised when a new session of the app begins.</summary>
    event Action? SessionChanged;

    bool IsTutorialComplete { get; }

    int SessionNumber { get; }

    /// <summary>How many deals the player has won.</summary>
    int LevelsComplete { get; }

    /// <summary>When the app was installed, in local time.</summary>
    DateTime InstallDate { get; }

    void RequestLevelStart(PlayRequestData data);

    void RequestPlaySound(AudioType audioType, Clip? clip, bool isOn);

    /// <summary>Returns which variant of the level pack the player gets; 0 for the common one.</summary>
    int GetContentSegment();

    /// <summary>Returns whether the game can play the levels of the current event.</summary>
    bool ValidateLevelPack(out string? error);

    /// <summary>Returns the kind of banner to ask the server for, or null.</summary>
    string? GetBannerType();
}
