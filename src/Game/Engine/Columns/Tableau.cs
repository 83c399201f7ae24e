namespace Corvane.Game.Engine;

/// <summary>A column that is played on: the run on its top moves as one.</summary>
public sealed class Tableau(int id, TableauData data, ColumnRuleProvider rules, CorvaneGame game)
    : CardsColumn(id, data, rules, game)
{
    /// <summary>Seconds between two cards of a run that goes home.</summary>
    const float AutoMoveCardDelay = 0.05f;

    public TableauData Data => data;

    public override bool CanTake(Card card)
        => card.IsOpened && (card == TopCard || card.Place >= CardsCount - GetStackLength());

    public override Move? GetMove(Card? card)
    {
        var move = base.GetMove(card);
        return move is { FirstCard: { } first } ? OpenCardBelow(move, first.Place) : move;
    }

    /// <summary>The move that lifts so many cards off the top.</summary>
    public Move GetTopMove(int count)
        => OpenCardBelow(new Move(this, PiledCards[^count..], MoveType.Move), CardsCount - count);

    public override int GetStackLength()
    {
        if (CardsCount == 0) return 0;
        var bottom = CardsCount - 1;
        while (bottom > 0 && PiledCards[bottom - 1].IsOpened && Rules.AreCardsStackable(PiledCards[bottom - 1].Model, PiledCards[bottom].Model))
            bottom--;
        return CardsCount - bottom;
    }

    /// <summary>The move that takes a complete run to a foundation, still without a target; none while the run is incomplete.</summary>
    public Move? GetAutoMove()
    {
        var length = CorvaneConst.Ranks.Length;
        if (!data.IsAutoMoveFullStack || GetStackLength() < length) return null;
        // A joker can make a run longer than a foundation is deep; the rest stays.
        var run = GetStack().GetRange(0, length);
        return OpenCardBelow(new Move(this, run, MoveType.AutoMove, AutoMoveCardDelay), CardsCount - length);
    }

    protected override void Refresh()
    {
        var movable = CardsCount - GetStackLength();
        for (var i = 0; i < PiledCards.Count; i++)
            PiledCards[i].CanMove = i >= movable;
    }

    Move OpenCardBelow(Move move, int place)
    {
        if (place > 0 && !PiledCards[place - 1].IsOpened) move.MoveAction |= AdditionalMoveAction.OpenCardInSource;
        return move;
    }
}
