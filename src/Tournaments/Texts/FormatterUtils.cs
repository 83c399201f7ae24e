using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>Writes a remaining time in its two largest units, like "2d 05h".</summary>
public sealed class FormatterUtils(ILocalizationController texts)
{
    static readonly CountdownFormat Countdown =
        new("tournaments_active_timer_d", "tournaments_active_timer_h", "tournaments_active_timer_m", "tournaments_active_timer_s");

    /// <summary>Returns "" for a negative time.</summary>
    public string FormatTime(TimeSpan span) => texts.FixArabic(Countdown.Write(span, texts));
}
