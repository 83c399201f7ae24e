using System.Globalization;
using Corvane.Core;

namespace Corvane.Game.Session;

/// <summary>Keeps the day whose deal was last asked for.</summary>
public sealed class DailyGameProvider(IDataProvider dataProvider)
{
    const string DateKey = "active_daily_date", CompletedKey = "daily_completed";

    public DateTime LastSelectedDate
    {
        get => new(dataProvider.GetValue(DateKey, 0L));
        set => dataProvider.SetValue(DateKey, value.Ticks.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Stores whether a daily deal was solved on the day.</summary>
    public void SetDailyCompleted(DateTime date, bool completed) =>
        dataProvider.SetValue(CompletedKey, string.Create(CultureInfo.InvariantCulture, $"{date:MM/dd/yyyy} {completed}"));
}
