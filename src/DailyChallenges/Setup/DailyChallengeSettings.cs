using System.Text.Json.Serialization;

namespace Corvane.DailyChallenges;

/// <summary>Says where the calendar of a new player begins.</summary>
public sealed record DailyChallengeSettings
{
    [JsonPropertyName("_appIdAndroid")]
    public int AppId { get; set; } = 100100;

    /// <summary>Whether it begins in a fixed month; otherwise it begins <see cref="MonthBeforeInstallDate"/> months before the install.</summary>
    [JsonPropertyName("_useStaticData")]
    public bool UseStaticData { get; init; }

    [JsonPropertyName("_monthBeforeInstallDate")]
    public int MonthBeforeInstallDate { get; init; } = 3;

    /// <summary>The year of the fixed first month.</summary>
    [JsonPropertyName("_installDateYear")]
    public int InstallDateYear { get; init; } = 2021;

    /// <summary>The fixed first month, from 1 to 12.</summary>
    [JsonPropertyName("_installDateMonth")]
    public int InstallDateMonth { get; init; } = 1;

    /// <summary>Returns a date in the first month of a player who came on <paramref name="installDate"/>.</summary>
    public DateTime GetFirstMonth(DateTime installDate)
    {
        if (!UseStaticData) return installDate.AddMonths(-MonthBeforeInstallDate);
        var start = new DateTime(InstallDateYear, InstallDateMonth, 1);
        var today = DailyChallengeTimeManager.Today;
        return start > today ? today : start;
    }
}
