using Corvane.Core;

namespace Corvane.Game.Engine;

/// <summary>Vegas scoring, in which the score may be negative.</summary>
public class VegasScoreProvider : ScoreProvider
{
    protected override int Limit(int delta, int score) => delta;
}

/// <summary>Vegas scoring in which each deal begins with what the last one left.</summary>
public sealed class VegasCumulativeScoreProvider(IDataProvider dataProvider) : VegasScoreProvider
{
    const string TotalKey = "count_cumulative", EnabledKey = "vegas_cummulative_relaunch";

    /// <summary>Whether the player wants Vegas deals scored this way; the choice is stored.</summary>
    public bool IsEnabled
    {
        get => dataProvider.GetValue(EnabledKey, false);
        set => dataProvider.SetValue(EnabledKey, value);
    }

    public void Reset()
    {
        TotalScore = 0;
        SaveScore();
    }

    protected override void LoadScore()
    {
        TotalScore = dataProvider.GetValue(TotalKey, 0);
        if (Game is { ScoreMode: ETypeScore.Vegas } game) game.Stats.Score = TotalScore;
    }

    protected override void SaveScore() => dataProvider.SetValue(TotalKey, TotalScore);
}
