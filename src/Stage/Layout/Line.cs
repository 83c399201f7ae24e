using System.Numerics;

namespace Corvane.Stages;

/// <summary>Places its children in a line. Those that are switched off take no room.</summary>
public abstract class Line : Arranger, IWishesSize
{
    readonly Axis along;
    readonly Wish[] wishes = new Wish[2];

    /// <summary>The children's wishes along the axis that was last measured.</summary>
    readonly List<Wish> inner = [];

    Margins padding;
    float spacing;
    Vector2 align = new(0, 1);
    bool setsWidth = true, setsHeight = true, stretchesWidth, stretchesHeight;

    private protected Line(Axis along) => this.along = along;

    /// <summary>The room between the edges and the children.</summary>
    public Margins Padding { get => padding; set => Set(ref padding, value); }

    /// <summary>The room between one child and the next.</summary>
    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Where the children stand in room that they don't fill: 0, 0 is the lower left, 1, 1 the upper right.</summary>
    public Vector2 Align { get => align; set => Set(ref align, value); }

    /// <summary>Whether children get their preferred width; otherwise they keep their own.</summary>
    public bool SetsWidth { get => setsWidth; set => Set(ref setsWidth, value); }

    /// <summary>Whether children get their preferred height; otherwise they keep their own.</summary>
    public bool SetsHeight { get => setsHeight; set => Set(ref setsHeight, value); }

    /// <summary>Whether children share the remaining width, even if they aren't flexible.</summary>
    public bool StretchesWidth { get => stretchesWidth; set => Set(ref stretchesWidth, value); }

    /// <summary>Whether children share the remaining height, even if they aren't flexible.</summary>
    public bool StretchesHeight { get => stretchesHeight; set => Set(ref stretchesHeight, value); }

    Wish IWishesSize.GetWish(Axis axis) => wishes[(int)axis];

    internal override void Measure(Axis axis)
    {
        var (min, preferred, flexible) = (0f, 0f, 0f);
        inner.Clear();
        foreach (var child in Object.ChildList)
        {
            if (!child.Active) continue;
            var wish = WishOf(child, axis);
            inner.Add(wish);
            if (axis == along)
            {
                min += wish.Min;
                preferred += wish.Preferred;
                flexible += wish.Flexible;
            }
            else
            {
                (min, preferred, flexible) =
                    (Math.Max(min, wish.Min), Math.Max(preferred, wish.Preferred), Math.Max(flexible, wish.Flexible));
            }
        }
        var around = padding.Size[(int)axis] + (axis == along ? spacing * Math.Max(0, inner.Count - 1) : 0);
        wishes[(int)axis] = new(min + around, preferred + around, flexible);
    }

    internal override void Place(Axis axis)
    {
        var room = Object.Size[(int)axis];
        var start = axis == Axis.Horizontal ? padding.Left : padding.Top;
        // Vertical places count from the top, alignment from the bottom.
        var aligned = axis == Axis.Horizontal ? align.X : 1 - align.Y;
        var sets = axis == Axis.Horizontal ? setsWidth : setsHeight;
        var next = 0;
        if (axis != along)
        {
            room -= padding.Size[(int)axis];
            foreach (var child in Object.ChildList)
            {
                if (!child.Active) continue;
                var wish = inner[next++];
                var length = sets ? Math.Clamp(room, wish.Min, Math.Max(wish.Min, wish.Flexible > 0 ? room : wish.Preferred)) : child.Size[(int)axis];
                child.PlaceAlong(axis, start + (room - length) * aligned, length);
            }
            return;
        }

        var total = wishes[(int)axis];
        var left = Math.Max(0, room - total.Preferred);
        if (total.Flexible <= 0) start += left * aligned;
        var share = total.Flexible > 0 ? left / total.Flexible : 0;
        var squeeze = total.Preferred > total.Min ? Math.Clamp((room - total.Min) / (total.Preferred - total.Min), 0, 1) : 1;
        foreach (var child in Object.ChildList)
        {
            if (!child.Active) continue;
            var wish = inner[next++];
            var cell = wish.Min + (wish.Preferred - wish.Min) * squeeze + wish.Flexible * share;
            var length = sets ? cell : child.Size[(int)axis];
            child.PlaceAlong(axis, start + (cell - length) * aligned, length);
            start += cell + spacing;
        }
    }

    Wish WishOf(SceneObject child, Axis axis)
    {
        var sets = axis == Axis.Horizontal ? setsWidth : setsHeight;
        var length = sets ? 0 : child.Size[(int)axis];
        var wish = sets ? child.GetWish(axis) : new(length, length, 0);
        return (axis == Axis.Horizontal ? stretchesWidth : stretchesHeight) ? wish with { Flexible = Math.Max(1, wish.Flexible) } : wish;
    }
}
