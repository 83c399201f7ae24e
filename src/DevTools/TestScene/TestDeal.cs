using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;

namespace Corvane.DevTools;

/// <summary>A shuffled deal by a document's rules, on the game's own table but outside its session: no save, record or report knows of it.</summary>
public sealed class TestDeal : IGameSurroundings
{
    /// <param name="game">A prepared game.</param>
    /// <param name="addTable">Makes the game's controller and the table that shows it.</param>
    public TestDeal(CorvaneGame game, Func<IGameSurroundings, (CoreGameController Controller, GameController Table)> addTable)
    {
        Game = game;
        (Controller, Table) = addTable(this);
        Controller.MoveExecutor.OnMovesChanged += CheckWin;
        Controller.Init();
        Table.StartGame();
        game.ChangeState(GameState.Start);
    }

    /// <summary>Raised when all cards are home and the celebration has ended.</summary>
    public event Action? Won;

    public CorvaneGame Game { get; }

    public CoreGameController Controller { get; }

    public GameController Table { get; }

    /// <summary>Returns why a document can't be dealt, or null when it can.</summary>
    public static string? FindProblem(CorvaneGameSetupData setup)
    {
        try
        {
            setup.CheckRules();
        }
        catch (InvalidDataException error)
        {
            return error.Message;
        }

        var rules = setup.GameRules;
        var undealt = rules.GetCardsCount() - rules.Tableaux.Sum(tableau => tableau.CardStates.Length);
        var room = rules.Wastes.Sum(waste => waste.MaxCards);
        if (undealt > room) return $"The tableaux leave {undealt} cards, and the wastes have room for {room}.";

        var columns = rules.GetColumns().Length;
        var places = setup.Variants.FirstOrDefault()?.ColumnPositions.Length ?? 0;
        return places < columns ? $"The layout has places for {places} of the {columns} columns." : null;
    }

    void IGameSurroundings.ApplyAutoMoveWithMaxMoveDelay(Move autoMove) => Table.ApplyAutoMoveWithMaxMoveDelay(autoMove);

    void IGameSurroundings.OnDistributeFromWaste() { }

    void IGameSurroundings.SendScreenActionWasteTrigger(CorvaneGame game) { }

    void IGameSurroundings.RequestGameSave(bool instant) { }

    void CheckWin()
    {
        if (Game.Progress < 1 || Game.State == GameState.Finished) return;

        Game.Result = GameResult.Won;
        Game.ChangeState(GameState.Finished);
        Table.Celebrate(() => Won?.Invoke());
    }
}
