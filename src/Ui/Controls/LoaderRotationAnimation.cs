using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Rotates its object continuously while it is active.</summary>
public sealed class LoaderRotationAnimation : Component
{
    Motion? turning;

    /// <summary>Seconds for one turn.</summary>
    public double CycleTime { get; init; } = 1;

    protected override void OnEnabled()
    {
        Object.Angle = 0;
        turning = Object.AngleBy(-360, CycleTime).Ease(Ease.Linear).Repeat(-1).RealTime();
    }

    protected override void OnDisabled() => turning?.Kill();
}
