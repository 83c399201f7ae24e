namespace Corvane.Stages;

/// <summary>A component that asks for a size for its object: a caption, a picture, a row.</summary>
public interface IWishesSize
{
    /// <summary>Of several components on one object, the highest priority that sets a value wins; among equals, the largest value.</summary>
    int WishPriority => 0;

    /// <summary>The wish along an axis. Heights are asked for when the object's width is final, so wrapped text can measure itself by it.</summary>
    Wish GetWish(Axis axis);
}
