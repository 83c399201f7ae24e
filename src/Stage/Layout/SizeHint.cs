using System.Numerics;

namespace Corvane.Stages;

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
