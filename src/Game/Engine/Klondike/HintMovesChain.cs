namespace Corvane.Game.Engine;

/// <summary>The moves of a plan, in the order in which they are played.</summary>
public sealed class HintMovesChain
{
    public List<MoveModel> Moves { get; init; } = [];

    public bool HasMoves => Moves.Count > 0;

    public int Lenght => Moves.Count;

    public int LastMoveIndex => Moves.Count - 1;

    /// <summary>Returns a copy that shares no list with the chain.</summary>
    public static HintMovesChain Clone(HintMovesChain chain) => new() { Moves = chain.Moves.ConvertAll(move => move with { Cards = [.. move.Cards] }) };

    public override string ToString() => $"HasMoves = {HasMoves}, Length = {Lenght}, LastMoveIndex = {LastMoveIndex}\nMoves:\n{IndexedLines.Of(Moves)}";
}
