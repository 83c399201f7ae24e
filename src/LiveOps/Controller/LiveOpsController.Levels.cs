namespace Corvane.LiveOps;

// The levels of the current event, and what the game reports of them. Without an event, counts are -1 and lists null.
public sealed partial class LiveOpsController
{
    public IReadOnlyList<LiveOpsLevel>? GetAllLevels() => CurrentEvent?.GetAllLevels();

    public IReadOnlyList<LiveOpsLevel>? GetLevels(LiveOpsLevelState state) => GetAllLevels()?.Where(level => level.State == state).ToList();

    public IReadOnlyList<LiveOpsLevel>? GetStageLevels(string levelId) => CurrentEvent?.GetStageLevels(levelId);

    public LiveOpsLevel? GetLevel(string levelId) => CurrentEvent?.Implementation.FindLevel(levelId);

    public LiveOpsLevel? GetLevel(int levelNum) => GetAllLevels()?.FirstOrDefault(level => level.LevelNum == levelNum);

    public int GetLevelNumber(string levelId) => GetLevel(levelId)?.LevelNum ?? -1;

    public int GetLevelsCount(LiveOpsLevelState state) => GetLevels(state)?.Count ?? -1;

    public int GetTotalLevelsCount() => GetAllLevels()?.Count ?? -1;

    /// <summary>Returns how many levels of a started event are not complete, and -1 in any other state.</summary>
    public int GetCountOfLevelsToPlay() => CurrentEvent is { State: LiveOpsEventState.Started } ev ? ev.Implementation.IncompleteLevels : -1;

    void OnLiveOpsLevelStarted(string levelId, int stage)
    {
        if (CurrentEvent is not { } ev) return;
        ev.ReportOnBoarding(LiveOpsConstants.OnBoardingStep.GameStart);
        Analytics.LiveOpsLevelStart(ev, Describe(ev, levelId, stage));
    }

    void OnLevelFinish(string levelId, float progress, int time1S, IReadOnlyDictionary<string, int>? usedBoosters, int stage)
    {
        if (CurrentEvent is not { } ev) return;
        ev.ReportOnBoarding(LiveOpsConstants.OnBoardingStep.GameFinish);
        if (progress < 1) ev.SetLevelProgress(levelId, progress);
        else ev.SetLevelComplete(levelId);
        Analytics.LiveOpsLevelFinish(ev, DescribeEnded(ev, levelId, stage), time1S, usedBoosters);
    }

    void OnLevelFailed(string levelId, float progress, int time1S, int stage)
    {
        if (CurrentEvent is not { } ev) return;
        ev.SetLevelProgress(levelId, progress);
        Analytics.LiveOpsLevelLose(ev, DescribeEnded(ev, levelId, stage), time1S);
        ev.UpdateState(allowFinish: false);
    }

    /// <summary>Describes a level under the number that it was started with.</summary>
    ReportedLevel DescribeEnded(LiveOpsEvent ev, string levelId, int stage)
    {
        var level = Describe(ev, levelId, stage);
        return Analytics.LastLevelId == levelId ? level with { Number = Analytics.LastLevelNum } : level;
    }

    static ReportedLevel Describe(LiveOpsEvent ev, string levelId, int stage)
    {
        var id = stage == -1 ? levelId : $"{levelId}_{stage}";
        return ev.Implementation.FindLevel(levelId) is { } level
            ? new(level.LevelNum, id, level.Difficulty, GetLevelLocation(ev, level))
            : new(-1, id, -1, (0, 0));
    }

    /// <summary>Returns a level's column and row, from 1: a map is one column, a postcard a square grid.</summary>
    static (int, int) GetLevelLocation(LiveOpsEvent ev, LiveOpsLevel level)
    {
        if (ev.EventType == LiveOpsEventType.map) return (1, level.LevelNum);
        List<LiveOpsLevel> tiles = [.. ev.Implementation.GetLevels(level.Stage) ?? [level]];
        var (row, column) = Math.DivRem(tiles.IndexOf(level), (int)Math.Round(Math.Sqrt(tiles.Count)));
        return (column + 1, row + 1);
    }
}
