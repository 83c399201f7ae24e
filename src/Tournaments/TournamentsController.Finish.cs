using Corvane.Awards;
using Corvane.Core;
using Corvane.Ui;
using static Corvane.Tournaments.TournamentsAnalytics;

namespace Corvane.Tournaments;

/// <summary>Ends a tournament: its medals go to the cabinet, the player is told, and the next one is asked for.</summary>
public sealed partial class TournamentsController
{
    /// <summary>The tournament whose result is complete, and waits only for its popup to be shown and closed.</summary>
    TournamentEvent? concluded;

    /// <summary>Opens a popup that was requested, if it is still due.</summary>
    public void ShowPendingPopUp(RequestedPopUpType type)
    {
        if (templates == null || CurrentTournament is not { Silent: false, IsCalibrated: true } tournament) return;
        if (type == RequestedPopUpType.EventFinished)
        {
            if (tournament == concluded) ShowResult(tournament, templates);
        }
        else if (tournament.NeedShowCalibration)
        {
            tournament.NeedShowCalibration = false;
            Windows.Open<TournamentsCalibrationFinishedPopUpVc>(isPopup: true);
        }
    }

    /// <summary>Ends the tournament, as the player closes its result.</summary>
    public void FinishPopUpClosed(string? tournamentName, PopupType popUp, CloseAction action)
    {
        TournamentScreenAction(tournamentName, popUp, action);
        EndTournament();
    }

    void OnTournamentFinished(TournamentResultResponseData result)
    {
        if (CurrentTournament is not { } tournament || tournament.Id != result.id) return;
        tournament.UpdateWithResponse(result);
        TournamentUpdated?.Invoke();
        tournament.UpdateWithTrophies(manager.GetTournamentTrophies(tournament.Id));
        if (tournament.Achievements.Count == tournament.Trophies.Count)
        {
            OnAchievementsLoaded(tournament);
            return;
        }
        // A trophy that even the fresh list lacks gives no medal, and must not keep the tournament from ending.
        manager.RequestTournamentTrophies(trophies =>
        {
            tournament.UpdateWithTrophies(trophies);
            if (tournament == CurrentTournament) OnAchievementsLoaded(tournament);
        });
    }

    void OnAchievementsLoaded(TournamentEvent tournament)
    {
        tournament.FinishTournament();
        if (!tournament.Silent && tournament.HasAchievements && !tournament.RewardsApplied)
        {
            ApplyRewards(tournament.Achievements);
            tournament.OnRewardsApplied();
        }

        var tookPart = tournament.HasAchievements || tournament.HasPoints || tournament.VisitedLeaderboards || tournament.IsOnLoadingScreen;
        if (tournament.Silent || !tournament.IsCalibrated || !tookPart)
        {
            EndTournament();
            return;
        }

        concluded = tournament;
        if (Windows.GetTop() is not { IsShown: true })
        {
            RequestShowPopUp?.Invoke(RequestedPopUpType.EventFinished);
            return;
        }
        if (Windows.IsTopPopup()) Windows.CloseTopmost(withOpenPrevious: true);
        ShowPendingPopUp(RequestedPopUpType.EventFinished);
    }

    void ShowResult(TournamentEvent tournament, TournamentsTemplates chosen)
    {
        string[] medals = [.. tournament.Achievements.Select(GetMedalResourceId).OfType<string>()];
        if (medals is [var medal])
        {
            Windows.Open<TournamentsFinishedWithAward, TournamentAwardPopUpSettings>(new(tournament, Placement, medal), isPopup: true);
        }
        else if (medals.Length > 1)
        {
            var pages = new SlidedPages([.. medals.Select((_, id) => new SlidedPages.TutorialPage(id, page => chosen.AwardPage(page)))]);
            Windows.Open<TournamentsFinishedWithAwards, TournamentAwardsPopUpSettings>(new(tournament, Placement, pages, medals), isPopup: true);
        }
        else if (!tournament.HasAchievements && IsWorthTelling(tournament))
        {
            Windows.Open<TournamentsNextTimePopUpVc, TournamentUISettings>(new(tournament, Placement), isPopup: true);
        }
        else
        {
            EndTournament();
            return;
        }
        manager.OpenResultScreen();
        manager.ClearTournamentData();
    }

    /// <summary>A player without a medal is told of the end after asking for it, or after taking part not long ago.</summary>
    bool IsWorthTelling(TournamentEvent tournament)
    {
        var isRecent = TimeNow - tournament.FinishDate <= settings.NextTimePopUpSkipInDays * TimeSpan.SecondsPerDay;
        return tournament.IsOnLoadingScreen || isRecent && (tournament.VisitedLeaderboards || tournament.HasPoints);
    }

    void EndTournament()
    {
        // A banner that shows the tournament unloads the content itself, when it has gone.
        var isHeldByBanner = IsBannerActive;
        manager.ClearTournamentData();
        manager.FinishCurrentTournament();
        if (!isHeldByBanner) UnloadResources();
    }

    void OnAchievementsRestored(List<AchievementsInfoResponseData> restored) =>
        ApplyRewards(restored.Where(medal => !medal.silent).Select(AchievementInfo.Create));

    void ApplyRewards(IEnumerable<AchievementInfo> achievements)
    {
        foreach (var won in achievements)
        {
            if (won.medal == TournamentTrophyType.None || string.IsNullOrEmpty(won.id) || GetMedalResourceId(won) is not { } picture) continue;
            ApplyReward?.Invoke(new AwardEvent
            {
                award_type = AwardType.Event,
                id = won.id,
                localization_key = "tournaments_award_key",
                resource_id = picture,
                received_timestamp = won.claimed_date.ToSecondsPrecision(),
                state = AwardState.Accepted,
                EventState = AwardEventState.Collected,
                EventType = AwardEventType.Tournaments,
            });
        }
    }

    /// <summary>Returns the content id of a medal's picture: its own, or else one from the settings; null when there is none.</summary>
    string? GetMedalResourceId(AchievementInfo won)
    {
        if (!string.IsNullOrEmpty(won.tamlo_id)) return won.tamlo_id;
        return won.medal != TournamentTrophyType.None && settings.GetAwardSpriteByType(won.medal, won.short_name) is { Length: > 0 } custom ? custom : null;
    }
}
