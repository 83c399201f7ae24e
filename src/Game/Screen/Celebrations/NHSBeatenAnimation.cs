/*
 * Celebrates the passing of a period's record. The caller hands each new score to ShouldPlay,
 * where the ladder tells whether it stepped past a record, and a step up is answered with true so
 * that Play runs Begin. Begin builds one sequence from the crown, the label and the next record,
 * all timed from MoveStart. PlayInstant writes the resting state without motion, after a step
 * down, on a new day, or when the animation is dropped from the queue.
 */
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>
/// Where there are records of several periods: each time the score passes one, the crown grows over the score and moves into its slot,
/// a label names the period, and the next record fades in. The buttons are locked meanwhile, the cards are not.
/// </summary>
public sealed class NHSBeatenAnimation(HudStats stats, HighScoreProvider run, AudioManager audio, InputLocker inputLocker) : RecordAnimation
{
    const double GrowSeconds = 0.5, MoveStart = 1, MoveSeconds = 1, ScoreDelay = 0.3, LabelDelay = 0.2, RecordDelay = 0.5, RecordFadeSeconds = 0.5;
    const float IconScale = 2;

    /// <summary>
    /// Replaced when the day changes, since its steps belong to the records it was built with.
    /// </summary>
    RecordLadder ladder = new(run);
    DateTime today;

    /// <summary>Names the period whose record was passed.</summary>
    public required Caption Label { get; init; }

    /// <summary>Fades the label with its ground.</summary>
    public required Group LabelGroup { get; init; }

    public override AnimationKind Kind => AnimationKind.NHSBeaten;

    /// <summary>
    /// A score equal to the record still counts as not past it: with a record of 500, a score of
    /// 500 gives true and 501 gives false. A record of 0 gives false.
    /// </summary>
    bool HasRecordToBeat => run.GetNextHighScore(out _) is > 0 and var record && record >= run.TotalScore;

    public static NHSBeatenAnimation Build(HudStats stats, HighScoreProvider run, AudioManager audio, InputLocker inputLocker)
    {
        var label = stats.Score.Object.AddChild("Record label");
        label.Active = false;
        label.Anchor = new(0.5f, 0);
        label.Pivot = new(0.5f, 1);
        label.Y = -14;
        label.Add(new Panel(Felt.PanelColor.Alpha(0.92f), 22)).Shaded();
        label.Add(new Row { Padding = new(20, 10, 20, 10) });
        label.Add(new Fit { Width = FitTo.Preferred, Height = FitTo.Preferred });
        return stats.Object.Add(new NHSBeatenAnimation(stats, run, audio, inputLocker)
        {
            Label = label.AddFeltText(null, ProjectFontStyle.HeadlineBold, Felt.Gold),
            LabelGroup = label.Add(new Group { TakesClicks = false }),
        });
    }

    /// <summary>
    /// A running celebration is completed before anything else on a step, so that its end callbacks
    /// can't overwrite what PlayInstant or the next Begin sets.
    /// </summary>
    public override bool ShouldPlay(int score)
    {
        var step = ladder.Follow(score);
        if (step != LadderStep.None) Complete();
        if (step == LadderStep.Down) PlayInstant();
        return step == LadderStep.Up;
    }

    public override void PlayInstant()
    {
        stats.Icon.Rest(run.IsAnyHighScoreBeaten);
        WriteNextRecord();
        stats.SetRecordActive(HasRecordToBeat);
    }

    protected override void OnStarted() => today = Stage.Time.Now.Date;

    /// <summary>The table may lie open when a day ends, and its record with it.</summary>
    protected override void OnUpdate()
    {
        if (today == Stage.Time.Now.Date) return;
        today = Stage.Time.Now.Date;
        // The order matters: records are validated first, so that the new ladder and the row
        // written by PlayInstant both start from the records of the new day.
        run.ValidateHighscores();
        Complete();
        ladder = new(run);
        PlayInstant();
    }

    protected override Motion Begin()
    {
        audio.PlaySound(SoundType.HighscoreBeatenGameScreen);
        var inputLock = inputLocker.LockInput(lockGamePlayInput: false);
        var sequence = new Sequence();
        AddCrown(sequence);
        AddLabel(sequence);
        AddNextRecord(sequence);
        // Tied to the end of the sequence, so a celebration cut short by Complete gives the
        // buttons back too.
        return sequence.OnEnded(inputLock.Unlock);
    }

    void AddCrown(Sequence sequence)
    {
        var icon = stats.Icon;
        var score = stats.Score;
        icon.Rest(isShown: false);
        icon.Flyer.Position = new(score.Value.PreferredWidth / 2, icon.Size / 4);
        icon.Sparkle();
        // The score and its caption vanish at once to make room for the crown, and fade back from
        // 1.3 to 1.5 seconds, while the crown is moving to its slot.
        score.Value.Color = Color.White.Alpha(0);
        score.Label.Color = Felt.MutedText.Alpha(0);
        sequence
            .Insert(0, icon.Flyer.ScaleTo(IconScale, GrowSeconds).Ease(Ease.OutBack))
            .Join(icon.Crown.FadeTo(1, GrowSeconds).Ease(Ease.Linear))
            .Insert(MoveStart, icon.Flyer.MoveTo(default, MoveSeconds).Ease(Ease.OutCubic))
            .Join(icon.Flyer.ScaleTo(1, MoveSeconds).Ease(Ease.OutCubic))
            .Join(icon.OpenSlot(MoveSeconds).Ease(Ease.OutCubic))
            .Insert(MoveStart + ScoreDelay, score.Value.FadeTo(1, LabelDelay))
            .Join(score.Label.FadeTo(Felt.MutedText.A, LabelDelay));
    }

    /// <summary>
    /// The scale and alpha are reset because the previous run left the label shrunk to 0 and
    /// transparent. It fades out from 1 to 2.2 seconds and shrinks from 1.2 to 2.2.
    /// </summary>
    void AddLabel(Sequence sequence)
    {
        var label = LabelGroup.Object;
        Label.Says(CorvaneLocalKeys.TargetHighscoreKeys[ladder.PeriodForPlay].Beaten);
        LabelGroup.Alpha = 0;
        label.Scale = new(1);
        label.Active = true;
        sequence
            .Insert(0, LabelGroup.FadeTo(1, LabelDelay).Ease(Ease.Linear))
            .Insert(MoveStart, LabelGroup.FadeTo(0, LabelDelay + MoveSeconds).Ease(Ease.Linear))
            .Insert(MoveStart + LabelDelay, label.ScaleTo(0, MoveSeconds).Ease(Ease.InCubic))
            .OnCompleted(() => label.Active = false);
    }

    void AddNextRecord(Sequence sequence)
    {
        // The old record fades out from 1.5 to 2 seconds, so the text is swapped at 2, while the
        // row is invisible.
        const double fadeOut = MoveStart + RecordDelay, change = fadeOut + RecordFadeSeconds;
        sequence.Insert(fadeOut, stats.RecordGroup.FadeTo(0, RecordFadeSeconds).Ease(Ease.Linear));
        if (HasRecordToBeat) sequence.CallAt(change, WriteNextRecord).Insert(change, stats.RecordGroup.FadeTo(1, RecordFadeSeconds).Ease(Ease.Linear));
        else sequence.OnCompleted(() => stats.SetRecordActive(false));
    }

    void WriteNextRecord()
    {
        var record = run.GetNextHighScore(out var period);
        stats.WriteRecord(record, period);
    }
}
