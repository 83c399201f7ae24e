/*
 * Makes the clock hand tick in real time while the component is enabled: a pause of 0.7 seconds
 * and a turn of 0.3 make one second, so four turns bring the hand round.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>Turns the hand of a small clock by a quarter each second.</summary>
public sealed class TimerAnimation : Component
{
    const double PauseSeconds = 0.7, TurnSeconds = 0.3;

    Motion? turning;

    public required SceneObject Arrow { get; init; }

    public static TimerAnimation Build(SceneObject clock, Color color)
    {
        clock.Add(new SizeHint { MinWidth = 16, MinHeight = 16 });
        clock.Add(new LocalizedRectTransform());
        clock.Add(new Image("pictures/events/clock") { Color = color, TakesClicks = false });
        var arrow = clock.AddChild("Hand").Fill();
        arrow.Add(new Image("pictures/events/clock-hand") { Color = color, TakesClicks = false });
        return clock.Add(new TimerAnimation { Arrow = arrow });
    }

    protected override void OnEnabled()
    {
        // The last motion may have been killed in mid-turn, so the hand starts again from 0.
        Arrow.Angle = 0;
        Run(Turn());
    }

    protected override void OnDisabled() => turning?.Kill();

    /// <summary>A looping motion would keep the stage awake during the pauses.</summary>
    IEnumerator<Wait> Turn()
    {
        while (true)
        {
            yield return Wait.RealSeconds(PauseSeconds);
            yield return Wait.Until(() => Stage.IsAttended);
            // The motion is kept so that OnDisabled can kill it.
            yield return Wait.For(turning = Arrow.AngleBy(-90, TurnSeconds).Ease(Ease.OutSine).RealTime());
        }
    }
}
