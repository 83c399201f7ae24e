using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The copies that fly when a hint is shown, and the lights over columns.</summary>
public sealed class HintCards(SceneObject field) : IHintCards, IColumnHighlights
{
    readonly Dictionary<Card, SceneObject> copies = [];
    readonly List<SceneObject> lights = [];

    /// <summary>The table whose cards are copied; known once it was made.</summary>
    public GameController? Table { get; set; }

    public void ReserveRoom(ICardsColumn column, int count)
    {
        Table!.GetColumnView(column).SetHintCards(count);
        Table.CardsMover.Lay(null);
    }

    public SceneObject? Copy(Card card, int order)
    {
        if (copies.TryGetValue(card, out var known)) return known;
        var original = Table!.GetCardView(card);
        if (!original.Object.IsActive) return null;
        var copy = field.AddChild("Copy", o =>
        {
            var view = CardView.Build(o);
            (view.Face.Picture, view.Back.Enabled, view.Box.Enabled, view.Shadow.Enabled) = (original.Face.Picture, false, false, true);
            view.Shadow.Sorting = new(TableLayers.Selection, order * 2);
            view.Face.Sorting = new(TableLayers.Selection, order * 2 + 1);
        });
        copy.Position = original.Object.Position;
        copy.Active = false;
        return copies[card] = copy;
    }

    public Vector2 GetCardPosition(ICardsColumn column, int place) => Table!.GetColumnView(column).GetCardPosition(place);

    void IHintCards.Clear()
    {
        foreach (var copy in copies.Values)
            copy.Destroy();
        copies.Clear();
    }

    public void Add(ICardsColumn column)
    {
        var view = Table!.GetColumnView(column);
        var light = field.AddChild("Light", o =>
        {
            o.Size = CardView.SurroundingSize;
            o.Position = view.GetCardPosition(Math.Max(0, column.CardsCount - 1));
            o.Add(new Image("pictures/table/outline") { TakesClicks = false, Sorting = new(TableLayers.Selection, -1), Color = Color.White.Alpha(0) });
        });
        light.Get<Image>()!.FadeTo(1, 0.3).Repeat(6, Repeat.ThereAndBack);
        lights.Add(light);
    }

    void IColumnHighlights.Clear()
    {
        foreach (var light in lights)
            light.Destroy();
        lights.Clear();
    }
}
