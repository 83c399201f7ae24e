using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Begins above its place, and slides into it when asked.</summary>
public sealed class MovingObject : Component
{
    Routine? routine;
    float finalPositionY;

    public float Delay { get; init; } = 0.3f;

    public float Time { get; init; } = 1;

    public float Offset { get; init; } = 300;

    public Ease Curve { get; init; } = Ease.OutCubic;

    public void Move()
    {
        ResetRoutine();
        routine = this.InvokeAction(() => Object.MoveYTo(finalPositionY, Time).Ease(Curve).Delay(Delay).RealTime(), 0);
    }

    public void MoveInstant() => Object.MoveYTo(finalPositionY, 0).RealTime();

    /// <summary>Cancels a move that has not begun yet.</summary>
    public void ResetRoutine() => routine?.Stop();

    protected override void OnCreated()
    {
        finalPositionY = Object.Y;
        Object.Y += Offset;
    }
}
