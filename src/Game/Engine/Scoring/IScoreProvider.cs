namespace Corvane.Game.Engine;

/// <summary>The running score, and what undo takes back from it.</summary>
public interface IScoreProvider
{
    event Action<int>? OnTotalScoreChanged;

    int TotalScore { get; }

    /// <param name="delta">The points to add.</param>
    /// <param name="undoable">Whether <see cref="UndoMove"/> may take them back.</param>
    void ChangeScore(int delta, bool undoable);

    /// <summary>Takes back the last undoable points and returns them; 0 when there are none.</summary>
    int UndoMove();
}
