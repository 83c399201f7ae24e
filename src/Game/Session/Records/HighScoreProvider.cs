using System.Collections.Immutable;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Shell;

namespace Corvane.Game.Session;

/// <summary>
/// The score of a run: stage after stage, until a deal is lost. It also keeps the records, one set for each number of suits,
/// and within it one for each period or a single one for all time.
/// </summary>
public sealed class HighScoreProvider(
    IDataProvider dataProvider, IRemoteValues remote, IDrawModeProvider drawModeProvider, ISuitsModeProvider suitsModeProvider,
    TimeProvider time) : ScoreProvider
{
    const string TotalKey = "highscore_score_save";
    const string DealShareKey = "highscore_deal_share";
    const string StageKey = "current_stage";
    const string DrawModeKey = "highscore_drawmode";
    const string SuitsModeKey = "highscore_suitesmode";
    const string FinishedKey = "game_finished";
    const string ScoredOnKey = "highscore_scored_on";
    const string LostOnKey = "highscore_lost_on";

    /// <summary>The only record of old versions, and how the keys of all others begin.</summary>
    const string RecordKey = "highscore";

    /// <summary>All periods, the longest first.</summary>
    public static readonly ImmutableArray<HighScorePeriod> Periods = [.. Enum.GetValues<HighScorePeriod>().OrderDescending()];

    readonly Dictionary<HighScorePeriod, int> records = Periods.ToDictionary(period => period, _ => 0);
    Dictionary<HighScorePeriod, int> recordsAtLoad = Periods.ToDictionary(period => period, _ => 0);
    HighscoreSecondChanceProvider? secondChance;

    /// <summary>Raised when the run goes on after a loss: its stage is to be dealt again.</summary>
    public event Action? OnStageReplayed;

    public int CurrentStage { get; private set; } = 1;

    /// <summary>Whether the run has ended.</summary>
    public bool Finished { get; private set; }

    public DrawMode CurrentDrawMode { get; private set; }

    public SuitsMode CurrentSuitsMode { get; private set; } = SuitsMode.Suits1;

    /// <summary>The stage at which the run was last given a second chance.</summary>
    public int SecondChanceStage { get; private set; }

    /// <summary>Whether there are records of the day, the week and the month beside the one of all time.</summary>
    public bool NhsEnabled { get; set; }

    public int CurrentHighScore => Math.Max(recordsAtLoad[HighScorePeriod.AllTime], TotalScore);

    public bool IsAnyHighScoreBeaten => ActivePeriods.Any(IsHighScoreBeaten);

    IEnumerable<HighScorePeriod> ActivePeriods => NhsEnabled ? Periods : [HighScorePeriod.AllTime];

    DateTime Today => time.GetLocalNow().Date;

    /// <summary>The day for which the run counts: that on which it last won points. Older versions stored it only for a lost run.</summary>
    DateTime LastDay => Finished ? dataProvider.GetValue(LostOnKey, DateTime.MinValue) : dataProvider.GetValue(ScoredOnKey, Today);

    /// <summary>Loads the stored run and its records.</summary>
    public void Init(HighscoreSecondChanceProvider secondChance)
    {
        this.secondChance = secondChance;
        CurrentSuitsMode = dataProvider.GetValue(SuitsModeKey, SuitsMode.Suits1);
        CurrentStage = dataProvider.GetValue(StageKey, 1);
        Finished = dataProvider.GetValue(FinishedKey, false);
        NhsEnabled = remote.GetValue(ConfigKeys.NhsEnable, 0, value => value is 0 or 1, "nhs_enable != 0 && != 1") == 1;
        // The program may have ended while it offered a second chance, before the records were stored.
        if (Finished) SaveHighScores();
        LoadHighScore();
    }

    /// <summary>Brings the total in line with the points of a saved deal. It is stored more often than the deal, so a crash leaves it ahead.</summary>
    public void MatchSavedDeal(int points)
    {
        TotalScore += points - dataProvider.GetValue(DealShareKey, points);
        SaveScore(points);
    }

    /// <summary>Reads the run's total and the records again. Records whose period is over become 0.</summary>
    public void LoadHighScore()
    {
        TotalScore = dataProvider.GetValue(TotalKey, 0);
        CurrentDrawMode = dataProvider.GetValue(DrawModeKey, drawModeProvider.SelectedDrawMode);
        foreach (var period in Periods) records[period] = GetRecord(period, Today);
        recordsAtLoad = new Dictionary<HighScorePeriod, int>(records);
    }

    /// <summary>Sets the records whose period is over to 0. They stay stored until a new one replaces them: the clock may only be wrong.</summary>
    public void ValidateHighscores()
    {
        foreach (var period in Periods.Where(period => GetRecord(period, Today) == 0)) records[period] = recordsAtLoad[period] = 0;
    }

    /// <summary>Stores the records of the last run, and begins a new one.</summary>
    public void Reset()
    {
        // A run that is given up between two stages has no deal whose end would store them.
        SaveHighScores();
        dataProvider.Delete<int>(TotalKey);
        dataProvider.Delete<int>(StageKey);
        CurrentStage = 1;
        SetFinished(false);
        CurrentDrawMode = drawModeProvider.SelectedDrawMode;
        dataProvider.SetValue(DrawModeKey, CurrentDrawMode);
        SetSuitsMode(suitsModeProvider.SuitsMode);
        secondChance?.Reset();
        LoadHighScore();
    }

    public void OnStageFinished(bool won)
    {
        if (won)
        {
            dataProvider.SetValue(StageKey, ++CurrentStage);
            return;
        }
        dataProvider.SetValue(LostOnKey, LastDay);
        SetFinished(true);
    }

    /// <summary>Gives the lost deal's points back and has its stage dealt again.</summary>
    public void OnSecondChance()
    {
        SetFinished(false);
        SecondChanceStage = CurrentStage;
        ChangeScore(-(Game?.Stats.Score ?? 0), undoable: false);
        OnStageReplayed?.Invoke();
    }

    /// <summary>Makes the run's total the record wherever it is one, in the periods of the run's day.</summary>
    public void SaveHighScores()
    {
        LoadHighScore();
        foreach (var period in ActivePeriods)
        {
            // After the clock was set, a record of today may be stored where that of the run's day would go.
            var record = GetRecord(period, LastDay);
            if (record < TotalScore && record >= records[period]) SetRecord(period, TotalScore, LastDay);
        }
    }

    public void SetAndSaveHighScore(HighScorePeriod period, int score) => SetRecord(period, score, Today);

    /// <summary>Deletes the stored records of the current number of suits. Those in memory stay until the next load.</summary>
    public void ResetHighScores()
    {
        foreach (var period in Periods)
            dataProvider.Delete<int>(GetKey(period));
    }

    public int GetHighScoreForPeriod(HighScorePeriod period) => records[Active(period)];

    /// <summary>The record as it stood when it was last loaded, before this deal.</summary>
    public int GetCachedHighScoreForPeriod(HighScorePeriod period) => recordsAtLoad[Active(period)];

    public bool IsHighScoreBeaten(HighScorePeriod period)
        => GetCachedHighScoreForPeriod(period) is > 0 and var record && record < TotalScore;

    /// <summary>As <see cref="IsHighScoreBeaten"/>, but a first record counts as well, and a run of an earlier day only where the period includes it.</summary>
    public bool IsHighScoreBeatenAnalytics(HighScorePeriod period)
        => GetCachedHighScoreForPeriod(period) < TotalScore && GetStamp(Active(period), LastDay) == GetStamp(Active(period), Today);

    /// <summary>The smallest record that there is, or the largest number when there is none.</summary>
    public int GetMinimumHighscore() => records.Values.Where(record => record != 0).DefaultIfEmpty(int.MaxValue).Min();

    /// <summary>The record that the run is chasing: the smallest not yet passed, and of equal ones that of the longest period.</summary>
    public int GetNextHighScore(out HighScorePeriod period)
    {
        period = ActivePeriods
            .Where(candidate => records[candidate] > 0 && records[candidate] >= TotalScore)
            .OrderBy(candidate => records[candidate])
            .ThenByDescending(candidate => candidate)
            .FirstOrDefault(HighScorePeriod.AllTime);
        return records[period];
    }

    /// <summary>Carries the records and the total of version 1.1.0 over, which had one record for each number of suits. What was achieved since stays.</summary>
    public void Migrate110To120()
    {
        var suitsOfRun = CurrentSuitsMode;
        foreach (var suits in Enum.GetValues<SuitsMode>())
        {
            CurrentSuitsMode = suits;
            var record = dataProvider.GetValue(RecordKey + suits, 0);
            if (record <= dataProvider.GetValue(GetKey(HighScorePeriod.AllTime), -1)) continue;
            foreach (var period in Periods)
                SetAndSaveHighScore(period, record);
        }
        CurrentSuitsMode = suitsOfRun;
        if (!dataProvider.HasKey<int>(TotalKey))
        {
            dataProvider.SetValue(TotalKey, dataProvider.GetValue("current_score", 0));
            SetSuitsMode(dataProvider.GetValue("suits_mode", SuitsMode.Suits1));
        }
        LoadHighScore();
    }

    protected override void LoadScore()
    {
        LoadHighScore();
        if (Game is not { GameMode: GameMode.HighScore } game) return;
        if (game.IsNewGame) SaveScore();
        else MatchSavedDeal(game.Stats.Score);
    }

    protected override void SaveScore()
    {
        if (TotalScore > dataProvider.GetValue(TotalKey, 0)) dataProvider.SetValue(ScoredOnKey, Today);
        SaveScore(Game!.Stats.Score);
    }

    protected override void OnGameStateChanged(GameState state)
    {
        if (state != GameState.Finished || Game is not { GameMode: GameMode.HighScore, Result: not GameResult.Won }) return;

        // Only a lost deal is offered a second chance; the records of a run that is given up are stored at once.
        if (Game.Result != GameResult.Lost || secondChance?.CanShowSecondChance != true) SaveHighScores();
    }

    void SaveScore(int dealShare)
    {
        dataProvider.SetValue(TotalKey, TotalScore);
        dataProvider.SetValue(DealShareKey, dealShare);
    }

    /// <summary>Returns the stored record, or 0 if its day, week or month doesn't include the day.</summary>
    int GetRecord(HighScorePeriod period, DateTime day)
    {
        var record = dataProvider.GetValue(GetKey(period), 0);
        if (Active(period) == HighScorePeriod.AllTime) return record > 0 ? record : dataProvider.GetValue(RecordKey, 0);
        return dataProvider.GetValue(GetTimeKey(period), 0L) == GetStamp(period, day) ? record : 0;
    }

    void SetRecord(HighScorePeriod period, int score, DateTime day)
    {
        dataProvider.SetValue(GetKey(period), score);
        dataProvider.SetValue(GetTimeKey(period), GetStamp(period, day));
        records[period] = GetRecord(period, Today);
    }

    HighScorePeriod Active(HighScorePeriod period) => NhsEnabled ? period : HighScorePeriod.AllTime;

    string GetKey(HighScorePeriod period) => $"{RecordKey}{CurrentSuitsMode}{Active(period)}";

    string GetTimeKey(HighScorePeriod period) => GetKey(period) + "timeSet";

    /// <summary>Returns an id of a day, its week or its month. A record is valid while its stored id equals today's.</summary>
    static long GetStamp(HighScorePeriod period, DateTime day) => period switch
    {
        HighScorePeriod.Day => day.Ticks,
        HighScorePeriod.Week => day.AddDays(-((int)day.DayOfWeek + 6) % 7).Ticks,
        HighScorePeriod.Month => day.Year * 100 + day.Month,
        _ => 0,
    };

    void SetFinished(bool finished)
    {
        Finished = finished;
        dataProvider.SetValue(FinishedKey, finished);
    }

    void SetSuitsMode(SuitsMode suitsMode)
    {
        CurrentSuitsMode = suitsMode;
        dataProvider.SetValue(SuitsModeKey, suitsMode);
    }
}
