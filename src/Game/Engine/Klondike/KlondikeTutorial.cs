namespace Corvane.Game.Engine;

public interface ITutorialStepNumberProvider
{
    int StepNumber { get; }
}

/// <summary>The script of the Klondike tutorial: which moves each step may hint at.</summary>
public sealed class KlondikeTutorial(ITutorialStepNumberProvider steps)
{
    const int FirstTableau = 4;
    const int LastWasteTarget = 7;

    /// <summary>The cards that go home at the first steps.</summary>
    static readonly CardModel[] HomeCards =
    [
        new(CardSuit.Hearts, CardRank.A, true), new(CardSuit.Hearts, CardRank.R2, true), new(CardSuit.Hearts, CardRank.R3, true),
        new(CardSuit.Clubs, CardRank.A, true), new(CardSuit.Clubs, CardRank.R2, true), new(CardSuit.Clubs, CardRank.R3, true),
    ];

    /// <summary>The card that the column offers to a foundation: at the first steps the step's own, wherever it lies.</summary>
    public CardModel? GetTopCard(ColumnModel column)
    {
        if (steps.StepNumber < 1 || steps.StepNumber > HomeCards.Length) return column.TopCard;
        var card = HomeCards[steps.StepNumber - 1];
        return column.Cards.Contains(card) ? card : null;
    }

    public bool AllowsFromWaste(int target) => target is >= FirstTableau and <= LastWasteTarget;

    public bool Allows(int source, int target) => steps.StepNumber switch
    {
        <= 0 or 4 or (>= 16 and <= 19) or 22 => true,
        7 => source == 7 && target == 6,
        8 => source == 8 && target == 6,
        9 => source == 9 && target == 6,
        10 => source == 10 && target == 6,
        11 => source == 10 && target == 4,
        12 => target == 5 || source == 9 && target == 4,
        13 => target == 5 || source == 8 && target == 4,
        14 => target == 5 || source == 7 && target == 4,
        15 => target == 5 || source == 6 && target == 4,
        21 => source == 9,
        _ => false,
    };
}
