/*
 * Keeps a second account of wins, solved days, event levels, rewards and records, and compares it
 * with the game's own in Check, which throws at the first difference. The handlers that Follow
 * attaches fill the account while the game is played. Follow is needed after each start, because a
 * restart brings a new program while the ledger lives on. The two Solve methods write to both
 * sides at once, so their shortcuts do not show up as differences. Check also remembers what it
 * has just seen, such as records and award ids, and the next check measures against that.
 */
using Corvane.Awards;
using Corvane.Core;
using Corvane.DailyChallenges;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Roaming;

/// <summary>A player's own record of what was won, against which the game's is checked: nothing may be missing there, and nothing be too much.</summary>
sealed class Ledger(InstalledGame game)
{
    /// <summary>The days that were solved, by the keys of their deals' saves.</summary>
    readonly HashSet<string> days = [];
    /// <summary>
    /// The numbers of the won levels by event id; LevelsOf makes a missing entry.
    /// </summary>
    readonly Dictionary<int, HashSet<int>> levelsByEvent = [];
    /// <summary>
    /// Filled by CheckEvents while an event is current, and read when one of its levels is won.
    /// </summary>
    readonly Dictionary<int, int> eventsByLevelPack = [];
    /// <summary>
    /// The event is part of the key, so the same reward id may be granted once in each event.
    /// </summary>
    readonly HashSet<(int Event, int Reward)> rewards = [];
    /// <summary>
    /// The ids of all awards that earlier checks found in the cabinet, none of which may vanish.
    /// </summary>
    readonly HashSet<string> medals = [];
    readonly Dictionary<SuitsMode, int> records = [];
    /// <summary>The "Best" that the main screen has shown for each number of suits.</summary>
    readonly Dictionary<SuitsMode, int> bests = [];
    /// <summary>
    /// The stage of the run's last won deal, or null when no win fixes where the run must be.
    /// </summary>
    int? wonStage;
    /// <summary>
    /// The run's total when it was last seen, which tells a loss of points from a gain.
    /// </summary>
    int runTotal;

    public int Wins { get; private set; }

    public int Cups => Cabinet.GetChallengesAwardsDictionary().Values.Sum(year => year.Count(cup => cup.state == AwardState.Accepted));

    public int Trophies => Cabinet.GetCollectedEventAwards().Count;

    /// <summary>
    /// Looked up at each use, since a restart replaces the program and its services.
    /// </summary>
    DailyChallengeDataController Calendar => game.Get<CorvaneDailyChallengesManager>().DailyChallengeController.Progress;

    AwardsCabinet Cabinet => game.Get<CorvaneAwardsManager>().AwardsManager.Cabinet;

    HighScoreProvider Run => game.Get<HighScoreProvider>();

    LiveOpsController Events => game.Get<LiveOpsController>();

    /// <summary>Listens to a program that has just started.</summary>
    public void Follow()
    {
        game.Get<DealReports>().Won += OnWon;
        game.Get<GamesManager>().OnManagedGameChange += OnDealChanged;
        Events.ApplyReward += OnRewarded;
        Run.OnTotalScoreChanged += OnRunTotalChanged;
        // A kill may take back the end of a run, whose points are then still to be had.
        if (!Run.Finished && Run.TotalScore > Run.GetHighScoreForPeriod(HighScorePeriod.AllTime)) records.Remove(Run.CurrentSuitsMode);
    }

    /// <summary>Solves the days of this month before today without dealing them, which brings its cup within reach.</summary>
    public void SolveEarlierDays() => game.Host.Do(() =>
    {
        var today = game.Host.Now.Date;
        Calendar.GetProgressForMonth(today);
        // On the 15th this starts at day 1 and ends with day 14; on the 1st it does nothing.
        for (var day = today.AddDays(1 - today.Day); day < today; day = day.AddDays(1))
        {
            days.Add(GameSaveKeyProvider.GetDailySaveKey(day));
            Calendar.UpdateProgressForDay(day, 1);
        }
    });

