using System.Globalization;

namespace Corvane.Tournaments;

/// <summary>The tournament that the player takes part in: its leaderboards, the player's ranks and medals, and what they have seen of it.</summary>
public sealed class TournamentEvent(string id, ITournamentsProgressCollection collection, TimeStampController clock)
{
    /// <summary>How many calibration games are assumed when the server does not say.</summary>
    const int DefaultCalibrationGames = 10;

    static readonly StringComparer Alphabetically = StringComparer.InvariantCulture;

    readonly TournamentsEventProgress progress = collection.GetProgress<TournamentsEventProgress>(id) ?? new();
    List<int> ranks = [];
    List<int> rankDeltas = [];

    public string Id => id;

    /// <summary>The tournament's name in analytics events.</summary>
    public string? Name { get; private set; }

    /// <summary>The end, in Unix seconds on the server's clock.</summary>
    public long FinishDate { get; private set; }

    /// <summary>Whether it runs without banner, screens or popups.</summary>
    public bool Silent { get; private set; }

    /// <summary>Whether the player is waiting for the result behind the loading screen.</summary>
    public bool IsOnLoadingScreen { get; set; }

    /// <summary>The state at the last update.</summary>
    public TournamentState State { get; private set; }

    /// <summary>The state now: it turns to finished at the very second of the end.</summary>
    public TournamentState RealtimeState => State == TournamentState.Active && SecondsLeft == 0 ? TournamentState.Finished : State;

    /// <summary>Seconds until the end, at least 0.</summary>
    public int SecondsLeft => (int)Math.Clamp((double)FinishDate - clock.ServerTimeStamp, 0, int.MaxValue);

    /// <summary>Whether the numbers shown may lag behind the server's.</summary>
    public bool WaitingForUpdate { get; private set; }

    /// <summary>The games that the player must still finish to be placed in a group.</summary>
    public int CalibrationGamesLeft { get; private set; }

    public bool IsCalibrated => CalibrationGamesLeft == 0;

    /// <summary>The leaderboards in the order of their tabs.</summary>
    public IReadOnlyList<Leaderboard> Leaderboards { get; private set; } = [];

    /// <summary>Whether there is anything to show: the calibration, or leaderboards.</summary>
    public bool HasScreen => !IsCalibrated || Leaderboards.Count > 0;

    /// <summary>The player's score on the first leaderboard.</summary>
    public int TotalScore { get; private set; }

    /// <summary>The score with the games that the server has not counted yet.</summary>
    public int LocalTotalScore => TotalScore + progress.PendingScore;

    public bool HasPoints => TotalScore > 0;

    /// <summary>The ids of the trophies that the player has won.</summary>
    public IReadOnlyList<string> Trophies { get; private set; } = [];

    public bool HasTrophies => Trophies.Count > 0;

    /// <summary>The medals for <see cref="Trophies"/>, after <see cref="UpdateWithTrophies"/>.</summary>
    public IReadOnlyList<AchievementInfo> Achievements { get; private set; } = [];

    public bool HasAchievements => Achievements.Count > 0;

    /// <summary>Whether a rank has changed since the player last saw it.</summary>
    public bool NeedShowBannerBadge => LeaderboardProgressDiffers(-1);

    public bool IsBannerShown => progress.IsCustomValue(TournamentsEventProgress.BannerShowed);

    /// <summary>Whether the medals have been handed to the cabinet.</summary>
    public bool RewardsApplied => progress.IsCustomValue(TournamentsEventProgress.RewardsApplied);

    /// <summary>Whether the player has met the calibration and has not been told yet that it is over.</summary>
    public bool NeedShowCalibration
    {
        get => progress.GetCustomValue(TournamentsEventProgress.NeedShowCalibration, out var value) && !string.IsNullOrEmpty(value);
        set => SetCustomValue(TournamentsEventProgress.NeedShowCalibration, value ? id : "");
    }

    /// <summary>Whether the calibration screen or the leaderboards have been opened.</summary>
    public bool VisitedTournamentScreen
    {
        get => progress.VisitedTournamentScreen;
        set
        {
            if (progress.VisitedTournamentScreen == value) return;
            progress.VisitedTournamentScreen = value;
            Save();
        }
    }

