using Corvane.Game.Engine;

namespace Corvane.Game.Table;

/// <summary>Sound and vibration for the cards.</summary>
public interface ITableFeedback
{
    void OnMove(Move move);

    void OnMoveFailed();

    /// <summary>The cards of a new deal fly to their piles.</summary>
    void OnDeal();

    void OnJoker();

    void OnUndo();

    void OnWin();
}
