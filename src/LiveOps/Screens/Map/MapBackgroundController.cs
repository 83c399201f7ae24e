using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The layer behind a map's path: decorations on a gradient, or one picture on a colour.</summary>
public sealed class MapBackgroundController : Component
{
    /// <summary>Fills the view and does not scroll, so that it also lies behind a map that is pulled past its end.</summary>
    public required Panel Ground { get; init; }

    public required Image BackImage { get; init; }

    public static MapBackgroundController Build(SceneObject layer, Panel ground)
    {
        var picture = layer.Fill().AddChild("Picture");
        picture.Add(new KeepAspect { By = AspectBy.Covering });
        return layer.Add(new MapBackgroundController { Ground = ground, BackImage = picture.Add(new Image { TakesClicks = false }) });
    }

    public void Setup(MapType mapType, Color top, Color bottom, Picture? singleBack, Color backColor)
    {
        var isPicture = mapType == MapType.WithBackImage;
        Ground.Color = isPicture ? backColor : Color.White;
        Ground.Gradient = isPicture ? null : Gradient.Linear(top, bottom);
        BackImage.Object.Active = isPicture && singleBack != null;
        BackImage.Picture = singleBack;
        if (isPicture && singleBack is { Size: { X: > 0, Y: > 0 } size }) BackImage.Get<KeepAspect>()!.Ratio = size.X / size.Y;
    }
}