    public bool VisitedLeaderboards
    {
        get => progress.VisitedLeaderboards;
        set
        {
            if (progress.VisitedLeaderboards == value) return;
            progress.VisitedLeaderboards = value;
            FitSeenRanks();
            Save();
        }
    }

    /// <summary>Takes the details of a tournament; <paramref name="isUpdated"/> says that they are fresh from the server.</summary>
    public void UpdateWithResponse(TournamentState state, TournamentResponseData info, bool isUpdated)
    {
        Apply(state, info, isUpdated);
        if (state is not (TournamentState.Pending or TournamentState.Active) || progress.NewTournamentEventSend) return;
        TournamentsAnalytics.NewTournament(Name, state == TournamentState.Active ? "active" : "wait");
        progress.NewTournamentEventSend = true;
        Save();
    }

    /// <summary>Takes the final result.</summary>
    public void UpdateWithResponse(TournamentResultResponseData result)
    {
        Apply(TournamentState.Finished, result, isUpdated: true);
        List<string> won = [.. (result.achievements ?? []).OfType<string>().Where(trophy => trophy != "")];
        if (won.Count > 0) Trophies = won;
    }

    /// <summary>Looks the won trophies up in a list; those that it lacks give no medal.</summary>
    public void UpdateWithTrophies(List<TrophyResponseData> trophies) => Achievements = [.. Trophies
        .Select(won => trophies.Find(trophy => trophy.id == won))
        .OfType<TrophyResponseData>()
        .Select(trophy => AchievementInfo.Create(FinishDate, trophy))
        .OrderByDescending(medal => medal.short_name, Alphabetically)];

    /// <summary>Counts a game that the server has not confirmed yet. Calibration games bring no points.</summary>
    public void AddPendingScore(int score)
    {
        if (RealtimeState != TournamentState.Active || score < 0) return;
        WaitingForUpdate = true;
        if (!IsCalibrated) return;
        progress.PendingScore += score;
        Save();
    }

    /// <summary>Returns the index of the player's row on a leaderboard, or -1.</summary>
    public int GetPlayerRank(int index) => At(ranks, index);

    /// <summary>Returns how many ranks the player rose in the last update; -1 when there is no such leaderboard.</summary>
    public int GetRankDelta(int index) => At(rankDeltas, index);

    /// <summary>Returns the rank that the player last saw on a leaderboard, or -1.</summary>
    public int GetSeenRank(int index) => At(progress.SeenPlayerRanks, index);

    /// <summary>Whether the rank on a leaderboard differs from the one last seen; an index outside the list asks about all.</summary>
    public bool LeaderboardProgressDiffers(int index)
    {
        var seen = progress.SeenPlayerRanks;
        if (!VisitedLeaderboards || seen.Count == 0 || ranks.Count == 0) return false;
        if (seen.Count != ranks.Count) return true;
        return index >= 0 && index < ranks.Count ? Differs(index) : Enumerable.Range(0, ranks.Count).Any(Differs);

        bool Differs(int board) => seen[board] >= 0 && seen[board] != ranks[board];
    }

    /// <summary>Remembers the present rank on a leaderboard as seen.</summary>
    public void OnLeaderboardVisited(int index)
    {
        if (!VisitedLeaderboards || index < 0 || index >= ranks.Count) return;
        FitSeenRanks();
        progress.SeenPlayerRanks[index] = ranks[index];
        Save();
    }

    /// <summary>Reports the first time that the banner shows this tournament.</summary>
    public void OnBannerShown()
    {
        if (IsBannerShown) return;
        TournamentsAnalytics.ShowBannerFirst(Name);
        SetCustomValue(TournamentsEventProgress.BannerShowed, "");
    }

    public void OnRewardsApplied() => SetCustomValue(TournamentsEventProgress.RewardsApplied, "");

