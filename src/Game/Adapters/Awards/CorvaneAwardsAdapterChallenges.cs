using Corvane.Awards;

namespace Corvane.Game.Adapters;

/// <summary>Passes the progress of the daily challenges' months on to their cups.</summary>
public sealed class CorvaneAwardsAdapterChallenges : IAwardsAdapterChallenges
{
    public event Action<int, int, int>? OnProgressChanged;

    /// <summary>Returns nothing: <see cref="SetDates"/> reports all months at every start.</summary>
    public IReadOnlyList<(int Year, int Month, int Progress)> Migrate() => [];

    public void ReadyToListen() { }

    public void ProgressChanged(DateTime monthDate, int completedDays) => OnProgressChanged?.Invoke(monthDate.Year, monthDate.Month, completedDays);

    /// <summary>Reports the completed days of every month that the calendar knows.</summary>
    public void SetDates(IReadOnlyDictionary<DateTime, int> months)
    {
        foreach (var (month, completedDays) in months) ProgressChanged(month, completedDays);
    }
}
