namespace Corvane.Stages;

/// <summary>A direction in which a rectangle has a length.</summary>
public enum Axis
{
    Horizontal,
    Vertical,
}

/// <summary>How long something wants to be along one axis: at least, by preference, and its share of what is left over. -1 says nothing.</summary>
public readonly record struct Wish(float Least, float Preferred, float Share = -1)
{
    /// <summary>No wish at all.</summary>
    public static Wish None => new(-1, -1);
}

/// <summary>A component that wishes a size for its object: a caption, a picture, a row. When its wishes change it calls <see cref="Changes.Layout"/>.</summary>
public interface IWishesSize
{
    /// <summary>Of several components on one object, the highest that says something is heard; among equals, the largest wish.</summary>
    int WishPriority => 0;

    /// <summary>The wish along an axis. Heights are asked for when the object's width is final, so wrapped text can measure itself by it.</summary>
    Wish GetWish(Axis axis);
}
