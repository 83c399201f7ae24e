using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Keeps its object as many pixels high as it is units high on its template, however large the canvas is shown.</summary>
public sealed class UiElementsResolutionDependedObject : Component
{
    float height, minHeight, preferredHeight;

    protected override void OnCreated()
    {
        height = Object.Height;
        if (Get<SizeHint>() is { } hint) (minHeight, preferredHeight) = (hint.MinHeight, hint.PreferredHeight);
        Stage.Screen.Resized += Apply;
        Apply();
    }

    protected override void OnDestroyed() => Stage.Screen.Resized -= Apply;

    void Apply()
    {
        if (Object.GetAbove<Canvas>() is not { } canvas) return;
        var scale = canvas.PixelsPerUnit;
        if (Get<SizeHint>() is not { } hint)
        {
            Object.Height = height / scale;
            return;
        }
        // A height that is left open is -1.
        if (minHeight >= 0) hint.MinHeight = minHeight / scale;
        if (preferredHeight >= 0) hint.PreferredHeight = preferredHeight / scale;
    }
}
