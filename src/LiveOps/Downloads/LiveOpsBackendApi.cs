/*
 * Sends the module's requests through one web provider and turns each response into a call of
 * onComplete or onError. Configuration, mirrors and localization go through GetUnlessCached, which
 * reports an unchanged answer as a null body; the first two are then parsed as JSON, while texts
 * are passed on as bytes. File sizes and packs are requested directly, with no entity tag. Failed
 * responses become ServerFallbackData, and unreadable JSON an ExceptionFallbackData.
 */
using System.Globalization;
using System.Text.Json;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The module's HTTP client. It retries nothing.</summary>
public sealed class LiveOpsBackendApi(LiveOpsSettings settings, IJsonProvider json, EngineWebRequestProvider web) : ILiveOpsBackendApi
{
    public bool IsInternetConnection => ApplicationUtils.IsInternetConnection;

    /// <summary>
    /// Read from the settings for each request, so an id that is replaced there later still takes
    /// effect.
    /// </summary>
    string AppId => settings.AppId.ToString(CultureInfo.InvariantCulture);

    public void RequestConfig(string url, string? configHash, string appVersion, FallbackDelegate onError, Action<LiveOpsConfig?, string?> onComplete)
    {
        var screen = Stage.Current.Screen.Size;
        Dictionary<string, string> headers = new()
        {
            ["connection"] = "keep-alive",
            ["x-lumo-eaid"] = AppId,
            ["x-lumo-version"] = appVersion,
            ["x-lumo-module-version"] = LiveOpsConstants.Version,
            ["x-lumo-screen-resolution"] = $"{(int)screen.X}x{(int)screen.Y}",
        };
        GetUnlessCached(url, settings.RequestTimeoutConfigs, headers, configHash, onError, (body, tag, _) =>
        {
            if (body == null) onComplete(null, tag);
            else if (TryParse<ConfigResponse>(body, onError, out var answer)) onComplete(ReadConfig(answer), answer == null ? configHash : tag);
        });
    }

    public void RequestCdn(string url, string? previousHash, FallbackDelegate onError, Action<string[]?, string?> onComplete) =>
        GetUnlessCached(url, settings.RequestTimeoutConfigs, Cdn.KeepAlive(settings.RequestTimeoutConfigs), previousHash, onError, (body, tag, seconds) =>
        {
            if (body == null)
            {
                onComplete(null, tag);
                return;
            }
            if (!TryParse<CdnResponse>(body, onError, out var answer)) return;

            var errors = answer?.errors is { Length: > 0 } listed ? string.Join('\n', listed) : "result is null";
            // Only a missing list is an error; an empty one goes to onComplete like any other.
            if (answer?.content?.api is { } mirrors) onComplete(mirrors, tag);
            else onError(new ServerFallbackData { Message = errors, ServerCode = (int)ResponseCode.WrongResponseData, Time1s = seconds });
        });

    public void RequestLocalization(string url, string? configHash, int eventId, FallbackDelegate onError, Action<byte[]?, string?> onComplete)
    {
        var headers = Cdn.KeepAlive(settings.RequestTimeoutContent);
        headers["x-lumo-eaid"] = AppId;
        GetUnlessCached($"{url}/{eventId}/localization", settings.RequestTimeoutContent, headers, configHash,
            failure => onError(failure is ServerFallbackData server ? server with { Url = null } : failure),
            (body, tag, _) => onComplete(body, tag));
    }

    public void RequestFileSize(string url, FallbackDelegate onError, Action<long> onComplete)
    {
        var start = LiveOpsTimeManager.Now;
        web.Head(url, 0, null, response =>
        {
            var length = response.Headers?.GetValueOrDefault("Content-Length") ?? "";
            // Drops a leading "0," or "0.", so "0,5120" is read as 5120. A plain "0" doesn't match
            // and stays. A missing or unreadable length ends as 0 through onComplete, since only a
            // failed response counts as an error.
            if (length is ['0', ',' or '.', ..]) length = length[2..];
            if (response.Success) onComplete(long.TryParse(length, CultureInfo.InvariantCulture, out var size) ? size : 0);
            else onError(Failure(null, response, start));
        });
    }

