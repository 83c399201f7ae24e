/*
 * Reads the stored scoring mode once, at construction, and then serves it from memory; each
 * selection updates the property and the store together.
 */
using Corvane.Core;

namespace Corvane.Game.Engine;

/// <summary>The scoring that the player chose for random deals.</summary>
public sealed class ScoringModeProvider(IDataProvider dataProvider)
{
    const string ModeKey = "scoring_mode";

    public ETypeScore SelectedScoringMode { get; private set; } = dataProvider.GetValue(ModeKey, ETypeScore.SpiderHighScore);

    public void SelectScoringMode(ETypeScore mode)
    {
        SelectedScoringMode = mode;
        dataProvider.SetValue(ModeKey, mode);
    }
}
