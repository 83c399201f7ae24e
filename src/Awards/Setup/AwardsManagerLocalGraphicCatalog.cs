using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>The frames and award pictures that ship with the game.</summary>
public sealed record AwardsManagerLocalGraphicCatalog
{
    public Dictionary<AwardFrameType, Picture> Frames { get; init; } = [];

    /// <summary>Pictures by the ids of their awards.</summary>
    public Dictionary<string, Picture> Awards { get; init; } = [];

    public bool IsExists(string awardId) => Awards.ContainsKey(awardId);

    public Picture? GetAwardSprite(string awardId) => Awards.GetValueOrDefault(awardId);

    public Picture? GetFrame(AwardFrameType type) => Frames.GetValueOrDefault(type);
}

/// <summary>A month's cup among the shipped pictures, for a game that has no content service.</summary>
public sealed record AwardsManagerLocalGraphicDCCup(int Month, Picture Sprite);
