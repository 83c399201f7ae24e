namespace Corvane.Game.Engine;

/// <summary>The scoring settings that ship with the game.</summary>
public sealed class ConfigsHolder
{
    /// <summary>What counts for a scoring mode without a record of its own.</summary>
    public ScoringConfigs DefaultScoring = new();
    public List<ScoringConfigs> Scorings = [];

    /// <summary>The score multiplier of each stage of a run; the last one applies to all later stages.</summary>
    public int[] StageScoreCoefficients = [1];

    public ScoringConfigs GetScoring(ETypeScore typeScore) => Scorings.Find(scoring => scoring.TypeScore == typeScore) ?? DefaultScoring;

    public int GetScoreCoefficientForStage(int stage) => StageScoreCoefficients[Math.Clamp(stage, 1, StageScoreCoefficients.Length) - 1];
}
