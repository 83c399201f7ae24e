using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>Copies of cards, with which the table shows what a hint means while the real cards stay.</summary>
public interface IHintCards
{
    /// <summary>Keeps room for so many cards on top of a column; 0 gives it back. The column's cards move up to it.</summary>
    void ReserveRoom(ICardsColumn column, int count);

    /// <summary>Lays a hidden, face-up copy over the card, or null when the card isn't on screen. A card has one copy until <see cref="Clear"/>.</summary>
    SceneObject? Copy(Card card, int order);

    /// <summary>Where a card of the column lies, in the copies' own space.</summary>
    Vector2 GetCardPosition(ICardsColumn column, int place);

    /// <summary>Shows or hides a real card until <see cref="Clear"/>.</summary>
    void SetShown(Card card, bool isShown);

    /// <summary>Takes all copies away, and shows the real cards as before.</summary>
    void Clear();
}
