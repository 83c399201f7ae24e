/*
 * Builds and sends the awards module's usage and download events, with no state kept between
 * calls. AwardDownloads reports a success only when at least one earlier try failed, and an error
 * only for the first failure of a request, so these events don't count all downloads.
 */
using Corvane.Core;
using Corvane.Platform;

namespace Corvane.Awards;

public enum AwardsAnalyticsAction
{
    dc,
    events,
    achievements,
    back,
}

public enum AwardsLoadFailReason
{
    server = 1,
    disk_space = 2,
    config_error = 3,
    content = 4,
}

/// <summary>The module's analytics events.</summary>
static class AwardsAnalytics
{
    const int Unknown = -1;

    public static void AnalyticsAwardsOpen() => VantrelAnalytics.Create("g_awards_open").Send();

    public static void AnalyticsAwardsAction(AwardsAnalyticsAction action) => VantrelAnalytics.Create("g_awards_action").AddParam("action", action).Send();

    /// <summary>
    /// The shift turns bytes into whole mebibytes: 5,368,709,120 bytes are sent as 5120.
    /// </summary>
    public static void DownloadSuccess(int packageId, int seconds, ulong freeBytes) => VantrelAnalytics.Create("awards_download_success")
        .AddParam("uid", packageId)
        .AddParam("time_1s", seconds)
        .AddParam("disk_space", freeBytes >> 20)
        .Send();

    public static void DownloadError(IFallbackData failure)
    {
        // The package record derives from ServerFallbackData, so its case must come before the
        // general one to keep its id and reason. Failures of other types carry no time here and
        // send -1.
        var (uid, reason, seconds, message) = failure switch
        {
            AwardsPackageFallbackData package => (package.Id, AwardsLoadFailReason.content, package.Time1s, package.Message),
            ServerFallbackData config => (Unknown, AwardsLoadFailReason.config_error, config.Time1s, config.Message),
            _ => (Unknown, AwardsLoadFailReason.config_error, Unknown, (failure as ExceptionFallbackData)?.Exception?.Message),
        };
        VantrelAnalytics.Create("awards_download_error")
            .AddParam("uid", uid)
            .AddParam("reason", reason)
            .AddParam("time_1s", seconds)
            .AddParam("message", message)
            .Send();
    }
}
