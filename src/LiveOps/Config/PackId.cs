using System.Globalization;

namespace Corvane.LiveOps;

/// <summary>The kinds of packs.</summary>
public enum LiveOpsResourceType
{
    ResourcePack,
    CustomReward,
    LevelsPack,
    Localization,
    Banner,
}

/// <summary>Names a pack: ids are unique only within a kind.</summary>
public readonly record struct PackId(LiveOpsResourceType Type, int Id)
{
    /// <summary>The pack's file below the cache folder, like "LevelsPack/42.qzr".</summary>
    public string FileName => Type is LiveOpsResourceType.CustomReward or LiveOpsResourceType.LevelsPack ? $"{this}.qzr" : ToString();

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Type}/{Id}");
}

/// <summary>A pack that a build carries itself, with the names of its assets.</summary>
public sealed record InternalPack(int PackId, LiveOpsResourceType ResourceType, IReadOnlyList<string> BundleContent);
