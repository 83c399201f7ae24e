using Corvane.Stages;

namespace Corvane.Game.Engine;

/// <summary>
/// The entry point for playing one deal: which cards may move and where, moves and undos,
/// sending complete runs to the foundations, the auto-solve offer, and the clock.
/// </summary>
public class CoreGameController : ITickableClient
{
    /// <summary>The seconds between two time penalties; a resumed deal keeps its place in that cycle.</summary>
    const int PenaltyStep = 10;

    readonly IScoreFacade scoreFacade;
    readonly IScoringGroups groups;
    readonly IGameSurroundings surroundings;
    readonly IReadOnlyList<ICardsColumn> tableaux;
    readonly float penaltyInterval;
    float untilPenalty;
    bool isPaused;
    bool hasTicked;

    public CoreGameController(
        CorvaneGame game, IScoreFacade scoreFacade, ScoringConfigs scoring, IScoringGroups groups, IGameSurroundings surroundings)
    {
        Game = game;
        this.scoreFacade = scoreFacade;
        this.groups = groups;
        this.surroundings = surroundings;
        tableaux = game.ColumnProvider.GetColumns(ColumnType.Tableau);
        penaltyInterval = untilPenalty = scoring.ReduceTimerInSeconds;
        MoveExecutor = new MoveExecutor(this, surroundings);
    }

    /// <summary>Raised with the deal's time in whole seconds.</summary>
    public event Action<int>? OnSecondsChanged;

    /// <summary>Raised when the auto-solve offer appears or is withdrawn.</summary>
    public event Action<bool>? OnAutoSolveStateChanged;

    public CorvaneGame Game { get; }

    public MoveExecutor MoveExecutor { get; }

    /// <summary>Sets the time until the next penalty, which a resumed deal has partly used up.</summary>
    public virtual void Init() => untilPenalty = penaltyInterval - Game.Stats.TimeInSeconds % PenaltyStep;

    public virtual bool CanTakeCard(Card card)
    {
        var column = Game.ColumnProvider.GetColumn(card.ParentId);
        return column.ColumnType != ColumnType.Foundation && column.CanTake(card);
    }

    public virtual bool CanMove(Move? move, ICardsColumn? target) => move != null && target != null && target.CanMove(move);

    /// <summary>The complete run that goes home after the move, if there is one.</summary>
    public virtual Move? GetAutoMove(Move? lastMove)
    {
        if (lastMove?.Target is not Tableau tableau || tableau.GetAutoMove() is not { } move) return null;
        move.Target = Game.ColumnProvider.GetColumns(ColumnType.Foundation).FirstOrDefault(column => column.CardsCount == 0);
        return move.Target == null ? null : move;
    }

    /// <summary>Returns the column that a tapped card moves to, or null.</summary>
    public ICardsColumn? FindTarget(Move move) => Game.GameRules.SendsRunsHome ? FindTargetSpider(move) : FindTargetKlondike(move);

    public virtual void ApplyMove(Move move) => MoveExecutor.ApplyMove(move);

    /// <inheritdoc cref="MoveExecutor.GetUndoMove"/>
    public Move? GetUndoMove() => MoveExecutor.GetUndoMove();

    /// <summary>Offers auto-solve once the deal can no longer be lost.</summary>
    public void CheckAutoSolve()
    {
        if (Game.GameRules.SendsRunsHome) CheckAutoSolveSpider();
        else OfferAutoSolve(tableaux.All(tableau => tableau.Cards.All(card => card.IsOpened)));
    }

    /// <summary>Puts a joker on the shortest tableau. Moves before it can't be undone.</summary>
    public Card? CreateJoker()
    {
        if (tableaux.MinBy(tableau => tableau.CardsCount) is not { } shortest) return null;
        var joker = new Card(CorvaneConst.Suits[Random.Shared.Next(CorvaneConst.Suits.Length)], CardRank.Joker);
        shortest.AddCard(joker);
        Game.CardProvider.AddCard(joker);
        MoveExecutor.ClearMoves();
        return joker;
    }

