using Corvane.Stages;
using static Corvane.Tournaments.TournamentsConstants;

namespace Corvane.Tournaments;

/// <summary>
/// The module's link to the server. It signs the player in, posts results, fetches the active tournament and looks at
/// it again when it starts and when it ends. A failed request is repeated only at the next such occasion.
/// </summary>
public sealed class TournamentsManager
{
    const string TutorialShownKey = "TournamentsTutorialShown";
    const string LastFinishedKey = "TournamentsLastFinished";

    // Random delays in seconds, so that not all players ask at the same moment.
    const int StartSpread = 3;
    const int EndSpread = 120;

    readonly BackendServices services;
    readonly Component host;
    readonly ITournamentsAppStateSender game;
    readonly TournamentsAccount account;
    readonly AchievementsRestorer restorer;
    readonly GameResultsSender results;
    readonly BackendTimeStampController time;
    readonly BackendCachingController<TournamentResponseData> active;
    readonly BackendCachingWithIdController<TournamentResponseData> details;
    readonly BackendCachingWithIdController<TournamentResultResponseData> result;
    readonly BackendCachingWithIdController<TrophiesResponseData> trophies;
    Routine? scheduledCheck;
    bool isAskingTime, isAskingActive;

    /// <summary>Whether the details that are on their way were asked for before the server had the last results.</summary>
    bool areDetailsOutdated;

    /// <param name="services">The server and the store.</param>
    /// <param name="host">What the timed checks run on.</param>
    /// <param name="game">Names the player and reports finished games.</param>
    public TournamentsManager(BackendServices services, Component host, ITournamentsAppStateSender game)
    {
        this.services = services;
        this.host = host;
        this.game = game;
        account = new(services);
        restorer = new(services, medals => OnAchievementsRestored?.Invoke(medals));
        results = new(services, OnSavedGameResults);
        time = new(EndPointTimeStamp, services);
        active = new(EndPointTournament, DataSaveTournament, services);
        details = new(EndPointTournamentInfo, DataSaveTournamentInfo, services, OfTournament);
        result = new(EndPointTournamentResult, DataSaveTournamentResult, services, OfTournament);
        trophies = new(EndPointTournamentTrophies, DataSaveTournamentTrophies, services, (answer, _) => answer.items == null ? null : answer);
        account.PlayerChanged += ClearCachedData;
        game.OnLevelCompleted += OnLevelCompleted;
    }

    /// <summary>Raised with the active tournament, or null when there is none, and whether it has just come from the server.</summary>
    public event Action<TournamentResponseData?, bool>? OnTournamentUpdated;

    /// <summary>Raised with the tournament's state, its details, and whether these have just come from the server.</summary>
    public event Action<TournamentState, TournamentResponseData, bool>? OnTournamentInfoUpdated;

    public event Action<TournamentResultResponseData>? OnTournamentFinished;

    /// <summary>Raised once for each installation and player, with the medals won earlier.</summary>
    public event Action<List<AchievementsInfoResponseData>>? OnAchievementsRestored;

    public event Action? OnUserChanged;

    /// <summary>Raised when the server has accepted all queued results.</summary>
    public event Action? OnSavedGameResultsSent;

    public TimeStampController TimeStampController => services.Clock;

    /// <summary>The token of the player who is signed in, or "".</summary>
    public string CachedToken => account.CachedToken;

    /// <summary>The latest description of the tournament, or null when there is none.</summary>
    public TournamentResponseData? TournamentInfo => (details.Info ?? active.Info) is { id.Length: > 0 } info ? info : null;

    public TournamentState State => TournamentInfo switch
    {
        null => TournamentState.NoTournament,
        var info when Now < info.start_date => TournamentState.Pending,
        var info when Now >= info.end_date => TournamentState.Finished,
        _ => TournamentState.Active,
    };

    public bool IsTutorialPopUpShown
    {
        get => services.Store.GetValue(TutorialShownKey, false);
        set => services.Store.SetValue(TutorialShownKey, value);
    }

