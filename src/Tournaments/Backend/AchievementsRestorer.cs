/*
 * Hands earlier medals to the restored callback, filled in from the trophy list where needed.
 * Restore gets the achievements, then the trophies if some medal is not version 2, and Finish
 * delivers them and stores a flag that stops later runs. Until then the two caches hold the
 * progress, so a retry requests only what is missing.
 */
using static Corvane.Tournaments.TournamentsConstants;

namespace Corvane.Tournaments;

/// <summary>Fetches the medals that the player won before this installation, once for each player.</summary>
sealed class AchievementsRestorer(BackendServices services, Action<List<AchievementsInfoResponseData>> restored)
{
    const string RestoredKey = "TournamentsAchievementsRestored";

    readonly BackendCachingController<AchievementsResponseData> achievements = new(EndPointAchievements, DataSaveAchievements, services);
    readonly BackendTrophiesController trophies = new(EndPointTrophies, DataSaveTrophies, services);
    bool isRunning;

    /// <summary>
    /// Empty without an answer; OfType also drops null entries.
    /// </summary>
    List<AchievementsInfoResponseData> Won => [.. (achievements.Info?.items ?? []).OfType<AchievementsInfoResponseData>()];

    /// <summary>Goes on where the last attempt failed.</summary>
    public void Restore(string token)
    {
        if (isRunning || services.Store.GetValue(RestoredKey, false)) return;
        isRunning = true;
        if (achievements.Info?.items != null) OnAchievements(true);
        else achievements.Request(token, OnAchievements);

        void OnAchievements(bool success)
        {
            // With no medals TrueForAll is true, so no trophies are requested.
            var needsTrophies = success && !Won.TrueForAll(medal => medal.IsVersion2) && trophies.Info?.items == null;
            if (needsTrophies) trophies.TrophyRequest(token, Finish);
            else Finish(success);
        }
    }

    /// <summary>Starts over for another player.</summary>
    public void Reset()
    {
        services.Store.SetValue(RestoredKey, false);
        ClearCaches();
    }

    void Finish(bool success)
    {
        isRunning = false;
        // Leaves flag and caches untouched, so the next Restore can resume.
        if (!success || achievements.Info?.items == null) return;
        var described = trophies.Info?.GetDescribed() ?? [];
        restored([.. Won.Select(medal => Describe(medal, described))]);
        // Set only after the callback returns; if that throws, the medals are delivered again next
        // time.
        services.Store.SetValue(RestoredKey, true);
        ClearCaches();
    }

    /// <summary>
    /// Matches by trophy id. A medal without a reference, a match or metadata stays unchanged;
    /// silent comes from the medal's own reference, not the list.
    /// </summary>
    static AchievementsInfoResponseData Describe(AchievementsInfoResponseData medal, List<TrophyResponseData> described) =>
        medal.trophy is { } reference && described.Find(trophy => trophy.id == reference.id) is { metadata: { } metadata } found
            ? medal with { medal = metadata.medal, short_name = metadata.short_name, tamlo_id = found.tamlo_id, silent = reference.silent }
            : medal;

    void ClearCaches()
    {
        achievements.ClearCache();
        trophies.ClearCache();
    }
}