    /// <summary>Takes a joker out of the deal. Moves before that can't be undone.</summary>
    public void RemoveJoker(Card joker)
    {
        Game.ColumnProvider.GetColumn(joker.ParentId).Remove(joker);
        Game.CardProvider.RemoveJoker(joker);
        MoveExecutor.ClearMoves();
    }

    /// <summary>Scores the event and returns its points.</summary>
    public int InvokeGameEvent(GameEventType code) => scoreFacade.OnGameEvent(code);

    public void ApplyBasePoints() => InvokeGameEvent(GameEventType.StartGame);

    public void ApplyHintPoints() => InvokeGameEvent(GameEventType.Hint);

    public void OnGameWin() => InvokeGameEvent(GameEventType.AdditionScore);

    public void PauseTimer() => isPaused = true;

    public void UnPauseTimer() => isPaused = false;

    public void Tick(float deltaTime)
    {
        if (Game.State == GameState.Finished || isPaused) return;
        AddTime(deltaTime);
        untilPenalty -= deltaTime;
        if (untilPenalty > 0) return;
        InvokeGameEvent(GameEventType.ReduceAmount);
        untilPenalty += penaltyInterval;
    }

    /// <summary>Whether a column must receive no cards now, whatever the rules say.</summary>
    protected virtual bool IsLocked(ICardsColumn target) => false;

    /// <summary>The run that grows longest in its suit, else the nearest empty tableau.</summary>
    ICardsColumn? FindTargetSpider(Move move)
    {
        ICardsColumn? target = null;
        var highest = int.MinValue;
        foreach (var tableau in tableaux)
        {
            if (!IsLocked(tableau) && TapPriority(move, tableau) is { } priority && priority > highest)
                (target, highest) = (tableau, priority);
        }
        return target;
    }

    /// <summary>The first column that takes the cards; one with a joker on top only when no other does.</summary>
    ICardsColumn? FindTargetKlondike(Move move) => Game.ColumnProvider.GetColumns()
        .Where(column => column != move.Source && column.ColumnType != ColumnType.Waste && CanMove(move, column))
        .Where(column => column.ColumnType != ColumnType.Foundation || move.Source.ColumnType != ColumnType.Foundation)
        .MinBy(column => column.TopCard is { IsJoker: true });

    /// <summary>The stock must be empty, and every tableau a single run.</summary>
    void CheckAutoSolveSpider()
    {
        if (Game.GameMode == GameMode.Tutorial || Game.ColumnProvider.GetColumns(ColumnType.Waste) is not [{ CardsCount: 0 }, ..])
        {
            Game.Stats.AutoSolveShowed = false;
            return;
        }
        var solvable = true;
        foreach (var tableau in tableaux)
            solvable &= tableau.GetStackLength() == tableau.CardsCount;
        OfferAutoSolve(solvable);
        surroundings.RequestGameSave(instant: true);
    }

    void OfferAutoSolve(bool solvable)
    {
        if (Game.Stats.AutoSolveShowed == solvable) return;
        Game.Stats.AutoSolveShowed = solvable;
        OnAutoSolveStateChanged.Raise(solvable);
    }

    void AddTime(float deltaTime)
    {
        // Where time lowers the score, the time before the first move is free.
        if (Game.GameMode == GameMode.HighScore && groups.TimeLowersScore && Game.State != GameState.InProgress) return;
        var seconds = (int)MathF.Floor(Game.Stats.TimeInSeconds + deltaTime);
        if (seconds == Game.Stats.TimeInSeconds && hasTicked) return;
        hasTicked = true;
        Game.Stats.TimeInSeconds = seconds;
        OnSecondsChanged.Raise(seconds);
    }

    int? TapPriority(Move move, ICardsColumn tableau)
    {
        if (!tableau.CanMove(move)) return null;
        if (tableau.TopCard is not { } top)
        {
            var distance = Math.Abs(tableau.Id - move.Source.Id);
            return (distance == 0 ? 0 : 100 / distance) - 200;
        }
        var next = Game.GameRules.StackFormation.IsAscend ? CorvaneConst.AscendingRank(top.Rank) : CorvaneConst.DescendingRank(top.Rank);
        if (move.FirstCard is not { } card || card.Rank != next) return null;
        var run = tableau.GetStackLength();
        return move.Count + (top.Suit == card.Suit ? run : -run);
    }
}
