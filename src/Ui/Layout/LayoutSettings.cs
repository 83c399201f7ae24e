using System.Numerics;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Values for one component of a layout, to be kept for each form of device in a <see cref="DeviceSpecificValue{T}"/>.</summary>
public interface ILayoutSettings<in TTarget>
{
    void Apply(TTarget target);
}

/// <summary>The values of a row or column.</summary>
public sealed record LayoutGroupSettings(float Spacing, Margins Padding = default, bool ChildForceExpandWidth = false, bool ChildForceExpandHeight = false)
    : ILayoutSettings<Line>
{
    public void Apply(Line line)
    {
        line.Spacing = Spacing;
        line.Padding = Padding;
        line.StretchesWidth = ChildForceExpandWidth;
        line.StretchesHeight = ChildForceExpandHeight;
    }
}

/// <summary>The sizes that an object wishes; -1 leaves one unset.</summary>
public sealed record LayoutElementSettings(
    float MinWidth = -1,
    float PreferredWidth = -1,
    float FlexibleWidth = -1,
    float MinHeight = -1,
    float PreferredHeight = -1,
    float FlexibleHeight = -1,
    int LayoutPriority = 1) : ILayoutSettings<SizeHint>
{
    public void Apply(SizeHint hint)
    {
        hint.MinWidth = MinWidth;
        hint.PreferredWidth = PreferredWidth;
        hint.FlexibleWidth = FlexibleWidth;
        hint.MinHeight = MinHeight;
        hint.PreferredHeight = PreferredHeight;
        hint.FlexibleHeight = FlexibleHeight;
        hint.Priority = LayoutPriority;
    }
}

/// <summary>The values of a grid; 0 columns or rows are as many as there is room for.</summary>
public sealed record GridSettings(Margins Padding, Vector2 CellSize, Vector2 Spacing, Corner StartCorner, Axis StartAxis, Vector2 ChildAlignment, int Columns = 0, int Rows = 0)
    : ILayoutSettings<Grid>
{
    public void Apply(Grid grid)
    {
        grid.Padding = Padding;
        grid.Spacing = Spacing;
        grid.CellSize = CellSize;
        grid.StartCorner = StartCorner;
        grid.Align = ChildAlignment;
        grid.StartAxis = StartAxis;
        grid.Columns = Columns;
        grid.Rows = Rows;
    }
}

/// <summary>The place of an object in its parent.</summary>
public sealed record RectTransformSettings : ILayoutSettings<SceneObject>
{
    public Vector2 AnchorMin { get; init; } = new(0.5f);

    public Vector2 AnchorMax { get; init; } = new(0.5f);

    public Vector2 Pivot { get; init; } = new(0.5f);

    public Vector2 SizeDelta { get; init; }

    public Vector2 AnchoredPosition { get; init; }

    public void Apply(SceneObject target)
    {
        target.AnchorMin = AnchorMin;
        target.AnchorMax = AnchorMax;
        target.Pivot = Pivot;
        target.Growth = SizeDelta;
        target.Position = AnchoredPosition;
    }
}

/// <summary>Keeps the layout of an object in line with the form of the device.</summary>
public static class PerDeviceLayouts
{
    /// <summary>Applies the settings now, and whenever the window has become tall or wide.</summary>
    public static void AddPerDevice<TTarget>(
        this SceneObject owner,
        TTarget target,
        ILayoutSettings<TTarget> phone,
        ILayoutSettings<TTarget> tabletPortrait,
        ILayoutSettings<TTarget> tabletLandscape) =>
        owner.Add(new DeviceSpecificComponent<ILayoutSettings<TTarget>>(new(phone, tabletPortrait, tabletLandscape), (_, settings) => settings.Apply(target)));
}
