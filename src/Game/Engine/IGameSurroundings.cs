namespace Corvane.Game.Engine;

/// <summary>What a deal asks of the world around it.</summary>
public interface IGameSurroundings
{
    /// <summary>Plays the move as soon as the cards that were just dealt have landed.</summary>
    void ApplyAutoMoveWithMaxMoveDelay(Move autoMove);

    /// <summary>Cards were dealt from the stock: time for a touch of vibration.</summary>
    void OnDistributeFromWaste();

    /// <summary>Reports that the player used the stock.</summary>
    void SendScreenActionWasteTrigger(CorvaneGame game);

    void RequestGameSave(bool instant);
}
