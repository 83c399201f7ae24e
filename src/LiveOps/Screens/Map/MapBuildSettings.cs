using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>What stands behind the path of a map.</summary>
public enum MapType
{
    WithBackObjects = 0,
    WithBackImage = 1,
}

/// <summary>What a map holds.</summary>
/// <param name="LevelsByStage">The number of levels in each stage.</param>
/// <param name="MedalsByIncreasing">The levels, counted from 1, that carry the bronze, silver and gold medal.</param>
/// <param name="MapType">What stands behind the path.</param>
public sealed record MapBuildSettings(IReadOnlyList<int> LevelsByStage, IReadOnlyList<int> MedalsByIncreasing, MapType MapType);
