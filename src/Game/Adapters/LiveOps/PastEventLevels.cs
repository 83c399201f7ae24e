using Corvane.Game.Session;
using Corvane.LiveOps;
using Corvane.Stages;

namespace Corvane.Game.Adapters;

/// <summary>Deletes the saved levels of events that are over, which nobody can open any more.</summary>
public static class PastEventLevels
{
    public static void Delete(LiveOpsController liveOps, ILiveOpsProgressCollection progress, Preferences preferences)
    {
        var finished = liveOps.GetFinishedEvents();
        var open = (liveOps.Config?.content ?? []).FindAll(ev => !finished.Contains(ev.id));
        var past = preferences.Keys
            .Where(key => GameSaveKeyProvider.GetLevelPackId(key) is { } pack && !open.Exists(ev => ev.level_pack?.id == pack))
            .ToList();
        // After starts with a wrong clock the list may lack the event that is running.
        if (past.Count > 0 && !progress.GetAll<LiveOpsEventProgress>().Any(IsRunningUnlisted)) past.ForEach(preferences.Delete);

        bool IsRunningUnlisted(LiveOpsEventProgress? ev) =>
            ev is { State: LiveOpsEventState.Started }
            && !liveOps.IsUiTimeFinished(ev.FinishTimeLong.FromLiveopsLong())
            && !open.Exists(listed => $"{listed.id}" == ev.EventId);
    }
}
