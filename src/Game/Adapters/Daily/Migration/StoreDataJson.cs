/*
 * Holds the install date, the level of each day and the months with cups in the shape of the
 * stored JSON. DailyChallengeMigration deserializes it, may overwrite it through Restore and write
 * it back, then converts it for the module. Whether a day or month is solved is worked out from
 * AssignedLevels on each call, whereas cups are a list of their own that solving a month doesn't
 * change.
 */
using System.Text.Json.Serialization;

namespace Corvane.Game.Adapters;

/// <summary>The later of the two old forms of the daily progress, stored under "dc_progress".</summary>
public sealed class StoreDataJson
{
    [JsonPropertyName("_installDate")]
    public DateTime InstallDate { get; set; }

    /// <summary>
    /// A JSON null turns into an empty dictionary, so loops need no check, but the level of a
    /// single day can still be null.
    /// </summary>
    [JsonPropertyName("_assignedLevels")]
    public Dictionary<DateTime, DCLevel?> AssignedLevels { get; set => field = value ?? []; } = [];

    /// <summary>The months whose cups were handed out.</summary>
    [JsonPropertyName("_completedMonths")]
    public List<DateTime> CompletedMonths { get; set => field = value ?? []; } = [];

    [JsonPropertyName("isTutorialShown")]
    public bool IsTutorialShown { get; set; }

    [JsonPropertyName("_lastRequestedDate")]
    public DateTime LastRequestedDate { get; set; }

    [JsonPropertyName("_lastRequestedLevel")]
    public DCLevel? LastRequestedLevel { get; set; }

    [JsonPropertyName("_recoverAnimation")]
    public bool RecoverAnimation { get; set; }

    [JsonPropertyName("_recoverAnimationDate")]
    public DateTime RecoverAnimationDate { get; set; }

    [JsonPropertyName("_rateShows")]
    public int RateShows { get; set; }

    /// <summary>Takes install date, levels and cups from the oldest form, in place of its own.</summary>
    public void Restore(RestoredProgress oldest)
    {
        InstallDate = oldest.InstallDate;
        CompletedMonths = [.. oldest.CompletedMonths ?? []];
        AssignedLevels.Clear();
        foreach (var (date, stored) in oldest.OpenedLevels ?? [])
        {
            // The oldest form kept nothing of a level once it was solved.
            var progress = stored ?? new(IsComplete: true, IsStarted: true);
            var level = new DCLevel();
            // Progress here is all or nothing: 1 also marks the level complete, while a day begun
            // but not solved gets 0 and keeps only its started flag.
            level.SetProgress(progress.IsComplete ? 1 : 0);
            if (progress.IsStarted) level.StartLevel();
            SetLevelToDate(date, level);
        }
    }

    public void SetLevelToDate(DateTime date, DCLevel level) => AssignedLevels[date] = level;

    /// <summary>
    /// Keys match by the full DateTime, time of day included. A missing day and a day stored as
    /// null both give null.
    /// </summary>
    public DCLevel? GetLevelByDate(DateTime date) => AssignedLevels.GetValueOrDefault(date);

    public bool CheckLevelComplition(DateTime date) => GetLevelByDate(date) is { IsComplete: true };

    /// <summary>
    /// Evaluated lazily over the live dictionary, so adding a day while looping over the result
    /// throws.
    /// </summary>
    public IEnumerable<DateTime> GetCompletedLevelsDates() => AssignedLevels.Keys.Where(CheckLevelComplition);

    public IEnumerable<DateTime> GetCompletedByMonth(DateTime month) =>
        GetCompletedLevelsDates().Where(date => date.Year == month.Year && date.Month == month.Month);

    /// <summary>
    /// Any date within the month will do, since only year and month are compared; an April needs 30
    /// solved dates.
    /// </summary>
    public bool CheckMonthCompletion(DateTime month) => GetCompletedByMonth(month).Count() == DateTime.DaysInMonth(month.Year, month.Month);

    /// <summary>
    /// Needs the very value given to OpenMonthTrophy: another day of the same month isn't found.
    /// </summary>
    public bool CheckMonthTrophy(DateTime month) => CompletedMonths.Contains(month);

    public void OpenMonthTrophy(DateTime month) => CompletedMonths.Add(month);

    public void CloseMonthTrophy(DateTime month) => CompletedMonths.Remove(month);

    public bool IsTutorialNeeded() => !IsTutorialShown;

    public void SwitchTutorial(bool isNeeded) => IsTutorialShown = !isNeeded;

    public override string ToString()
    {
        var levels = string.Join('\n', AssignedLevels.Select(level => $"{level.Key}: {level.Value}"));
        return $"Install Date:\n{InstallDate}\n. Assigned levels:\n{levels}. CompletedMonths:\n{string.Join('\n', CompletedMonths)}";
    }
}
