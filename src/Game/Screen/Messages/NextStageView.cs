using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Announces a new stage of a run: its number comes, sparkles and grows out of sight.</summary>
public sealed class NextStageView : Component
{
    const float GrownScale = 1.5f;

    /// <summary>The shares of the sparkles' time at which the banner has come, and begins to go.</summary>
    const double FadeInFinish = 0.5, FadeOutStart = 0.6;

    Sequence? sequence;

    public required Group Banner { get; init; }

    public required Caption Text { get; init; }

    public required Particles Stars { get; init; }

    public static NextStageView Build(SceneObject o)
    {
        o.Active = false;
        var stars = Sparkles.AddStars(o);
        stars.Object.Size = new(240, 40);
        var banner = o.AddChild("Banner");
        banner.Size = new(300, 96);
        banner.Add(new Panel(Felt.PanelColor.Alpha(0.96f), 28)).Shaded();
        return o.Add(new NextStageView
        {
            Banner = banner.Add(new Group { Alpha = 0, TakesClicks = false }),
            Stars = stars,
            Text = banner.AddChild("Text").Fill(24, 0, 24)
                .Add(new Caption { Size = 40, LeastSize = 20, Weight = 700, Wraps = false, UpperCase = true, Align = new(0.5f) }),
        });
    }

    public void SetStage(int stage) => Text.Says("newloop_stage", stage);

    public void PlayAnimation(bool instant = false)
    {
        sequence?.Complete();
        Object.Active = true;
        Banner.Object.Scale = default;
        Banner.Alpha = 0;
        Stars.Play();

        var seconds = instant ? 0 : Stars.Duration + 0.1;
        var (coming, going) = (seconds * FadeInFinish, seconds * (1 - FadeOutStart));
        // The eases spend most of both motions near full size, where the text can be read.
        sequence = new Sequence()
            .Append(Banner.FadeTo(1, coming).Ease(Ease.OutQuart))
            .Join(Banner.Object.ScaleTo(1, coming).Ease(Ease.OutQuart))
            .Insert(seconds * FadeOutStart, Banner.FadeTo(0, going).Ease(Ease.InCubic))
            .Join(Banner.Object.ScaleTo(GrownScale, going).Ease(Ease.InCubic))
            .Pause(seconds * 0.1)
            .On(this)
            .OnCompleted(() => Object.Active = false);
    }
}
