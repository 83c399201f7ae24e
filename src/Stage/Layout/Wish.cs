using System.Numerics;

namespace Corvane.Stages;

/// <summary>A direction in which a rectangle has a length.</summary>
public enum Axis
{
    Horizontal,
    Vertical,
}

/// <summary>The length that something asks for along one axis: minimum, preferred, and its share of the remaining room. -1 means unset.</summary>
public readonly record struct Wish(float Min, float Preferred, float Flexible = -1)
{
    /// <summary>A wish with nothing set.</summary>
    public static Wish None => new(-1, -1);
}

/// <summary>A component that asks for a size for its object: a caption, a picture, a row. When that changes it calls <see cref="SceneObject.ArrangeSoon"/>.</summary>
public interface IWishesSize
{
    /// <summary>Of several components on one object, the highest priority that sets a value wins; among equals, the largest value.</summary>
    int WishPriority => 0;

    /// <summary>The wish along an axis. Heights are asked for when the object's width is final, so wrapped text can measure itself by it.</summary>
    Wish GetWish(Axis axis);
}

/// <summary>Overrides the sizes that the object's other components ask for; -1 leaves a size to them.</summary>
public sealed class SizeHint : Component, IWishesSize
{
    Vector2 min = new(-1), preferred = new(-1), flexible = new(-1);
    int priority = 1;

    public float MinWidth { get => min.X; set => Set(ref min, 0, value); }
    public float MinHeight { get => min.Y; set => Set(ref min, 1, value); }
    public float PreferredWidth { get => preferred.X; set => Set(ref preferred, 0, value); }
    public float PreferredHeight { get => preferred.Y; set => Set(ref preferred, 1, value); }
    public float FlexibleWidth { get => flexible.X; set => Set(ref flexible, 0, value); }
    public float FlexibleHeight { get => flexible.Y; set => Set(ref flexible, 1, value); }

    /// <summary>Components with a lower priority count only for the values that this one leaves unset.</summary>
    public int Priority
    {
        get => priority;
        set
        {
            priority = value;
            if (Object != null) Stage.Changes.Layout(Object);
        }
    }

    int IWishesSize.WishPriority => priority;

    Wish IWishesSize.GetWish(Axis axis) => new(min[(int)axis], preferred[(int)axis], flexible[(int)axis]);

    void Set(ref Vector2 field, int axis, float value)
    {
        if (field[axis] == value) return;
        field[axis] = value;
        if (Object != null) Stage.Changes.Layout(Object);
    }
}
