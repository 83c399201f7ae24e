using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The row of numbers above the table. Those that are switched off take no room.</summary>
public sealed class HudStats : Component
{
    const double CloseUpSeconds = 0.3;

    float column;

    public required HudStat StageNumber { get; init; }

    public required HudStat Score { get; init; }

    public required HudStat Time { get; init; }

    public required HudStat MovesMade { get; init; }

    /// <summary>The record to beat, under the name of its period.</summary>
    public required HudStat Record { get; init; }

    /// <summary>Fades <see cref="Record"/>.</summary>
    public required Group RecordGroup { get; init; }

    /// <summary>Stands before the score once a record is beaten.</summary>
    public required RecordIcon Icon { get; init; }

    public IReadOnlyList<HudStat> All => [StageNumber, Score, Time, MovesMade, Record];

    List<HudStat> Shown => [.. All.Where(stat => stat.Object.Active)];

    public static HudStats Build(SceneObject o, ILocalizationController texts)
    {
        var record = HudStat.Build(o.AddChild("Record"), "game_screen_best_score_all_time", FormatNumber);
        record.Object.Active = false;
        var stage = HudStat.Build(o.AddChild("Stage"), "game_stage", FormatNumber);
        var time = HudStat.Build(o.AddChild("Time"), "game_time", seconds => seconds.ConvertToMMSS());
        var moves = HudStat.Build(o.AddChild("Moves"), "game_moves", FormatNumber);
        // Last, so that its icon flies in front of the others.
        var score = HudStat.Build(o.AddChild("Score"), "game_score", FormatNumber);
        return o.Add(new HudStats
        {
            StageNumber = stage,
            Score = score,
            Time = time,
            MovesMade = moves,
            Record = record,
            RecordGroup = record.Object.Add(new Group()),
            Icon = RecordIcon.Build(score.Line),
        });

        string FormatNumber(int number) => texts.NumberFormatter.FormatNumber(number);
    }

    /// <summary>Sizes the row and places the numbers.</summary>
    /// <param name="room">The width that the row must keep to.</param>
    /// <param name="widestColumn">The width of one number where there is room.</param>
    /// <param name="labelSize">The font size of the names.</param>
    /// <param name="valueSize">The font size of the numbers.</param>
    public void Arrange(float room, float widestColumn, float labelSize, float valueSize)
    {
        // The record's place is counted in any case, since an undo may bring it back.
        var count = Math.Max(3, All.Count(stat => stat.Object.Active || stat == Record && StageNumber.Object.Active));
        column = MathF.Min(widestColumn, room / count);
        Object.Width = column * count;
        foreach (var stat in All) stat.Arrange(column, labelSize, valueSize);
        Icon.Size = valueSize;
        CloseUp(0);
    }

    /// <summary>Names the record to beat.</summary>
    public void WriteRecord(int record, HighScorePeriod period)
    {
        Record.Label.Says(CorvaneLocalKeys.TargetHighscoreKeys[period].Target);
        Record.Show(record);
    }

    /// <summary>Shows or hides the record to beat; the other numbers move up.</summary>
    public void SetRecordActive(bool isActive)
    {
        RecordGroup.Alpha = 1;
        if (Record.Object.Active == isActive) return;
        Record.Object.Active = isActive;
        CloseUp(Object.IsActive ? CloseUpSeconds : 0);
    }

    void CloseUp(double seconds)
    {
        var shown = Shown;
        foreach (var (index, stat) in shown.Index())
        {
            var x = (index - (shown.Count - 1) / 2f) * column;
            Stage.Motions.Kill(stat.Object);
            if (seconds > 0) stat.Object.MoveXTo(x, seconds);
            else stat.Object.X = x;
        }
    }
}
