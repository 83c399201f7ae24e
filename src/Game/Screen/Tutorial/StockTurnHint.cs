using System.Numerics;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>A face-down card that slides off the stock, to where a click would open one.</summary>
public sealed class StockTurnHint(Image back) : Component
{
    const double WaitSeconds = 0.7, SlideSeconds = 0.7;
    const float Distance = 2.5f;

    Motion? slide;

    public static StockTurnHint Build(SceneObject o)
    {
        o.Active = false;
        return o.Add(new StockTurnHint(o.Add(new Image { TakesClicks = false, Sorting = new(TableLayers.Selection, 0) })));
    }

    /// <summary>Slides a copy of the stock's top card towards the middle of the table, so it suits either hand.</summary>
    public void Play(CardView top, ColumnView stock, Box table)
    {
        Stop();
        back.Picture = top.Back.Picture;
        Object.Size = top.Back.Object.Size;
        Object.Position = top.Place;
        Object.Active = true;
        var place = stock.Layout.Position;
        var target = place + new Vector2(place.X > table.Center.X ? -Distance : Distance, 0);
        slide = Object.MoveTo(target, SlideSeconds).Delay(WaitSeconds).OnCompleted(() => Object.Active = false);
    }

    public void Stop()
    {
        slide?.Kill();
        Object.Active = false;
    }
}
