using System.Numerics;
using Corvane.Game.Engine;

namespace Corvane.Game.Table;

/// <summary>Cards in the player's hand.</summary>
public sealed class GameMove
{
    public GameMove(Vector2 pointer, Move move, IEnumerable<CardView> cardViews)
    {
        Move = move;
        CardViews = [.. cardViews];
        foreach (var view in CardViews)
        {
            view.StopMove();
            view.MoveOffset = view.Object.Position - pointer;
        }
    }

    public Move Move { get; }

    public IReadOnlyList<CardView> CardViews { get; }

    /// <summary>Whether the cards have left their pile: a tap never lifts them.</summary>
    public bool IsLifted { get; private set; }

    /// <summary>Has the cards follow the pointer.</summary>
    public void MoveToPosition(Vector2 pointer)
    {
        foreach (var view in CardViews)
        {
            if (!IsLifted)
                view.SetHeld(true);
            view.Object.Position = pointer + view.MoveOffset;
        }
        IsLifted = true;
    }
}
