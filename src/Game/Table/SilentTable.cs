/*
 * Implements ITableFeedback with empty bodies, so that callers such as CardsMover need no null
 * check.
 */
using Corvane.Game.Engine;

namespace Corvane.Game.Table;

/// <summary>A table without sounds.</summary>
sealed class SilentTable : ITableFeedback
{
    public void OnMove(Move move) { }
    public void OnMoveFailed() { }
    public void OnDeal() { }
    public void OnUndo() { }
    public void OnWin() { }
}
