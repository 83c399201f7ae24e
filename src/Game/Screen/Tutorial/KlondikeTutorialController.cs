using Corvane.Game.Engine;

namespace Corvane.Game.Screen;

/// <summary>
/// The script for the Klondike deal of <see cref="TutorialData"/>: six cards go home, runs are built between the tableaux,
/// a card comes from the stock, and a last step unlocks everything. No game mode starts it.
/// </summary>
public sealed class KlondikeTutorialController(CorvaneGame game) : TutorialController(game.ColumnProvider, Unlocked)
{
    const int Stock = 11;

    static readonly int[] Foundations = [0, 1, 2, 3];

    /// <summary>The columns that each step leaves unlocked. The tableaux are 4 to 10.</summary>
    static readonly (int Source, int[] Targets)[] Script =
    [
        // Hearts and clubs go home, from the ace to the three.
        (5, Foundations), (7, Foundations), (9, Foundations), (10, Foundations), (8, Foundations), (6, Foundations),
        // Two runs are built, and one is moved onto the other.
        (7, [6]), (8, [6]), (9, [6]), (10, [6]), (10, [4]), (9, [4]), (8, [4]), (7, [4]), (6, [4]),
        // More cards are uncovered, and the stock is opened and played from.
        (8, [5]), (8, [7]), (10, [9]), (10, [5]), (Stock, [Stock]), (9, [5]), (Stock, [4]),
    ];

    static TutorialConfigModel Unlocked => new(
        new([.. Script.Select(step => new TutorialStepColumnsIdsModel([step.Source]))]),
        new([.. Script.Select(step => new TutorialStepColumnsIdsModel(step.Targets))]));

    protected override void RunStep()
    {
        if (Step < Script.Length) PrepareColumns();
        else UnblockAll();
        // The hint search numbers the steps from 1.
        Step++;
        Hint = Step <= Script.Length ? FindHint() : null;
    }

    /// <summary>The move is searched for, since the player chooses a foundation for each suit.</summary>
    TutorialHint FindHint()
    {
        if (!TargetColumnLocked(game.ColumnProvider.GetColumn(Stock))) return new TutorialHint.TurnStock();
        var move = new KlondikeHintProvider(game, new KlondikeTutorial(this)).GetHint().Hints
            .Select(hint => hint.Move)
            .First(move => !SourceColumnLocked(move.Source) && !TargetColumnLocked(move.Target!));
        return new TutorialHint.GivenMove(move.Source.Id, move.Target!.Id, move.Count);
    }
}
