using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The side of the path on which a decoration stands.</summary>
public enum PositionType
{
    Left = 0,
    Right = 1,
    Bottom = 2,
}

/// <summary>The place of a decoration in a piece of the map: its height from 0 to 1, its size, and its distance from the middle on each device.</summary>
public sealed record MapDecorationPlace(PositionType Positioning, float Height, float Size, int PointsPhone, int PointsTablet, int PointsTabletLandscape);

/// <summary>A decoration beside the path, which stands further out where there is more room.</summary>
public sealed class MapNodeBackgroundObject(MapDecorationPlace place, bool isPhone) : Component
{
    public static MapNodeBackgroundObject Build(SceneObject decoration, MapDecorationPlace place, Picture picture, bool isPhone)
    {
        decoration.Anchor = new(0.5f, place.Height);
        decoration.Size = new(isPhone ? place.Size * 0.8f : place.Size);
        decoration.AddPicture("Picture", picture);
        return decoration.Add(new MapNodeBackgroundObject(place, isPhone));
    }

    public void OnRotate(bool isLandscape) =>
        Object.X = isLandscape ? place.PointsTabletLandscape : isPhone ? place.PointsPhone : place.PointsTablet;
}
