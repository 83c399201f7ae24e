using System.Globalization;
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Awards;

/// <summary>The texts of the awards screen in the player's language.</summary>
public sealed class AwardsTexts(ILocalizationController localization)
{
    public string GetProgressTextLocalized(AwardChallenge cup) => GetProgressTextLocalized(cup.CurrentValue, cup.RequiredValue, isChallenges: true);

    public string GetProgressTextLocalized(AwardAchievement award) => GetProgressTextLocalized(award.CurrentValue, award.RequiredValue, isChallenges: false);

    public string GetProgressTextLocalized(int current, int required, bool isChallenges) =>
        localization.GetText(isChallenges ? "awards_challenges_progress" : "awards_achievements_progress", current, required);

    public string GetMonthLocalized(int month, bool fullName = true, bool withFix = true)
    {
        var name = localization.GetValueByKey($"month_{(fullName ? "full" : "short")}_{month:00}");
        return withFix ? ArabicFix(name) : name;
    }

    /// <summary>Returns a date in the language's order. Its numbers are not grouped as scores are.</summary>
    public string GetNewDateLocalized(int day, int month, int year)
    {
        // Some readers of English expect the day first and some the month, so that a number could be either.
        object monthText = localization.GetActual() == "en" ? GetMonthLocalized(month, fullName: false) : month;
        return string.Format(CultureInfo.InvariantCulture, localization.GetValueByKey("awards_date_mask"), day, monthText, year);
    }

    /// <summary>Returns the date of a YYYYMMDDhhmmss value; in Arabic by the Hijri calendar, if the settings ask for it.</summary>
    public string GetCollectedDateTextLocalized(long timestamp)
    {
        var date = timestamp.FromSecondsPrecision();
        Calendar calendar = localization.IsArabic() && localization.UseHijriCalendar ? new HijriCalendar() : new GregorianCalendar();
        if (date < calendar.MinSupportedDateTime) date = calendar.MinSupportedDateTime;
        return ArabicFix(GetNewDateLocalized(calendar.GetDayOfMonth(date), calendar.GetMonth(date), calendar.GetYear(date)));
    }

    public string LocalizeSectionHeader(string key) => localization.GetValueByKey(key);

    /// <summary>Returns an award's title. A server may run an event that is newer than the shipped texts; its trophy gets a general title.</summary>
    public string GetAwardLocalized(AwardMeta award) =>
        localization.GetText(localization.Provider.GetDefaultLocalization().ContainsKey(award.localization_key) ? award.localization_key : "awards_event_trophy");

    public string GetAchievementLocalized(AwardAchievement award) => localization.GetText(award.localization_key, award.RequiredValue);

    /// <summary>Returns a tab's title, or its key if no language has one.</summary>
    public string GetLocalizedTab(AwardsTabType tab)
    {
        var key = "awards_tab_" + tab.ToString().ToLowerInvariant();
        if (localization.GetText(key) is { Length: > 0 } title) return title;
        Log.Here.Error($"[Awards][Localization] Cant find tab localization ({key})");
        return ArabicFix(key);
    }

    public string GetYearLocalized(int year) => ArabicFix(year.ToString(CultureInfo.InvariantCulture));

    public string ArabicFix(string text) => localization.FixArabic(text);
}
