/*
 * Shows a progress value as a ring laid over a background ring of the same thickness.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>A progress ring with round ends, which closes only when the progress is complete.</summary>
public sealed class RadialProgressBar : Component
{
    const float VisualProgressLimit = 0.975f, Tolerance = 0.0001f;

    public required Ring Background { get; init; }

    public required Ring LoadingBar { get; init; }

    public static RadialProgressBar Build(SceneObject ring, float size, float thickness)
    {
        ring.Size = new(size);
        return ring.Add(new RadialProgressBar
        {
            Background = ring.Add(new Ring { Thickness = thickness, TakesClicks = false }),
            LoadingBar = ring.AddChild("Bar").Fill().Add(new Ring { Thickness = thickness, Amount = 0, TakesClicks = false }),
        });
    }

    /// <summary>
    /// Only a value within 0.0001 of 1 fills the ring; larger parts stop at 0.975, so that a gap
    /// remains visible until the end. 0.5 gives 0.5, 0.99 gives 0.975 and 0.99995 gives 1.
    /// </summary>
    public void SetProgress(float value) =>
        LoadingBar.Amount = Math.Abs(value - 1) <= Tolerance ? 1 : Math.Min(value, VisualProgressLimit);

    public void SetColor(Color color, bool isFront) => (isFront ? LoadingBar : Background).Color = color;

    public void SetActive(bool active) => Object.Active = active;
}