    /// <summary>Wins the next levels of the running event without dealing them.</summary>
    public void SolveLevels(int count) => game.Host.Do(() =>
    {
        if (Events.CurrentEvent is not { IsInitialized: true, State: LiveOpsEventState.Started } running) return;
        // The last open level is left alone: with four open levels and a count of 4, three are
        // won. ToList fixes the choice before the loop changes the states that it depends on.
        foreach (var level in running.GetAllLevels()!.Where(level => level.State != LiveOpsLevelState.Complete).SkipLast(1).Take(count).ToList())
        {
            LevelsOf(running.Id).Add(level.LevelNum);
            running.SetLevelComplete(level.LevelId);
        }
        // The ledger keeps these levels through a kill, which starts again from the files on disk.
        game.Get<IDataProvider>().ForceSave();
    });

    /// <exception cref="FindingException">The game's record differs.</exception>
    public void Check() => game.Host.Do(() =>
    {
        var counted = game.Get<WinCountProvider>().Count;
        FindingException.Unless(counted == Wins, $"Wins: {counted} are counted, {Wins} were won.");
        CheckRun();
        CheckBest();
        CheckDaysAndCups();
        CheckEvents();
    });

    /// <summary>
    /// Sorts the items, so that two lists can be compared as text whatever their order.
    /// </summary>
    static string Listed<T>(IEnumerable<T> items) => $"[{string.Join(' ', items.Order())}]";

    void OnWon(CorvaneGame deal)
    {
        if (deal.GameMode != GameMode.Tutorial) Wins++;
        if (deal.GameMode == GameMode.DailyChallenge) days.Add(deal.SaveKey!);
        if (deal.GameMode == GameMode.LiveOps) OnLevelWon(game.Get<LiveOpsLevelStarter>().LiveOpsData!);
        if (deal.GameMode == GameMode.HighScore) wonStage = Run.CurrentStage;
    }

    /// <summary>A level that is won after its event was closed earns nothing.</summary>
    void OnLevelWon(PlayRequestData level)
    {
        // The lookup throws for a level pack that no check has seen yet, so a check must come
        // between the start of an event and its first win.
        var eventId = eventsByLevelPack[level.LevelPackId];
        if (!Events.GetFinishedEvents().Contains(eventId)) LevelsOf(eventId).Add(level.LevelNum);
    }

    /// <summary>Only a new run may go back behind a stage that was won.</summary>
    void OnDealChanged(CorvaneGame deal)
    {
        if (deal is { GameMode: GameMode.HighScore, IsNewGame: true, GameStartPlacement: not "previous_stage" }) wonStage = null;
        // Read afresh, so that the step from one deal to another is not taken for a loss of
        // points.
        runTotal = Run.TotalScore;
    }

    /// <summary>The Best of a run in play holds the deal's points, and only play takes those back: an undo, a penalty, a second chance.</summary>
    void OnRunTotalChanged(int total)
    {
        // If the total falls from 500 to 450, a noted Best of 500 comes down to the run's present
        // high score; a gain changes nothing here.
        if (total < runTotal && bests.TryGetValue(Run.CurrentSuitsMode, out var best)) bests[Run.CurrentSuitsMode] = Math.Min(best, Run.CurrentHighScore);
        runTotal = total;
    }

    void OnRewarded(int eventId, IReadOnlyList<LiveOpsRewardItem> granted)
    {
        // Rewards with a negative id are not tracked and may come repeatedly.
        foreach (var reward in granted.Where(reward => reward.Id >= 0))
            FindingException.Unless(rewards.Add((eventId, reward.Id)), $"Rewards: {reward.Id} was granted twice.");
    }

    HashSet<int> LevelsOf(int eventId) => levelsByEvent.TryGetValue(eventId, out var levels) ? levels : levelsByEvent[eventId] = [];

