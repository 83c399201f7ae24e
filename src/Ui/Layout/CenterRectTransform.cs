using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Keeps its object halfway between two siblings, the lower edge of one and the upper edge of the other.</summary>
public sealed class CenterRectTransform : Component
{
    public required SceneObject TopBorder { get; init; }
    public required SceneObject BottomBorder { get; init; }

    protected override void OnLateUpdate()
    {
        var parent = Object.Parent!;
        var middle = (TopBorder.BoundsIn(parent).Min.Y + BottomBorder.BoundsIn(parent).Max.Y) / 2;
        if (Math.Abs(Object.LocalPosition.Y - middle) > 0.01f) Object.LocalPosition = Object.LocalPosition with { Y = middle };
    }
}
