using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>Celebrates a record on a phone on its side: the crown grows in the middle of the window, sparkles, and flies into the score row.</summary>
public sealed class SpiderLandscapeGameScreenHighScoreBeatenAnimation(GameHud hud, AudioManager audio) : SpiderLandscapeUIAnimation
{
    const double StartDelay = 0.1, ScaleUpSeconds = 0.3, ScaleDownSeconds = 0.15, SparkleSeconds = 0.5, MoveSeconds = 0.4;
    const float ScaleUp = 6, ScaleDown = 5;

    readonly Particles stars = Sparkles.AddStars(hud.Object);

    RecordIcon Icon => hud.Stats.Icon;

    protected override Motion PlayInternal()
    {
        audio.PlaySound(SoundType.HighscoreBeatenGameScreen);
        hud.Stats.SetRecordActive(false);
        Icon.Rest(isShown: false);
        Icon.Crown.Color = Color.White;
        Icon.Flyer.Scale = default;
        var flown = 0f;
        return new Sequence()
            .Append(Icon.Flyer.ScaleTo(ScaleUp, ScaleUpSeconds))
            .Call(stars.Play)
            .Append(Icon.Flyer.ScaleTo(ScaleDown, ScaleDownSeconds))
            .Pause(SparkleSeconds)
            .Append(Moves.Count(0, 1, MoveSeconds, share => flown = share))
            .Join(Icon.Flyer.ScaleTo(1, MoveSeconds))
            .Join(Icon.OpenSlot(MoveSeconds))
            .Delay(StartDelay)
            // The middle is asked for in every step, since the window may be resized and the score row closes up.
            .OnStepped(() => Icon.Flyer.Position = Icon.Object.ToLocal(hud.Object.WorldPosition) * (1 - flown));
    }

    protected override void PlayInstantInternal()
    {
        hud.Stats.SetRecordActive(false);
        Icon.Rest(isShown: true);
    }

    protected override void AbortInternal()
    {
        audio.StopSound(SoundType.HighscoreBeatenGameScreen);
        stars.Clear();
        Icon.Rest(isShown: false);
    }
}
