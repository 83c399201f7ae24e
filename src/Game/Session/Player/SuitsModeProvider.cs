/*
 * Loads the number of suits once, then stores it only when it changes.
 */
using Corvane.Core;
using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <inheritdoc cref="ISuitsModeProvider"/>
public sealed class SuitsModeProvider(IDataProvider dataProvider) : ISuitsModeProvider
{
    /// <summary>
    /// HighScoreProvider.Migrate110To120 reads this key too, so both must change together.
    /// </summary>
    const string ModeKey = "suits_mode";

    public SuitsMode SuitsMode
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            dataProvider.SetValue(ModeKey, value);
        }
    } = dataProvider.GetValue(ModeKey, SuitsMode.Suits1);
}
