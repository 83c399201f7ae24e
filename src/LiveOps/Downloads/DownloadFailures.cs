using System.Text.Json.Serialization;
using Corvane.Core;
using static Corvane.LiveOps.LiveOpsAnalytics;

namespace Corvane.LiveOps;

/// <summary>The download of one pack has failed.</summary>
public sealed record PackageFallbackData(string Id, [property: JsonIgnore] IFallbackData InternalFallBackData, int Time1s) : FallbackData(10101)
{
    /// <summary>The cause with all its values, which JSON leaves out of an interface.</summary>
    [JsonInclude, JsonPropertyName(nameof(InternalFallBackData))]
    object Cause => InternalFallBackData;
}

/// <summary>The coordinator has listed no mirror.</summary>
public sealed class CdnException() : Exception("[liveops] no cdn url");

/// <summary>Says in the words of analytics why a download has failed.</summary>
static class DownloadFailures
{
    /// <summary>Reports a failure of an event's packs or, without an event, of the configuration. A missing network is not reported.</summary>
    public static void ReportFailure(this LiveOpsAnalytics analytics, LiveOpsEventConfig? config, IFallbackData failure)
    {
        if (failure is PackageFallbackData { InternalFallBackData: StorageFallbackData unwritten }) failure = unwritten;
        (FailReason Reason, string Message, float Seconds)? error = failure switch
        {
            ExceptionFallbackData { Exception: { } exception } when config == null => (FailReason.config_error, exception.Message, 0),
            StorageFallbackData storage => (FailReason.disk_space, $"{storage.AvailableSpace / Mebibyte}", 0),
            ServerFallbackData server => (config == null ? FailReason.config_error : FailReason.server, Describe(server), server.Time1s),
            PackageFallbackData { InternalFallBackData: ServerFallbackData server } pack => (FailReason.server, $"{pack.Id} {Describe(server)}", pack.Time1s),
            _ => null,
        };
        if (error is var (reason, message, seconds)) analytics.LiveopsDownloadError(config, reason, message, seconds);

        static string Describe(ServerFallbackData server) => $"{server.ServerCode} {server.Message}";
    }
}
