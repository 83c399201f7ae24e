using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Says in the middle of the dimmed table that a run has no moves left.</summary>
public sealed class NoMoreMovesView(AudioManager audio, bool isSecondChanceEnabled) : Component
{
    const double PopSeconds = 0.5, HoldSeconds = 1;
    const float Punch = 0.2f;

    public required Panel Back { get; init; }

    public required Caption Text { get; init; }

    public required SceneObject Banner { get; init; }

    public static NoMoreMovesView Build(SceneObject o, AudioManager audio, bool isSecondChanceEnabled)
    {
        o.Fill().Active = false;
        var banner = o.AddChild("Banner");
        banner.Size = new(300, 96);
        banner.Add(new Panel(Felt.PanelColor.Alpha(0.96f), 28) { TakesClicks = false }).Shaded();
        return o.Add(new NoMoreMovesView(audio, isSecondChanceEnabled)
        {
            Back = o.Add(new Panel(Color.Black.Alpha(0)) { TakesClicks = false }),
            Banner = banner,
            Text = banner.AddChild("Text").Fill(20, 8, 20, 8)
                .Add(new Caption { Size = 30, LeastSize = 18, Weight = 700, Align = new(0.5f), TakesClicks = false }),
        });
    }

    /// <summary>Starts the motion in which the text pops up, swells and stays for a moment. It is hidden when that ends.</summary>
    /// <param name="instant">Whether it takes no time and makes no sound.</param>
    public Motion Pop(bool instant)
    {
        if (!instant) audio.PlaySound(SoundType.HighscoreNoMoreMoves);
        Text.Says(isSecondChanceEnabled ? "second_chance_popup_title" : "settings_nomoremoves");
        Object.Active = true;
        Banner.Scale = default;
        var (pop, hold) = instant ? (0, 0) : (PopSeconds, HoldSeconds);
        return new Sequence()
            .Append(Banner.ScaleTo(1, pop).Ease(Ease.Linear))
            .Join(Back.FadeTo(0.35f, pop))
            .Append(Banner.PunchScale(new(Punch), pop, swings: 0).Ease(Ease.Linear))
            .Pause(hold)
            .OnEnded(() =>
            {
                Object.Active = false;
                audio.StopSound(SoundType.HighscoreNoMoreMoves);
            });
    }
}
