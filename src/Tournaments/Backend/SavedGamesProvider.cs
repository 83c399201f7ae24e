using System.Globalization;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tournaments;

/// <summary>
/// The stored queue of finished games that the server has not accepted yet. A result is ready to be sent once its
/// player and its time on the server's clock are known.
/// </summary>
public sealed class SavedGamesProvider(IDataProvider store, TimeStampController clock)
{
    const string TimeKey = "time";
    const string TimeZoneKey = "timezone";
    const string ScoreKey = "score";
    const string DataKey = "TournamentsSavedGameResults";

    readonly List<TournamentsSavedGameResult> results = store.GetValue<TournamentsSavedGameResultsData?>(DataKey, null)?.Results ?? [];

    /// <summary>The ids of the results that wait for the server's answer.</summary>
    readonly HashSet<long> pending = [];

    public bool HasSavedGameResults => results.Count > 0;

    /// <summary>Queues a finished game, unless its score is negative.</summary>
    public void SavePassedLevel(int score, string? token, IReadOnlyDictionary<string, string>? info)
    {
        if (score < 0) return;
        // Until the server's clock is known the time is the device's own: ApplyServerTimestamp moves it, once.
        var time = clock.HasServerTimeStamp ? clock.ServerTimeStamp : Optimize.Now;
        var request = new Dictionary<string, string>
        {
            [TimeZoneKey] = Text(Math.Clamp(Optimize.GetTimeZoneOffset().Hours, -12, 12)),
            [TimeKey] = Text(time),
            [ScoreKey] = Text(score),
        };
        foreach (var (key, value) in info ?? new Dictionary<string, string>()) request.TryAdd(key, value);

        var id = Stage.Current.Time.UtcNow.Ticks;
        while (results.Exists(result => result.ResultId == id)) id++;
        results.Add(new(id, token ?? "", new(request, clock.HasServerTimeStamp)));
        Save();
    }

    /// <summary>Gives a token to the results that were queued before one was known.</summary>
    public void OverrideEmptyTokensForSavedGameResults(string? token)
    {
        if (!string.IsNullOrEmpty(token)) Change(result => string.IsNullOrEmpty(result.Token) ? result with { Token = token } : result);
    }

    /// <summary>Moves the times that were taken from the device's clock onto the server's, if that is known by now.</summary>
    public void ApplyServerTimestamp()
    {
        if (clock.HasServerTimeStamp) Change(OnServerClock);
    }

    /// <summary>Returns the results that are ready and not being sent, grouped by token in the order of the queue.</summary>
    public List<IGrouping<string, TournamentsSavedGameResult>> GetSavedGameResults()
    {
        ApplyServerTimestamp();
        return [.. results
            .Where(result => !string.IsNullOrEmpty(result.Token) && result.Result.hasServerTimeStamp && !pending.Contains(result.ResultId))
            .GroupBy(result => result.Token)];
    }

    /// <summary>Notes that results are being sent, so that they are not sent twice.</summary>
    public void OnSavedGameResultRequest(IEnumerable<TournamentsSavedGameResult> sent) => pending.UnionWith(sent.Select(result => result.ResultId));

    /// <summary>Removes the results that the server has accepted; refused ones are ready again.</summary>
    public void OnSavedGameResultResponse(bool success, IEnumerable<TournamentsSavedGameResult> sent)
    {
        var ids = sent.Select(result => result.ResultId).ToHashSet();
        pending.ExceptWith(ids);
        if (success && results.RemoveAll(result => ids.Contains(result.ResultId)) > 0) Save();
    }

    static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    TournamentsSavedGameResult OnServerClock(TournamentsSavedGameResult saved)
    {
        var (request, hasServerTime) = saved.Result;
        if (hasServerTime || !long.TryParse(request.GetValueOrDefault(TimeKey), CultureInfo.InvariantCulture, out var deviceTime)) return saved;
        // The device's clock may have been set back since, and no game ends in the future.
        var time = Math.Min(clock.ApplyServerTimeStamp(deviceTime), clock.ServerTimeStamp);
        return saved with { Result = new(new(request) { [TimeKey] = Text(time) }, hasServerTimeStamp: true) };
    }

    void Change(Func<TournamentsSavedGameResult, TournamentsSavedGameResult> change)
    {
        var changed = results.Select(change).ToList();
        if (changed.SequenceEqual(results)) return;
        results.Clear();
        results.AddRange(changed);
        Save();
    }

    void Save() => store.SetValue(DataKey, new TournamentsSavedGameResultsData(results));
}
