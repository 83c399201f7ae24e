/*
 * Gives hints their temporary views: card copies that the caller moves, and flashing lights over
 * piles. Copy returns an inactive object for the caller to show, and SetShown switches the real
 * card. The two Clear methods are independent: one restores cards and destroys copies, the other
 * destroys the lights. Table must be set before anything but clearing.
 */
using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The copies that fly when a hint is shown, and the lights over columns.</summary>
public sealed class HintCards(SceneObject field) : IHintCards, IColumnHighlights
{
    /// <summary>Tells a copy from a real card, also while it rests on its target.</summary>
    static readonly Color CopyTint = "#FFF0C2";

    readonly Dictionary<Card, CardView> copies = [];
    readonly Dictionary<SceneObject, bool> wasShown = [];
    readonly List<SceneObject> lights = [];

    /// <summary>The table whose cards are copied; known once it was made.</summary>
    public GameController? Table { get; set; }

    public void ReserveRoom(ICardsColumn column, int count)
    {
        Table!.GetColumnView(column).SetHintCards(count);
        // Lays the cards only after the count is set, so that they are placed with it.
        Table.CardsMover.Lay(null);
    }

    public SceneObject? Copy(Card card, int order)
    {
        var original = Table!.GetCardView(card);
        // An inactive card gets no copy, so callers must expect null.
        if (!original.Object.IsActive) return null;
        // Asking again for a card before Clear reuses its copy.
        var copy = copies.GetValueOrDefault(card) ?? (copies[card] = original.BuildCopy(field.AddChild("Copy")));
        copy.Face.Picture = original.Face.Picture;
        copy.Face.Color = CopyTint;
        copy.Face.Enabled = copy.Shadow.Enabled = true;
        copy.Back.Enabled = copy.Box.Enabled = false;
        // Each order takes two steps, shadow then face: order 0 has 0 and 1, order 1 has 2 and 3.
        copy.Shadow.Sorting = new(TableLayers.Selection, order * 2);
        copy.Face.Sorting = new(TableLayers.Selection, order * 2 + 1);
        copy.Object.Position = original.Object.Position;
        copy.Object.Active = false;
        return copy.Object;
    }

    public Vector2 GetCardPosition(ICardsColumn column, int place) => Table!.GetColumnView(column).GetCardPosition(place);

    public void SetShown(Card card, bool isShown)
    {
        var original = Table!.GetCardView(card).Object;
        // Only the first call records the state, so hiding and showing again still restores what
        // was there before.
        wasShown.TryAdd(original, original.Active);
        original.Active = isShown;
    }

    void IHintCards.Clear()
    {
        // Cards destroyed meanwhile are skipped.
        foreach (var (original, isShown) in wasShown)
            original.Alive()?.Active = isShown;
        wasShown.Clear();
        foreach (var copy in copies.Values)
            copy.Object.Destroy();
        copies.Clear();
    }

    public void Add(ICardsColumn column)
    {
        var light = TutorialEffectView.Build(field.AddChild("Light"));
        // Not being first, the flash starts without the half-second delay.
        light.StartAnimation(Table!.GetColumnView(column), isFirst: false);
        lights.Add(light.Object);
    }

    void IColumnHighlights.Clear()
    {
        foreach (var light in lights)
            light.Destroy();
        lights.Clear();
    }
}
