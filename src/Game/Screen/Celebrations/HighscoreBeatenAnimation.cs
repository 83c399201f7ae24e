using System.Numerics;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>Where there is only the record of all time: once the score reaches it, the crown flies along a curve into the score row.</summary>
public sealed class HighscoreBeatenAnimation(HudStats stats, HighScoreProvider run, AudioManager audio) : RecordAnimation
{
    const double Seconds = 1;
    const float Punch = 3;

    /// <summary>Where the crown sets out, relative to its slot.</summary>
    static readonly Vector2 Start = new(24, -120);

    readonly int record = run.GetCachedHighScoreForPeriod(HighScorePeriod.AllTime);

    public override AnimationKind Kind => AnimationKind.HighscoreBeaten;

    /// <summary>Whether the record was celebrated, or found beaten, and the score has not fallen below it since.</summary>
    public bool HighscoreBeaten { get; private set; }

    /// <summary>The point of the flight at a share of its time; the curve bends to the left of the way from start to slot.</summary>
    public static Vector2 GetBezierPosition(Vector2 start, float t)
    {
        var control = start / 2 + new Vector2(start.Y, -start.X);
        return start * (1 - t) * (1 - t) + control * 2 * t * (1 - t);
    }

    public override bool ShouldPlay(int score)
    {
        stats.SetRecordActive(score < record);
        if (record > 0 && score >= record) return !HighscoreBeaten;
        HighscoreBeaten = false;
        Complete();
        stats.Icon.Rest(isShown: false);
        audio.StopSound(SoundType.HighscoreBeatenGameScreen);
        return false;
    }

    public override void PlayInstant()
    {
        HighscoreBeaten = record > 0 && run.TotalScore >= record;
        stats.WriteRecord(record, HighScorePeriod.AllTime);
        stats.SetRecordActive(run.TotalScore < record);
        stats.Icon.Rest(HighscoreBeaten);
    }

    protected override Motion Begin()
    {
        HighscoreBeaten = true;
        audio.PlaySound(SoundType.HighscoreBeatenGameScreen);
        var icon = stats.Icon;
        icon.Rest(isShown: false);
        icon.Flyer.Scale = default;
        icon.Flyer.Position = Start;
        icon.Sparkle();
        return new Sequence()
            .Append(icon.Flyer.ScaleTo(Punch, Seconds / 2).Ease(Ease.Linear))
            .Join(icon.Crown.FadeTo(1, Seconds / 2).Ease(Ease.Linear))
            .Join(icon.OpenSlot(Seconds))
            .Join(Moves.Count(0, 1, Seconds, t => icon.Flyer.Position = GetBezierPosition(Start, t)).Ease(Ease.Linear))
            .Insert(Seconds / 2, icon.Flyer.ScaleTo(1, Seconds / 2).Ease(Ease.Linear))
            .OnCompleted(icon.Sparkle);
    }
}
