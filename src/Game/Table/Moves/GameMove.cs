using System.Numerics;
using Corvane.Game.Engine;

namespace Corvane.Game.Table;

/// <summary>The cards that the player has picked up.</summary>
public sealed class GameMove(Vector2 pressed, Move move, IEnumerable<CardView> cardViews, HandShadow shadow)
{
    /// <summary>How far from the pointer each card was taken.</summary>
    Vector2[] offsets = [];

    public Move Move => move;

    public CardView[] CardViews { get; } = [.. cardViews];

    /// <summary>Whether the cards have left their pile: the first pixel that the pointer moves lifts them, even in a tap.</summary>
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
        // Set before a flying card is stopped, so that the flight's end callback leaves the card in the hand.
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