    public void RequestResource(string url, FallbackDelegate onError, Action<byte[]> onComplete)
    {
        var start = LiveOpsTimeManager.Now;
        web.Get(url, settings.RequestTimeoutContent, Cdn.KeepAlive(settings.RequestTimeoutContent), response =>
        {
            if (response.Success) onComplete(response.Bytes ?? []);
            else onError(Failure(url, response, start));
        });
    }

    public void Dispose() => web.AbortAll();

    /// <summary>
    /// Answers with the body (null after a 304), the entity tag and the seconds taken.
    /// The server is never sent a tag: it is only told when the client has none.
    /// </summary>
    void GetUnlessCached(
        string url, int timeOut, Dictionary<string, string> headers, string? hash, FallbackDelegate onError, Action<byte[]?, string?, int> onComplete)
    {
        // Changes the caller's dictionary, so each request needs its own.
        if (string.IsNullOrEmpty(hash)) headers["etag"] = "new";
        var start = LiveOpsTimeManager.Now;
        web.Get(url, timeOut, headers, response =>
        {
            var seconds = LiveOpsTimeManager.GetTime1s(start);
            // Tested before Success, so that a 304 counts as an answer however Success rates it.
            // The caller's own tag is handed back, and storing it again loses nothing.
            if (response.Status == (int)ResponseCode.NotModified) onComplete(null, hash, seconds);
            else if (response.Success) onComplete(response.Bytes ?? [], response.Headers?.GetValueOrDefault("etag"), seconds);
            else onError(Failure(url, response, start));
        });
    }

    /// <summary>
    /// When this returns false, onError has already been called and the caller must not call back
    /// again. True doesn't promise an answer: it is null for the JSON literal null.
    /// </summary>
    bool TryParse<T>(byte[] body, FallbackDelegate onError, out T? answer) where T : class
    {
        if (json.TryFromJson(Payload.Text(body), out answer, out var error)) return true;
        onError(new ExceptionFallbackData(error));
        return false;
    }

    /// <summary>
    /// A null list stays null, and entries that are null themselves are dropped by OfType.
    /// </summary>
    LiveOpsConfig? ReadConfig(ConfigResponse? answer) =>
        answer == null ? null : new() { content = answer.content?.Select(ReadEvent).OfType<LiveOpsEventConfig>().ToList() };

    /// <summary>An entry with a value of the wrong type becomes an invalid one, which is reported and skipped like any other.</summary>
    LiveOpsEventConfig? ReadEvent(JsonElement entry)
    {
        var text = entry.GetRawText();
        if (json.TryFromJson<LiveOpsEventConfig>(text, out var read, out var error)) return read;
        // Reads the entry again for its id and name alone, so a wrong type in another field
        // doesn't hide which event it was. Without them the id is 0. A JSON path such as
        // "$.banner_pack.id" is kept as "banner_pack.id"; the field is set to an empty text when
        // no path is known.
        json.TryFromJson<EventName>(text, out var name, out _);
        return new() { id = name?.id ?? 0, analytics_id = name?.analytics_id, UnreadableField = (error as JsonException)?.Path?.TrimStart('$', '.') ?? "" };
    }

    static ServerFallbackData Failure(string? url, WebRequestResponse response, DateTime start) =>
        new() { Url = url, Message = response.Error, ServerCode = response.Status, Time1s = LiveOpsTimeManager.GetTime1s(start) };

    /// <summary>A <see cref="LiveOpsConfig"/> whose events are still to be read, each by itself.</summary>
    sealed record ConfigResponse
    {
        /// <summary>
        /// The events stay raw elements, so one bad entry can't make the whole list fail to parse.
        /// </summary>
        public List<JsonElement>? content { get; init; } = [];
    }

    sealed record EventName(int id, string? analytics_id);
}
