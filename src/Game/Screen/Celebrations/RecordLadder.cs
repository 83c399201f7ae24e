using Corvane.Game.Engine;
using Corvane.Game.Session;

namespace Corvane.Game.Screen;

/// <summary>What a move did to a run's place among the records.</summary>
public enum LadderStep
{
    None,

    /// <summary>The score has passed the record that it was chasing.</summary>
    Up,

    /// <summary>The score has fallen back to or below the record that it passed before.</summary>
    Down,
}

/// <summary>Follows a run up the records of the day, the week, the month and all time.</summary>
public sealed class RecordLadder
{
    readonly HighScoreProvider run;
    HighScorePeriod period, previousPeriod;
    int target, previousScore;

    public RecordLadder(HighScoreProvider run)
    {
        this.run = run;
        target = run.GetNextHighScore(out period);
        previousPeriod = period;
        HighscoreBeaten = IsAllPassed(run.TotalScore);
    }

    /// <summary>Whether the record of all time is passed, so that nothing is left to celebrate.</summary>
    public bool HighscoreBeaten { get; private set; }

    /// <summary>The longest period whose record the last step up has passed.</summary>
    public HighScorePeriod PeriodForPlay { get; private set; } = HighScorePeriod.Day;

    /// <summary>Takes the run's total after a move.</summary>
    public LadderStep Follow(int score)
    {
        if (target <= 0) return LadderStep.None;
        var step = LadderStep.None;
        if (score > target && !HighscoreBeaten)
        {
            StepUp(score);
            step = LadderStep.Up;
        }
        else if (score <= target && period != HighScorePeriod.Day && run.GetCachedHighScoreForPeriod(previousPeriod) >= score)
        {
            StepDown();
            step = LadderStep.Down;
        }
        previousScore = score;
        return step;
    }

    void StepUp(int score)
    {
        PeriodForPlay = HighScoreProvider.Periods
            .Where(passed => run.IsHighScoreBeaten(passed) && run.GetCachedHighScoreForPeriod(passed) >= previousScore)
            .FirstOrDefault(HighScorePeriod.Day);
        previousPeriod = period;
        target = run.GetNextHighScore(out period);
        if (IsAllPassed(score)) previousPeriod = HighScorePeriod.AllTime;
        HighscoreBeaten = previousPeriod == HighScorePeriod.AllTime;
    }

    void StepDown()
    {
        HighscoreBeaten = false;
        target = run.GetNextHighScore(out period);
        previousPeriod = period == HighScorePeriod.Day ? period : period - 1;
    }

    bool IsAllPassed(int score) => period == HighScorePeriod.AllTime && target < score;
}
