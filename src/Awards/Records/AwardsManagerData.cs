namespace Corvane.Awards;

public enum AwardsTabType
{
    None,
    Challenges,
    Events,
    Achievements,
}

/// <summary>The tabs that the cabinet shows.</summary>
[Flags]
public enum ActiveOptions
{
    None = 0,
    Challenges = 1,
    Events = 2,
    Achievements = 4,
}

/// <summary>The player's cabinet as it is stored.</summary>
public sealed class AwardsManagerData
{
    /// <summary>The version of the module that last wrote it.</summary>
    public Version Version { get; set; } = new(0, 0);

    public List<AwardChallenge> MedalsChallenges { get; init; } = [];

    public List<AwardEvent> MedalsEvents { get; init; } = [];

    public List<AwardAchievement> MedalsAchievements { get; init; } = [];

    /// <summary>The downloaded packages by their ids.</summary>
    public Dictionary<int, AwardsGraphicPackage> GraphicsPackages { get; init; } = [];

    public ActiveOptions Options { get; set; }

    public bool IsChallengesMigrated { get; set; }

    public bool IsEventsMigrated { get; set; }

    public bool IsAchievementsMigrated { get; set; }

    /// <summary>Reserved in the stored format: the name hash of each month's cup in a package.</summary>
    public Dictionary<int, uint> ChallengesAsPackageLegend { get; init; } = [];

    /// <summary>The number of new awards that listeners last heard.</summary>
    public int TotalUnwatched { get; set; }
}
