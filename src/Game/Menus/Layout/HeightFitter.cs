using Corvane.Stages;

namespace Corvane.Game.Menus;

/// <summary>The height that an object has at one aspect ratio of the screen (width by height).</summary>
public readonly record struct FitHeight(float Value, float Height);

/// <summary>Sets its object's height by the screen's aspect ratio, between two given heights.</summary>
public sealed class HeightFitter(FitHeight min, FitHeight max) : Component
{
    public void UpdatePosition()
    {
        var share = min.Value == max.Value ? 0 : Math.Clamp((Stage.Screen.Aspect - min.Value) / (max.Value - min.Value), 0, 1);
        Object.Height = float.Lerp(min.Height, max.Height, share);
    }

    protected override void OnEnabled()
    {
        Stage.Screen.Resized += UpdatePosition;
        UpdatePosition();
    }

    protected override void OnDisabled() => Stage.Screen.Resized -= UpdatePosition;
}
