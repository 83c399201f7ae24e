using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The layer behind a map's path: decorations on a gradient, or one picture on a colour.</summary>
/// <param name="ground">Fills the view and does not scroll, so that it also lies behind a map that is pulled past its end.</param>
/// <param name="backImage">The picture of the whole map.</param>
/// <param name="ratioFitter">Lets the picture cover the map without being distorted.</param>
public sealed class MapBackgroundController(Panel ground, Image backImage, KeepAspect ratioFitter) : Component
{
    public static MapBackgroundController Build(SceneObject layer, Panel ground)
    {
        var picture = layer.Fill().AddChild("Picture");
        var ratioFitter = picture.Add(new KeepAspect { By = AspectBy.Covering });
        return layer.Add(new MapBackgroundController(ground, picture.Add(new Image { TakesClicks = false }), ratioFitter));
    }

    public void Setup(MapType mapType, Color top, Color bottom, Picture? singleBack, Color backColor)
    {
        var isPicture = mapType == MapType.WithBackImage;
        ground.Color = isPicture ? backColor : Color.White;
        ground.Gradient = isPicture ? null : Gradient.Linear(top, bottom);
        backImage.Object.Active = isPicture && singleBack != null;
        backImage.Picture = singleBack;
        if (isPicture && singleBack is { Size: { X: > 0, Y: > 0 } size }) ratioFitter.Ratio = size.X / size.Y;
    }
}
