using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>Shows the tutorial's present step on the table: it dims the locked columns and repeats the hint until the player takes cards.</summary>
public sealed class TutorialHints(
    TutorialController tutorial,
    CorvaneGame game,
    GameController table,
    IHintProvider hintProvider,
    HintController highlights,
    VisualHintController copies,
    TutorHand hand) : Component
{
    const double StartDelay = 0.75, GivenMoveSeconds = 2.25, GuidedSeconds = 2.75, DimSeconds = 0.3;

    static readonly Color Dimmed = "#9A9EA0";

    Routine? repeating;
    StockTurnHint? stockTurn;

    /// <summary>The move that the present hint shows; null when it shows the stock, or nothing.</summary>
    public TutorialHint.GivenMove? ShownMove => tutorial.Hint switch
    {
        TutorialHint.GivenMove given => given,
        TutorialHint.BestMove => FindBestMove(),
        _ => null,
    };

    /// <summary>Ends the hint until <see cref="ContinueTutorialHintIfNeeded"/> or the next step.</summary>
    public void StopMove()
    {
        repeating?.Stop();
        copies.Stop();
        highlights.ClearEffects();
        hand.Hide();
        stockTurn?.Stop();
    }

    /// <summary>Shows the present hint again from its beginning.</summary>
    public void ContinueTutorialHintIfNeeded()
    {
        StopMove();
        if (tutorial.Hint is { } hint) repeating = Run(Repeat(hint is TutorialHint.GivenMove ? GivenMoveSeconds : GuidedSeconds));
    }

    protected override void OnCreated()
    {
        table.SetBlockWaste(true);
        tutorial.Stepped += OnStepped;
        table.CardsTaken += StopMove;
        table.CardsLetGo += ContinueTutorialHintIfNeeded;
        copies.HintAnimationsFinished += hand.Hide;
    }

    void OnStepped()
    {
        table.SetBlockWaste(tutorial.Hint is TutorialHint.GivenMove or TutorialHint.BestMove);
        foreach (var column in game.ColumnProvider.GetColumns())
        {
            var tint = tutorial.SourceColumnLocked(column) && tutorial.TargetColumnLocked(column) ? Dimmed : Color.White;
            foreach (var view in column.Cards.Select(table.GetCardView))
            {
                view.Face.Tint(tint, DimSeconds);
                view.Back.Tint(tint, DimSeconds);
            }
        }
        ContinueTutorialHintIfNeeded();
    }

    IEnumerator<Wait> Repeat(double everySeconds)
    {
        yield return Wait.Seconds(StartDelay);
        while (true)
        {
            yield return Wait.Until(() => !table.AreCardsMoving);
            var place = tutorial.Hint switch
            {
                TutorialHint.Deal => ShowStock(),
                TutorialHint.TurnStock => ShowStockTurn(),
                _ => ShownMove is { } move ? ShowMove(move) : null,
            };
            yield return Wait.Seconds(everySeconds);
            if (Stage.IsAttended) continue;
            // A player who only reads still sees which card is meant.
            if (place is { } seen) hand.Point(seen);
            yield return Wait.Until(() => Stage.IsAttended);
        }
    }

    /// <summary>Shows a tap on the stock. Like the other two, it returns the card's place.</summary>
    Vector2? ShowStock()
    {
        var stock = game.ColumnProvider.GetColumns(ColumnType.Waste)[0];
        highlights.AddSpecialHint(stock);
        var top = table.GetColumnView(stock).GetCardPosition(stock.CardsCount - 1);
        hand.Tap(top);
        return top;
    }

    Vector2? ShowStockTurn()
    {
        if (table.Stock is not { } stock || stock.Column.Cards.LastOrDefault(card => !card.IsOpened) is not { } card) return null;
        var top = table.GetCardView(card);
        stockTurn ??= StockTurnHint.Build(table.Field.AddChild("Stock hint"));
        stockTurn.Play(top, stock, table.Camera.Table);
        hand.Tap(top.Place);
        return top.Place;
    }

    Vector2? ShowMove(TutorialHint.GivenMove move)
    {
        copies.ShowHint(move.IdFrom, move.IdTo, move.NumOfCards, showSpecialHint: true);
        var source = game.ColumnProvider.GetColumn(move.IdFrom);
        var target = game.ColumnProvider.GetColumn(move.IdTo);
        var from = table.GetColumnView(source).GetCardPosition(source.Cards.Last(source.CanTake).Place);
        var to = table.GetColumnView(target).GetCardPosition(target.CardsCount + move.NumOfCards - 1);
        hand.Drag(from, to, copies.Settings.SingleHintDuration);
        return from;
    }

    /// <summary>
    /// The hint search never leads back to a position that it has seen, so it can run dry for a player who moves cards to and fro.
    /// Then any whole run that fits on another card will do, or one that uncovers a card by going to an empty column.
    /// </summary>
    TutorialHint.GivenMove? FindBestMove()
    {
        if (hintProvider.GetHint().Hints is [{ Move: { Target: { } best } hinted }, ..]) return new(hinted.Source.Id, best.Id, hinted.Count);
        var tableaux = game.ColumnProvider.GetColumns(ColumnType.Tableau);
        var moves =
            from source in tableaux
            let count = source.GetStackLength()
            where count > 0
            from target in tableaux
            where target != source && target.CanMove(source.Cards[^count]) && (target.CardsCount > 0 || count < source.CardsCount)
            orderby target.CardsCount == 0
            select new TutorialHint.GivenMove(source.Id, target.Id, count);
        return moves.FirstOrDefault();
    }
}
