using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Highlights the columns that a hint refers to.</summary>
public interface IColumnHighlights
{
    void Add(ICardsColumn column);

    /// <summary>Removes all highlights.</summary>
    void Clear();
}
