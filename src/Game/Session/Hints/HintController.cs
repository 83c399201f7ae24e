using Corvane.Game.Engine;
using Corvane.Game.Shell;

namespace Corvane.Game.Session;

/// <summary>Keeps the hint for the current position, and tells when a deal has come to its end without being won.</summary>
public sealed class HintController(
    CorvaneGame game, IHintProvider hintProvider, CorvaneAbTestsController groups, HighscoreSecondChanceProvider secondChance, IColumnHighlights highlights)
{
    readonly IReadOnlyList<ICardsColumn> tableaux = game.ColumnProvider.GetColumns(ColumnType.Tableau);
    readonly IReadOnlyList<ICardsColumn> foundations = game.ColumnProvider.GetColumns(ColumnType.Foundation);
    readonly ICardsColumn? stock = game.ColumnProvider.GetColumns(ColumnType.Waste).FirstOrDefault();
    bool noMoreMovesCalled;

    /// <summary>Raised when the player has no moves left.</summary>
    public event Action? NoMoreMovesStage;

    /// <summary>Raised when the results are to be shown directly.</summary>
    public event Action? ToResults;

    /// <summary>Raised when a lost stage may be played again.</summary>
    public event Action? SecondChance;

    /// <summary>The suggested moves. This is the hint provider's own list, so moves that a tutorial step adds are seen there too.</summary>
    public List<HintItem> Hints { get; private set; } = [];

    public HintType HintType { get; private set; }

    /// <summary>Updates the hints after each move. A dead end is reported once.</summary>
    public void UpdateHints()
    {
        var hint = hintProvider.GetHint();
        Hints = hint.Hints;
        HintType = hint.HintType;
        if (HintType != HintType.NoMoves || noMoreMovesCalled || stock?.CardsCount > 0) return;
        if (tableaux.Any(column => ((Tableau)column).GetAutoMove() != null)) return;
        noMoreMovesCalled = true;
        InvokeNoMoreMovesStage();
    }

    /// <summary>Suggests the lowest card on the table for a foundation, face down or not. Auto-solve uses it.</summary>
    public void UpdateHintsForceAutosolve()
    {
        Hints.Clear();
        var card = game.ColumnProvider.GetColumns().Except(foundations)
            .SelectMany(column => column.Cards)
            .Where(card => !card.IsJoker)
            .MinBy(card => card.Rank);
        if (card == null) return;
        card.IsOpened = true;
        if (foundations.FirstOrDefault(foundation => foundation.CanMove(card)) is { } target)
            AddHint(game.ColumnProvider.GetColumn(card.ParentId), card, target);
    }

    /// <summary>Ends the stage, and offers a second chance if one is available.</summary>
    public void InvokeNoMoreMovesStage() => (secondChance.CanShowSecondChance ? SecondChance : NoMoreMovesStage)?.Invoke();

    /// <summary>The player asked for a hint where there may be none.</summary>
    public void InvokeNoMoreMovesStageExternal()
    {
        if (groups.WinScreenToResults)
            ToResults?.Invoke();
        else if (!groups.WinScreenHint && HintType == HintType.NoMoves)
            InvokeNoMoreMovesStage();
    }

    /// <summary>Ends the deal as a dead end would, though there are moves.</summary>
    public void InvokeNoMoreMovesStageDebug()
    {
        if (groups.WinScreenToResults) ToResults?.Invoke();
        else InvokeNoMoreMovesStage();
    }

    public void AddSpecialHint(ICardsColumn column)
    {
        ClearEffects();
        highlights.Add(column);
    }

    /// <summary>Shows what a tutorial step asks for: where the top card of the stock or of a tableau may go.</summary>
    /// <param name="typeFrom">The kind of column that the card leaves.</param>
    /// <param name="numberFrom">Which of them.</param>
    /// <param name="typeTo">The kind of column that it goes to.</param>
    /// <param name="numberCard">-1 for the top card; otherwise the current hint between tableaux is shown.</param>
    public void AddSpecialHint(ColumnType typeFrom, int numberFrom, ColumnType typeTo, int numberCard)
    {
        ClearEffects();
        switch (typeFrom, typeTo, numberCard)
        {
            case (ColumnType.Tableau, _, -1):
                ShowTargets(tableaux[numberFrom], typeTo == ColumnType.Foundation ? foundations : tableaux);
                break;
            case (ColumnType.Waste, ColumnType.Tableau, not -1):
                ShowTargets(stock, tableaux);
                break;
            case (ColumnType.Tableau, ColumnType.Tableau, _):
                if (Hints is [{ Move.Target: { } target }, ..])
                    highlights.Add(target);
                break;
            case (_, _, -1) or (ColumnType.Waste, ColumnType.Waste, _):
                Hints.Clear();
                break;
        }
    }

    public void AddEffectEmptyTableaux()
    {
        foreach (var column in tableaux.Where(column => column.CardsCount == 0))
            highlights.Add(column);
    }

    public void ClearEffects() => highlights.Clear();

    void ShowTargets(ICardsColumn? source, IReadOnlyList<ICardsColumn> columns)
    {
        Hints.Clear();
        if (source?.TopCard is not { } card) return;
        var targets = columns.Where(column => column.CanMove(card)).ToList();
        targets.ForEach(highlights.Add);
        AddHint(source, card, targets.FirstOrDefault(source));
    }

    void AddHint(ICardsColumn source, Card card, ICardsColumn target)
    {
        if (source.GetMove(card) is not { } move) return;
        move.Target = target;
        Hints.Add(new HintItem(move));
    }
}
