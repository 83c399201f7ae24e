using System.Globalization;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>Writes a remaining time in its two largest units, like "2d 05h".</summary>
public sealed class FormatterUtils(ILocalizationController texts)
{
    const string Days = "tournaments_active_timer_d";
    const string Hours = "tournaments_active_timer_h";
    const string Minutes = "tournaments_active_timer_m";
    const string Seconds = "tournaments_active_timer_s";

    /// <summary>Returns "" for a negative time.</summary>
    public string FormatTime(TimeSpan span) => span switch
    {
        { Ticks: < 0 } => "",
        { Days: > 0 } => Format(span.Days, Days, span.Hours, Hours),
        { Hours: > 0 } => Format(span.Hours, Hours, span.Minutes, Minutes),
        _ => Format(span.Minutes, Minutes, span.Seconds, Seconds),
    };

    string Format(int large, string largeUnit, int small, string smallUnit)
    {
        var text = string.Create(CultureInfo.InvariantCulture, $"{large}{texts.GetValueByKey(largeUnit)} {small:00}{texts.GetValueByKey(smallUnit)}");
        return texts.IsArabic() ? ArabicFixer.Fix(text, showTashkeel: false, texts.UseHindu) : text;
    }
}