    /// <summary>Whether a result popup is open; no other tournament is fetched meanwhile.</summary>
    public bool IsResultPopUpShowing { get; private set; }

    long Now => services.Clock.ServerTimeStamp;

    /// <summary>Forgets the server's time and signs in, now or as soon as the game knows the player.</summary>
    public void OnSessionStarted()
    {
        services.Clock.ResetTimeStamp();
        if (game.IsAuthenticated) OnAuth();
        game.OnAuthenticated -= OnAuth;
        game.OnAuthenticated += OnAuth;
    }

    /// <summary>Reports the cached tournament, or asks the server for the active one.</summary>
    public void RequestNewTournament()
    {
        if (TournamentInfo != null)
        {
            OnTournamentUpdated?.Invoke(TournamentInfo, false);
            return;
        }
        if (isAskingActive || CachedToken == "") return;
        isAskingActive = true;
        active.Request(CachedToken, success =>
        {
            isAskingActive = false;
            if (!success) return;
            // Taking up the tournament that has just been finished would finish it again and again.
            var isDoneWith = State == TournamentState.Finished && TournamentInfo?.id == services.Store.GetValue(LastFinishedKey, "");
            if (TournamentInfo == null || isDoneWith) active.ClearCache();
            OnTournamentUpdated?.Invoke(TournamentInfo, TournamentInfo != null);
        });
    }

    /// <summary>Refreshes the tournament's details. Without a tournament or a player the callback is not called.</summary>
    public void RequestTournamentInfo(Action<bool>? callback = null)
    {
        if (TournamentInfo?.id is { } id && CachedToken != "") details.RequestAbout(id, CachedToken, callback, OnTournamentInfo);
    }

    /// <summary>Fetches the final result. One callback runs before <see cref="OnTournamentFinished"/> and one after it.</summary>
    public void RequestTournamentResult(Action<bool>? callback, Action<bool>? lastCallback)
    {
        if (State == TournamentState.Finished && services.Clock.HasServerTimeStamp)
        {
            scheduledCheck?.Stop();
            DoTournamentResult(callback, OnTournamentResult, lastCallback);
            return;
        }
        callback?.Invoke(false);
        lastCallback?.Invoke(false);
    }

    /// <summary>Fetches the tournament's trophies again, and hands them over if they come.</summary>
    public void RequestTournamentTrophies(Action<List<TrophyResponseData>>? received = null)
    {
        if (TournamentInfo?.id is not { } id) return;
        trophies.RequestAbout(id, CachedToken, success =>
        {
            if (success && trophies.Info is { } list) received?.Invoke(list.GetDescribed());
        });
    }

    /// <summary>Returns the cached trophies if they belong to this tournament, otherwise an empty list.</summary>
    public List<TrophyResponseData> GetTournamentTrophies(string id) =>
        trophies.Info?.GetDescribed() is [var first, ..] kept && first.metadata?.tournament_id == id ? kept : [];

    /// <summary>Evaluates the state of a reported tournament once its content has loaded.</summary>
    public void OnTournamentResourcesDownloaded(bool isUpdated)
    {
        ReportInfo(isUpdated);
        ProceedTournamentState(isUpdated);
    }

    /// <summary>Deletes the cached answers about a tournament that has been finished.</summary>
    public void ClearTournamentData()
    {
        if (TournamentInfo?.id is { } id) services.Store.SetValue(LastFinishedKey, id);
        ClearTournamentCaches();
    }

    /// <summary>Notes that a result popup is open, until <see cref="FinishCurrentTournament"/>.</summary>
    public void OpenResultScreen() => IsResultPopUpShowing = true;

    /// <summary>Reports that there is no tournament any more.</summary>
    public void FinishCurrentTournament()
    {
        IsResultPopUpShowing = false;
        OnTournamentUpdated?.Invoke(null, false);
    }

    /// <summary>Returns the answer if it is about the requested tournament. One without an id is taken to be, if it has an end date.</summary>
    static T? OfTournament<T>(T answer, string id) where T : TournamentResponseData
    {
        if (string.IsNullOrEmpty(answer.id)) return answer.end_date > 0 ? answer with { id = id } : null;
        return answer.id == id ? answer : null;
    }

