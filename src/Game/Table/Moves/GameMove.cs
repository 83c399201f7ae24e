using System.Numerics;
using Corvane.Game.Engine;

namespace Corvane.Game.Table;

/// <summary>Cards in the player's hand.</summary>
public sealed class GameMove(Vector2 pressed, Move move, IEnumerable<CardView> cardViews, HandShadow shadow)
{
    /// <summary>How far from the pointer each card was taken.</summary>
    Vector2[] offsets = [];

    public Move Move => move;

    public CardView[] CardViews { get; } = [.. cardViews];

    /// <summary>Whether the cards have left their pile: a tap never lifts them.</summary>
    public bool IsLifted { get; private set; }

    /// <summary>Has the cards follow the pointer.</summary>
    public void MoveToPosition(Vector2 pointer)
    {
        if (!IsLifted) Lift();
        foreach (var (view, offset) in CardViews.Zip(offsets))
            view.Object.Position = pointer + offset;
    }

    void Lift()
    {
        // Known before a card is caught in its flight: whoever waits for its end must leave it in the hand.
        IsLifted = true;
        foreach (var view in CardViews)
        {
            view.StopMove();
            view.SetHeld(true);
        }
        offsets = Array.ConvertAll(CardViews, view => view.Object.Position - pressed);
        shadow.Rise(CardViews);
    }
}
