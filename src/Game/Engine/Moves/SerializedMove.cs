namespace Corvane.Game.Engine;

/// <summary>One entry of a deal's move log, as saved games keep it. Undo works from these.</summary>
public sealed class SerializedMove
{
    public int SourceId { get; init; }

    /// <summary>The target's id, or -1 for none.</summary>
    public int TargetId { get; init; } = -1;

    public AdditionalMoveAction MoveAction { get; init; }

    public MoveType MoveType { get; init; }

    /// <summary>The moved cards as they lay after the move.</summary>
    public int[] Cards { get; init; } = [];

    /// <summary>Whether the move earned the points for joining cards of one suit.</summary>
    public bool Score { get; init; }

    public int SizeInBytes => 16 + 4 * Cards.Length;
}
