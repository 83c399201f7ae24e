using System.Numerics;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Table;

/// <summary>A light that flashes once around a card or a pile, to show where to play.</summary>
public sealed class TutorialEffectView : Component
{
    const double FadeSeconds = 0.5, FirstDelay = 0.5;

    /// <summary>The picture is drawn in its own units, so that its corners keep their shape while it is stretched.</summary>
    const float PictureUnit = 0.01f, PictureCorner = 40;

    Motion? flash;

    public required Image Image { get; init; }

    public static TutorialEffectView Build(SceneObject o)
    {
        o.Scale = new(PictureUnit);
        var image = new Image("pictures/table/outline")
        {
            TakesClicks = false,
            Stretch = Margins.All(PictureCorner),
            Sorting = new(TableLayers.Selection, -1),
            Color = Felt.Gold.Alpha(0),
        };
        return o.Add(new TutorialEffectView { Image = o.Add(image) });
    }

    /// <summary>Flashes around a card. The first flash of a lesson waits a moment.</summary>
    public void StartAnimation(CardView card, bool isFirst) => Flash(card.Place, card.Place, isFirst);

    /// <summary>Flashes around a whole pile, from its place to its top card.</summary>
    public void StartAnimation(ColumnView column, bool isFirst) => Flash(column.Layout.Position, column.TopPosition, isFirst);

    public void StopAnimation() => flash?.Complete();

    void Flash(Vector2 first, Vector2 last, bool isFirst)
    {
        StopAnimation();
        Object.Position = (first + last) / 2;
        Object.Size = (CardView.SurroundingSize + Vector2.Abs(last - first)) / PictureUnit;
        flash = Image.FadeTo(1, FadeSeconds).Ease(Ease.Linear).Repeat(2, Repeat.ThereAndBack).Delay(isFirst ? FirstDelay : 0);
    }
}
