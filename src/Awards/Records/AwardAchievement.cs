namespace Corvane.Awards;

/// <summary>One stage of an achievement.</summary>
public sealed class AwardAchievement : AwardMeta
{
    /// <summary>Its place in its stack, from 0.</summary>
    public int Stage { get; init; }

    public AchievementCategory Category { get; init; } = new();

    public int RequiredValue { get; init; }

    public int CurrentValue { get; set; }

    public bool WithGift { get; init; }
}

/// <summary>A section of achievements. Two categories are the same only if they are the same object.</summary>
public sealed class AchievementCategory(string name = "", int orderIndex = 0)
{
    public string Name { get; } = name;

    public int OrderIndex { get; } = orderIndex;
}
