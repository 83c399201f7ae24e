using System.Numerics;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A position as two number fields.</summary>
public sealed class GuiPosition2DField
{
    readonly FloatField x, y;

    public GuiPosition2DField(SceneObject parent, string label, Vector2 position)
    {
        x = new(parent, $"{label} x", position.X);
        y = new(parent, $"{label} y", position.Y);
        x.ValueChanged += _ => PositionChanged?.Invoke(Position);
        y.ValueChanged += _ => PositionChanged?.Invoke(Position);
    }

    /// <summary>Raised when the developer has entered another position.</summary>
    public event Action<Vector2>? PositionChanged;

    /// <summary>Setting it raises nothing.</summary>
    public Vector2 Position
    {
        get => new(x.Value, y.Value);
        set
        {
            if (value != Position) (x.Value, y.Value) = (value.X, value.Y);
        }
    }
}
