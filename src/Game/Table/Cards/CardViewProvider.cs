using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The one view of each card of a deal; it is made when first asked for.</summary>
public sealed class CardViewProvider(SceneObject container, CardSkins skins, CardAnimationSettings settings)
{
    readonly Dictionary<Card, CardView> views = [];

    public IReadOnlyCollection<CardView> Views => views.Values;

    /// <summary>Shows all cards in the player's present styles.</summary>
    public void DressAll()
    {
        foreach (var view in views.Values)
            skins.Dress(view);
    }

    public CardView this[Card card]
    {
        get
        {
            if (views.TryGetValue(card, out var known)) return known;
            var made = CardView.Build(container.AddChild($"{card.Rank} of {card.Suit}"), card, settings);
            skins.Dress(made);
            return views[card] = made;
        }
    }
}
