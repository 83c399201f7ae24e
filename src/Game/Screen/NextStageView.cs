/*
 * Plays a short announcement of a stage over the table. Build makes the object inactive and
 * transparent, SetStage writes the number, and PlayAnimation turns the object on and runs one
 * sequence that turns it off again at its end. SetStage starts nothing itself, so the text should
 * be set before the animation plays.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Announces a new stage of a run: its number comes, sparkles and flies away.</summary>
public sealed class NextStageView : Component
{
    const float GrownScale = 1.5f;

    /// <summary>
    /// The latest run, kept so that the next call can finish it; null until the first one.
    /// </summary>
    Sequence? sequence;

    public required Group Group { get; init; }
    public required Caption Text { get; init; }
    public required SceneObject Back { get; init; }
    public required Particles Stars { get; init; }

    public static NextStageView Build(SceneObject o)
    {
        (o.Active, o.Size) = (false, new(340, 104));
        var back = o.AddChild("Back").Fill();
        back.Add(new Panel("#062A23D9", 28) { TakesClicks = false });
        return o.Add(new NextStageView
        {
            Group = o.Add(new Group { Alpha = 0, TakesClicks = false }),
            Back = back,
            Stars = o.AddChild("Stars").Fill(40, 30, 40, 30).Add(new Particles(new()
            {
                Picture = "pictures/table/star",
                Colors = ["#E9C46A", "#F3DDA0"],
                AtOnce = 26,
                Duration = 0.3f,
                Life = (0.7f, 1.2f),
                Size = (8, 18),
                Speed = (120, 320),
                Drag = 0.9f,
                Spin = (-180, 180),
            })
            { TakesClicks = false }),
            Text = o.AddChild("Text").Fill(24, 0, 24).Add(new Caption { Size = 40, LeastSize = 20, Weight = 700, Wraps = false, Align = new(0.5f), TakesClicks = false }),
        });
    }

    public void SetStage(int stage) => Text.Says("newloop_stage", stage);

    public void PlayAnimation()
    {
        // A run still under way is ended before the object is turned on, because the end of a run
        // turns it off and would otherwise hide the new one.
        sequence?.Complete();
        Object.Active = true;
        (Object.Scale, Group.Alpha) = (new(0.8f), 0);
        Stars.Play();
        // The parts below are shares of this time: fading in takes the first 20% and growing to
        // full size the first 30%, then the words stand still until 70%, and the last 30% fades
        // them while they grow to GrownScale.
        var seconds = Stars.Duration + 0.1;
        sequence = new Sequence()
            .Append(Group.FadeTo(1, seconds * 0.2))
            .Join(Object.ScaleTo(1, seconds * 0.3).Ease(Ease.OutBack))
            .Insert(seconds * 0.7, Group.FadeTo(0, seconds * 0.3))
            .Join(Object.ScaleTo(GrownScale, seconds * 0.3).Ease(Ease.InQuad))
            .OnEnded(() => Object.Active = false);
    }
}
