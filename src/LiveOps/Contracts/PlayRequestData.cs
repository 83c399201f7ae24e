using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>A level that the player wants to play.</summary>
/// <param name="LevelPackId">The id of the event's level pack.</param>
/// <param name="LevelId">Names the deal.</param>
/// <param name="LevelNum">The level's place in the event, from 1.</param>
/// <param name="Difficulty">As the level pack rates it.</param>
/// <param name="LevelProgress">How far an earlier attempt got, from 0 to 1.</param>
/// <param name="PlayButton">What the player clicked.</param>
public sealed record PlayRequestData(int LevelPackId, string LevelId, int LevelNum, int Difficulty, float LevelProgress, SceneObject? PlayButton);