    /// <summary>Reports the places and medals of a finished tournament to analytics, once.</summary>
    public void FinishTournament()
    {
        if (State != TournamentState.Finished || progress.FinishEventSend) return;
        var (sum, best) = (IsCalibrated ? Leaderboards.Count : 0) switch
        {
            0 => (Outcome.None, Outcome.None),
            1 => (Outcome.Of(Achievements.FirstOrDefault(), ranks[0] + 1), Outcome.None),
            _ => (OutcomeOn(total: true), OutcomeOn(total: false)),
        };
        TournamentsAnalytics.TournamentFinish(Name, sum.Medal, sum.Place, best.Medal, best.Place);
        progress.FinishEventSend = true;
        Save();
    }

    /// <summary>Deletes what is stored about this tournament.</summary>
    public void OnDestroyed() => collection.DeleteProgress<TournamentsEventProgress>(id);

    static int At(List<int> list, int index) => index >= 0 && index < list.Count ? list[index] : -1;

    void Apply(TournamentState state, TournamentResponseData info, bool isUpdated)
    {
        FinishDate = info.end_date;
        Silent = info.silent;
        Name = info.name;
        WaitingForUpdate = !isUpdated;
        State = state;
        ApplyCalibration(info.calibration);
        ApplyLeaderboards(info.leaderboards, isUpdated);

        var before = ranks;
        ranks = [.. Leaderboards.Select(board => board.PlayerRank)];
        rankDeltas = [.. ranks.Select((rank, board) => board < before.Count ? before[board] - rank : 0)];
    }

    void ApplyCalibration(CalibrationResponseData? calibration)
    {
        if (calibration == null)
        {
            CalibrationGamesLeft = DefaultCalibrationGames;
            return;
        }
        CalibrationGamesLeft = Math.Max(0, Math.Max(calibration.levels_left, calibration.games_left));
        if (!IsCalibrated) NeedShowCalibration = true;
        if (NeedShowCalibration && progress.InitialGamesToCalibrate == 0)
        {
            progress.InitialGamesToCalibrate = CalibrationGamesLeft;
            Save();
        }
        if (!IsCalibrated || progress.CalibrationEventSend) return;
        TournamentsAnalytics.TournamentCalibrationFinish(Name, progress.InitialGamesToCalibrate, calibration.score_group, calibration.timezone);
        progress.CalibrationEventSend = true;
        Save();
    }

    /// <summary>Leaderboards are ignored when one is empty, or when the player is not on the first.</summary>
    void ApplyLeaderboards(List<LeaderboardResponseData?>? received, bool isUpdated)
    {
        List<Leaderboard> boards = [.. (received ?? []).Select(Leaderboard.From).OrderByDescending(board => board.Title, Alphabetically)];
        if (boards is not [{ PlayerRank: >= 0 } first, ..] || boards.Exists(board => board.Rows.Count == 0)) return;
        Leaderboards = boards;
        TotalScore = first.Rows[first.PlayerRank].v;
        // Cached leaderboards cannot have counted the games that were played after they came.
        if (!isUpdated) return;
        progress.PendingScore = 0;
        Save();
    }

    /// <summary>Keeps one seen rank for each leaderboard, or the badge would never go away after their number has changed.</summary>
    void FitSeenRanks()
    {
        var seen = progress.SeenPlayerRanks;
        while (seen.Count < ranks.Count) seen.Add(-1);
        seen.RemoveRange(ranks.Count, seen.Count - ranks.Count);
    }

    /// <summary>The outcome on the leaderboard of total scores, or on the other one.</summary>
    Outcome OutcomeOn(bool total)
    {
        var place = Leaderboards.LastOrDefault(board => Fits(board.Title))?.PlayerRank + 1 ?? -1;
        return Outcome.Of(Achievements.LastOrDefault(medal => Fits(medal.short_name)), place);

        bool Fits(string? name) => (name ?? "").Contains("total", StringComparison.OrdinalIgnoreCase) == total;
    }

    void SetCustomValue(string key, string value)
    {
        if (progress.SetCustomValue(key, value)) Save();
    }

    void Save() => collection.SetProgress(id, progress);

    /// <summary>A medal and a place as analytics writes them.</summary>
    sealed record Outcome(string Medal, string Place)
    {
        public static Outcome None { get; } = new("", "");

        public static Outcome Of(AchievementInfo? won, int place) =>
            new(won?.medal.ToString().ToLowerInvariant() ?? "", place.ToString(CultureInfo.InvariantCulture));
    }
}
