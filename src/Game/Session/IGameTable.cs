using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>What a deal asks of the table that shows it.</summary>
public interface IGameTable
{
    /// <summary>Whether any card is moving.</summary>
    bool AreCardsMoving { get; }

    /// <summary>Deals the cards, or lays them out as they were left, and lets the player play.</summary>
    void StartGame();

    /// <summary>Plays the move as soon as the cards that were just dealt have landed.</summary>
    void ApplyAutoMoveWithMaxMoveDelay(Move autoMove);

    /// <summary>Shows a joker that has just been put on its column: it comes from the stock.</summary>
    void BringJoker(Card joker);

    /// <summary>Plays the win animation, and calls back when it has ended or was skipped.</summary>
    void Celebrate(Action onEnded);
}