    void CheckRun()
    {
        // Holds from the win on, until a new run clears the stage.
        if (wonStage is { } stage) FindingException.Unless(Run.CurrentStage == stage + 1, $"Run: it is at stage {Run.CurrentStage} after stage {stage} was won.");
        var record = Run.GetHighScoreForPeriod(HighScorePeriod.AllTime);
        // A number of suits not met before counts as 0, so its first check only notes the record.
        var before = records.GetValueOrDefault(Run.CurrentSuitsMode);
        FindingException.Unless(record >= before, $"Record: it fell from {before} to {record}.");
        records[Run.CurrentSuitsMode] = record;
    }

    void CheckBest()
    {
        var best = Run.CurrentHighScore;
        var before = bests.GetValueOrDefault(Run.CurrentSuitsMode);
        FindingException.Unless(best >= before, $"Best: it fell from {before} to {best}.");
        // The value is compared at every check but noted only while the main screen exists, as
        // that is where the player sees it.
        if (game.Host.Stage.Scenes.Find<MainScreenViewController>() != null) bests[Run.CurrentSuitsMode] = best;
    }

    void CheckDaysAndCups()
    {
        var cups = Cabinet.GetChallengesAwardsDictionary().Values.SelectMany(year => year).ToList();
        var stars = 0;
        foreach (var month in Calendar.Data.Months.Values)
        {
            var first = month.GetDateFromKey();
            var solved = Enumerable.Range(1, month.Count).Where(day => DailyChallengeMonthData.IsDone(month[day])).ToList();
            stars += solved.Count;
            FindingException.Unless(
                solved.TrueForAll(day => days.Contains(GameSaveKeyProvider.GetDailySaveKey(first.AddDays(day - 1)))), $"Stars: {month.Key} has one that was never won.");
            var own = cups.FindAll(cup => (cup.Year, cup.Month) == (first.Year, first.Month));
            // A month has a single cup that counts its stars and is accepted exactly when all days
            // are solved: at 30 of 30, but not at 29. Having no cup is right only for a month
            // without stars.
            var isRight = own is [var cup] ? cup.CurrentValue == solved.Count && cup.state == AwardState.Accepted == (solved.Count == month.Count) : own is [] && solved is [];
            FindingException.Unless(isRight, $"Cups: {month.Key} has {solved.Count} stars, and cups at {Listed(own.Select(cup => cup.CurrentValue))}.");
        }
        // Each star was found among the won days above, so equal counts also prove that no won day
        // lacks its star.
        FindingException.Unless(stars == days.Count, $"Stars: the calendar has {stars}, and {days.Count} were won.");
    }

    void CheckEvents()
    {
        if (Events.CurrentEvent?.GetAllLevels() is { } levels)
        {
            eventsByLevelPack[Events.CurrentEvent.LevelPackId] = Events.CurrentEventId;
            var complete = levels.Where(level => level.State == LiveOpsLevelState.Complete).Select(level => level.LevelNum).ToList();
            var won = LevelsOf(Events.CurrentEventId);
            FindingException.Unless(won.SetEquals(complete), $"Levels: {Listed(complete)} are complete, and {Listed(won)} were won.");
        }
        var awards = Cabinet.GetCollectedEventAwards();
        var trophies = Listed(awards.Where(award => award.EventType == AwardEventType.LiveOps).Select(award => award.EventId));
        // An event is listed once for each award level that its wins reach: if these were 3 and 6,
        // four wins would list it once and six wins twice.
        var earned = Listed(levelsByEvent.SelectMany(won => EventProgramme.Shipped.AwardLevels.Where(due => due <= won.Value.Count).Select(_ => won.Key)));
        FindingException.Unless(trophies == earned, $"Trophies: the cabinet has {trophies}, and {earned} were won.");
        var ids = awards.ConvertAll(award => award.id);
        medals.UnionWith(ids);
        // The present ids were added to the known ones first. A lost award makes the known set
        // larger than the list, and an id that occurs twice makes the list larger than the set.
        FindingException.Unless(medals.Count == ids.Count && medals.SetEquals(ids), $"Awards: the cabinet has {Listed(ids)}, and had {Listed(medals)}.");
        var finished = Events.GetFinishedEvents();
        FindingException.Unless(finished.Distinct().Count() == finished.Count, $"Events: one of {Listed(finished)} has ended twice.");
    }
}
