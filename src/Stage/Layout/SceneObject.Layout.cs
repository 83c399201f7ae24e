namespace Corvane.Stages;

/// <summary>How an object takes part in rows, grids and fitted sizes.</summary>
public sealed partial class SceneObject
{
    /// <summary>Arranges the object, and whatever its arrangement is part of, so that sizes read next are right.</summary>
    public void Arrange() => Arranger.Run(Arranger.TopOf(this));

    /// <summary>Returns the combined <see cref="Wish"/> of the object's components; 0 where none is set.</summary>
    public Wish GetWish(Axis axis)
    {
        var (min, preferred, flexible) = (0f, 0f, 0f);
        var (minFrom, preferredFrom, flexibleFrom) = (int.MinValue, int.MinValue, int.MinValue);
        foreach (var component in components)
        {
            if (component is not IWishesSize wishing || !component.Enabled) continue;
            var (wish, priority) = (Wish.None, wishing.WishPriority);
            try
            {
                wish = wishing.GetWish(axis);
            }
            catch (Exception error)
            {
                Stage.Log.Error(error, component);
            }
            Hear(wish.Min, priority, ref min, ref minFrom);
            Hear(wish.Preferred, priority, ref preferred, ref preferredFrom);
            Hear(wish.Flexible, priority, ref flexible, ref flexibleFrom);
        }
        return new(min, Math.Max(min, preferred), flexible);

        static void Hear(float wish, int priority, ref float heard, ref int from)
        {
            if (wish < 0 || priority < from) return;
            heard = priority > from ? wish : Math.Max(heard, wish);
            from = priority;
        }
    }

    /// <summary>Sets a length during layout, without requesting another layout.</summary>
    internal void SetLength(Axis axis, float length)
    {
        var at = (int)axis;
        var wanted = length - ParentSize[at] * (anchorMax[at] - anchorMin[at]);
        if (growth[at] == wanted) return;
        growth[at] = wanted;
        Moved();
    }

    /// <summary>Places the object for the layout, by its distance from the left or upper edge of the parent.</summary>
    internal void PlaceAlong(Axis axis, float distance, float length)
    {
        var at = (int)axis;
        var anchor = axis == Axis.Horizontal ? 0 : 1;
        var place = axis == Axis.Horizontal ? distance + length * pivot.X : length * (pivot.Y - 1) - distance;
        if (anchorMin[at] == anchor && anchorMax[at] == anchor && growth[at] == length && position[at] == place) return;
        anchorMin[at] = anchor;
        anchorMax[at] = anchor;
        growth[at] = length;
        position[at] = place;
        Moved();
    }
}
