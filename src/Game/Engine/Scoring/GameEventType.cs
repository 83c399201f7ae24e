namespace Corvane.Game.Engine;

/// <summary>Everything that can change a score. Scoring records give the points for each; a move's undo has a code of its own.</summary>
public enum GameEventType
{
    None = 0,
    StartGame = 10,
    LoadGame = 11,
    FlipTableauCard = 20,

    /// <summary>The bonus for a won deal.</summary>
    AdditionScore = 50,
    MoveFromFoundationToTableau = 60,
    MoveFromTableauToFoundation = 70,
    MoveFromTableauToTableau = 80,
    MoveFromWasteToFoundation = 90,
    MoveFromWasteToTableau = 100,

    /// <summary>A card joined one of its own suit for the first time.</summary>
    MoveFromTableauToTableauStack = 110,

    Undo = 1010,
    UndoFlipTableauCard = 1020,
    Hint = 1040,
    RecycleWaste = 1050,
    RecycleWasteDraw1 = 1051,
    RecycleWasteDraw3 = 1053,

    /// <summary>What a deal loses every few seconds.</summary>
    ReduceAmount = 1060,
    UndoMoveFromFoundationToTableau = 1160,
    UndoMoveFromTableauToFoundation = 1170,
    UndoMoveFromTableauToTableau = 1180,
    UndoMoveFromWasteToFoundation = 1190,
    UndoMoveFromWasteToTableau = 1200,
    UndoMoveFromTableauToTableauStack = 1210,
    UndoRecycleWaste = 1250,
    UndoRecycleWasteDraw1 = 1251,
    UndoRecycleWasteDraw3 = 1253,
}

public static class GameEventTypeExtensions
{
    /// <summary>Whether the points are remembered, so that undoing the move takes back exactly what it gave.</summary>
    public static bool IsPlayerMove(this GameEventType code) => code
        is GameEventType.FlipTableauCard
        or GameEventType.MoveFromFoundationToTableau
        or GameEventType.MoveFromTableauToFoundation
        or GameEventType.MoveFromWasteToFoundation
        or GameEventType.MoveFromWasteToTableau
        or GameEventType.RecycleWaste
        or GameEventType.RecycleWasteDraw1
        or GameEventType.RecycleWasteDraw3;

    /// <summary>Whether the event takes back remembered points.</summary>
    public static bool IsUndoMove(this GameEventType code) => code
        is GameEventType.UndoFlipTableauCard
        or GameEventType.UndoMoveFromFoundationToTableau
        or GameEventType.UndoMoveFromTableauToFoundation
        or GameEventType.UndoMoveFromWasteToFoundation
        or GameEventType.UndoMoveFromWasteToTableau
        or GameEventType.UndoRecycleWaste
        or GameEventType.UndoRecycleWasteDraw1
        or GameEventType.UndoRecycleWasteDraw3;
}
