/*
 * Resolves each theme key to a colour through a property initializer, so the lookups run once,
 * when an instance is created, and later reads return the stored value. An instance keeps the
 * colours of the theme at its creation; showing another theme's colours takes a new instance.
 */
using Corvane.Stages;

namespace Corvane.DailyChallenges;

/// <summary>The colours of a day cell that depend on its state, as the present theme has them.</summary>
public sealed class DailyChallengeCalendarDayColorConfig
{
    public Color ColorProgressBarBackSelected { get; } = DailyThemeColorKey.calendar_day_progress_bar_back_selected.ToColor();

    public Color ColorProgressBarBackDefault { get; } = DailyThemeColorKey.calendar_day_progress_bar_back_default.ToColor();

    public Color ColorProgressBarSelected { get; } = DailyThemeColorKey.calendar_day_progress_bar_select.ToColor();

    public Color ColorProgressBarDefault { get; } = DailyThemeColorKey.calendar_day_progress_bar_default.ToColor();

    public Color ColorDaySelected { get; } = DailyThemeColorKey.text_calendar_day_selected.ToColor();

    public Color ColorDayLocked { get; } = DailyThemeColorKey.text_calendar_day_locked.ToColor();

    public Color ColorDayUnlocked { get; } = DailyThemeColorKey.text_calendar_day_unlocked.ToColor();
}