    void OnAuth()
    {
        if (game.AuthUserInfo is not { token: { Length: > 0 } token } player) return;
        results.Queue.OverrideEmptyTokensForSavedGameResults(token);
        account.SignIn(token, player.name, OnAccount);
    }

    void OnAccount()
    {
        SendResultsOnServerTime();
        restorer.Restore(CachedToken);
        if (!IsResultPopUpShowing) RequestNewTournament();
    }

    void ClearCachedData()
    {
        restorer.Reset();
        services.Store.Delete<string>(LastFinishedKey);
        ClearTournamentCaches();
        FinishCurrentTournament();
        OnUserChanged?.Invoke();
    }

    void ClearTournamentCaches()
    {
        active.ClearCache();
        details.ClearCache();
        result.ClearCache();
        trophies.ClearCache();
        services.Store.ForceSave();
    }

    void OnLevelCompleted(int score, IReadOnlyDictionary<string, string>? levelInfo)
    {
        results.Queue.SavePassedLevel(score, CachedToken, levelInfo);
        // A session that began offline catches up here, not only at the next start.
        if (CachedToken == "") OnAuth();
        else SendResultsOnServerTime();
    }

    /// <summary>Sends the queued results, after asking for the server's time if this session has not heard it yet.</summary>
    void SendResultsOnServerTime()
    {
        if (services.Clock.HasServerTimeStamp)
        {
            results.Send();
            return;
        }
        if (isAskingTime) return;
        isAskingTime = true;
        time.Request(CachedToken, success =>
        {
            isAskingTime = false;
            if (success) results.Send();
        });
    }

    void OnSavedGameResults()
    {
        areDetailsOutdated = details.Id != null;
        if (State == TournamentState.Active) RequestTournamentInfo();
        OnSavedGameResultsSent?.Invoke();
    }

    void OnTournamentInfo(bool success)
    {
        if (areDetailsOutdated)
        {
            areDetailsOutdated = false;
            RequestTournamentInfo();
        }
        else if (success)
        {
            UpdateTournamentState(isUpdated: true);
        }
    }

    void UpdateTournamentState(bool isUpdated)
    {
        ProceedTournamentState(isUpdated);
        ReportInfo(isUpdated);
    }

    void ReportInfo(bool isUpdated)
    {
        if (TournamentInfo is { } info) OnTournamentInfoUpdated?.Invoke(State, info, isUpdated);
    }

    void ProceedTournamentState(bool isUpdated)
    {
        scheduledCheck?.Stop();
        if (TournamentInfo is not { id: { } id } info) return;
        var state = State;
        if (state == TournamentState.Finished)
        {
            // The details bring the server's time. If fresh ones came without it, asking again would not help.
            if (services.Clock.HasServerTimeStamp || isUpdated) DoTournamentResult(OnTournamentResult);
            else RequestTournamentInfo();
            return;
        }
        if (state == TournamentState.Active && !isUpdated) RequestTournamentInfo();
        scheduledCheck = host.Run(state == TournamentState.Pending ? CheckAt(info.start_date, StartSpread) : CheckAt(info.end_date, EndSpread));
        if (GetTournamentTrophies(id).Count == 0) RequestTournamentTrophies();
    }

    IEnumerator<Wait> CheckAt(long serverTime, int spread)
    {
        yield return Wait.RealSeconds(Math.Max(0, (double)serverTime - Now) + host.Stage.Random.Next(spread));
        UpdateTournamentState(isUpdated: false);
    }

    void DoTournamentResult(params Action<bool>?[] callbacks)
    {
        var id = TournamentInfo?.id ?? "";
        if (result.Id != null || result.Info?.id != id)
        {
            result.RequestAbout(id, CachedToken, callbacks);
            return;
        }
        foreach (var callback in callbacks) callback?.Invoke(true);
    }

    void OnTournamentResult(bool success)
    {
        if (success && result.Info is { } final) OnTournamentFinished?.Invoke(final);
    }
}
