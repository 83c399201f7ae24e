namespace Corvane.Game.Engine;

/// <summary>The callbacks that the engine needs from the table and the session.</summary>
public interface IGameSurroundings
{
    /// <summary>Plays the move as soon as the cards that were just dealt have landed.</summary>
    void ApplyAutoMoveWithMaxMoveDelay(Move autoMove);

    /// <summary>Called when the stock has dealt, for haptic feedback.</summary>
    void OnDistributeFromWaste();

    /// <summary>Reports that the player used the stock.</summary>
    void SendScreenActionWasteTrigger(CorvaneGame game);

    void RequestGameSave(bool instant);
}
