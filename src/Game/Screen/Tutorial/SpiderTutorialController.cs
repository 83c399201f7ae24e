using Corvane.Game.Engine;

namespace Corvane.Game.Screen;

/// <summary>The script of the first deal: two given moves, a run to complete, cards to uncover, the stock, and the rest.</summary>
public sealed class SpiderTutorialController(ColumnProvider columns, TutorialConfigModel config) : TutorialController(columns, config)
{
    const int RunLength = 13;

    readonly IReadOnlyList<ICardsColumn> tableaux = columns.GetColumns(ColumnType.Tableau);
    readonly ICardsColumn stock = columns.GetColumns(ColumnType.Waste)[0];

    /// <summary>A complete run that has yet to go home must not be locked in.</summary>
    bool IsAllUncovered => tableaux.All(column => column.Cards.All(card => card.IsOpened) && ((Tableau)column).GetAutoMove() == null);

    protected override void RunStep()
    {
        PrepareColumns();
        switch (Step)
        {
            case 0:
                Teach(new TutorialHint.GivenMove(17, 16, 1));
                break;
            case 1:
                Teach(new TutorialHint.GivenMove(16, 15, 2));
                break;
            case 2:
            case 3 when tableaux.Any(column => column.CardsCount >= RunLength):
                Teach(new TutorialHint.BestMove());
                break;
            case 4 when IsAllUncovered:
                GoOn();
                break;
            case 5:
                StepTutorialVisuals();
                Hint = stock.CardsCount > 0 ? new TutorialHint.Deal() : new TutorialHint.BestMove();
                if (stock.CardsCount == 0) GoOn();
                break;
            case 6 when tableaux.All(column => column.CardsCount == 0):
                UnblockAll();
                Teach(null);
                break;
            case >= 7:
                Step++;
                break;
        }
    }

    /// <summary>Shows the next text with its hint, and waits for a move.</summary>
    void Teach(TutorialHint? hint)
    {
        Hint = hint;
        Step++;
        StepTutorialVisuals();
    }

    /// <summary>Runs the next step without waiting for a move.</summary>
    void GoOn()
    {
        Step++;
        RunStep();
    }
}
