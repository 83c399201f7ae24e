using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>Lights on the table that show which columns are meant.</summary>
public interface IColumnHighlights
{
    void Add(ICardsColumn column);

    /// <summary>Puts out every light.</summary>
    void Clear();
}
