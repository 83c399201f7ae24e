using Corvane.Core;
using Corvane.Game.Engine;

namespace Corvane.Game.Table;

/// <summary>The rules file.</summary>
public sealed class CorvaneGameSetupData
{
    public GameRules GameRules = new();

    /// <summary>The layouts of the table: for the right hand and for the left, then the same two in one row.</summary>
    public List<GameViewData> Variants = [];

    /// <summary>Reads the file's text. Rules that no deal could be played by are an error that names the field.</summary>
    public static CorvaneGameSetupData Read(string json, IJsonProvider jsonProvider)
    {
        var setup = jsonProvider.FromJson<CorvaneGameSetupData>(json);
        setup.CheckRules();
        return setup;
    }

    /// <exception cref="InvalidDataException">No deal could be played by the rules, or seen in the layouts; the message names the field.</exception>
    public void CheckRules()
    {
        RulesCheck.Run(GameRules);
        // Beyond this, a card of a table that is all in view would be a few pixels wide.
        const float farthest = 100;
        foreach (var (i, layout) in Variants.Index())
        {
            var far = Array.FindIndex(layout.ColumnPositions, place => place.Length() > farthest);
            if (far >= 0) throw new InvalidDataException($"{nameof(Variants)}[{i}]._columnPositions[{far}] is more than {farthest} from the middle.");
        }
    }
}
