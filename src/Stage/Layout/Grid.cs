using System.Numerics;

namespace Corvane.Stages;

/// <summary>A corner of a rectangle.</summary>
public enum Corner
{
    UpperLeft,
    UpperRight,
    LowerLeft,
    LowerRight,
}

/// <summary>Places its children in cells of one size. Those that are switched off take no room.</summary>
public sealed class Grid : Arranger, IWishesSize
{
    Margins padding;
    Vector2 cellSize = new(100), spacing, align = new(0, 1);
    Corner startCorner;
    Axis startAxis;
    int columns, rows;

    /// <summary>The room between the edges and the children.</summary>
    public Margins Padding { get => padding; set => Set(ref padding, value); }

    public Vector2 CellSize { get => cellSize; set => Set(ref cellSize, value); }

    /// <summary>The room between one cell and the next.</summary>
    public Vector2 Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Where the cells stand in room that they don't fill: 0, 0 is the lower left, 1, 1 the upper right.</summary>
    public Vector2 Align { get => align; set => Set(ref align, value); }

    /// <summary>The corner of the first child.</summary>
    public Corner StartCorner { get => startCorner; set => Set(ref startCorner, value); }

    /// <summary>The direction that is filled first.</summary>
    public Axis StartAxis { get => startAxis; set => Set(ref startAxis, value); }

    /// <summary>The fixed number of columns; 0 is as many as there is room for.</summary>
    public int Columns { get => columns; set => Set(ref columns, value); }

    /// <summary>The fixed number of rows, where the columns are free; 0 is as many as there is room for.</summary>
    public int Rows { get => rows; set => Set(ref rows, value); }

    Wish IWishesSize.GetWish(Axis axis)
    {
        var count = Count();
        if (axis == Axis.Vertical)
        {
            var tall = columns > 0 ? DivideUp(count, columns) : rows > 0 ? rows : DivideUp(count, Fitting(axis: 0));
            return new(Length(1, tall), Length(1, tall));
        }
        if (columns > 0 || rows > 0)
        {
            var wide = columns > 0 ? columns : DivideUp(count, rows);
            return new(Length(0, wide), Length(0, wide));
        }
        return new(Length(0, 1), Length(0, (int)MathF.Ceiling(MathF.Sqrt(count))));
    }

    internal override void Place(Axis axis)
    {
        if (axis == Axis.Horizontal)
        {
            foreach (var child in Object.ChildList)
                if (child.Active)
                    child.PlaceAlong(axis, 0, cellSize.X);
            return;
        }
        var count = Count();
        if (count == 0) return;
        var wide = columns > 0 ? columns : rows > 0 ? DivideUp(count, rows) : Fitting(axis: 0);
        var tall = columns > 0 ? DivideUp(count, columns) : rows > 0 ? rows : Fitting(axis: 1);
        var byRows = startAxis == Axis.Horizontal;
        var perLine = byRows ? wide : tall;
        wide = byRows ? Math.Min(wide, count) : DivideUp(count, perLine);
        tall = byRows ? DivideUp(count, perLine) : Math.Min(tall, count);
        var free = Object.Size - new Vector2(Length(0, wide), Length(1, tall));
        var start = new Vector2(padding.Left + free.X * align.X, padding.Top + free.Y * (1 - align.Y));
        var at = 0;
        foreach (var child in Object.ChildList)
        {
            if (!child.Active) continue;
            var (x, y) = byRows ? (at % perLine, at / perLine) : (at / perLine, at % perLine);
            if (startCorner is Corner.UpperRight or Corner.LowerRight) x = wide - 1 - x;
            if (startCorner is Corner.LowerLeft or Corner.LowerRight) y = tall - 1 - y;
            child.PlaceAlong(Axis.Horizontal, start.X + x * (cellSize.X + spacing.X), cellSize.X);
            child.PlaceAlong(Axis.Vertical, start.Y + y * (cellSize.Y + spacing.Y), cellSize.Y);
            at++;
        }
    }

    int Count()
    {
        var count = 0;
        foreach (var child in Object.ChildList)
            if (child.Active)
                count++;
        return count;
    }

    /// <summary>How many cells there is room for.</summary>
    int Fitting(int axis)
    {
        var step = cellSize[axis] + spacing[axis];
        // With a tolerance, so that rounding doesn't cost an exactly fitting grid a column.
        return step <= 0 ? int.MaxValue : Math.Max(1, (int)((Object.Size[axis] - padding.Size[axis] + spacing[axis] + 0.001f) / step));
    }

    float Length(int axis, int cells) =>
        padding.Size[axis] + cells * cellSize[axis] + Math.Max(0, cells - 1) * spacing[axis];

    static int DivideUp(int count, int by) => (int)(((long)count + by - 1) / by);
}
