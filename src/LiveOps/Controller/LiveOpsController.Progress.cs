/*
 * Keeps the stored records of events and carries them between two stores. The common progress,
 * held by the history, names the current event and lists the finished ones, while each event's own
 * records lie in the progress collection under its id. Values and merges for the current event go
 * through the event object; those for other events go straight to the collection. GetSyncData
 * fills another store, and MergeSyncData reads one back: first the common progress, then the event
 * that the other store names as current. Whatever touches the common progress throws until
 * Initialize has run.
 */
using System.Globalization;
using Corvane.Core;

namespace Corvane.LiveOps;

// The stored progress, and its exchange with another copy of the game.
public sealed partial class LiveOpsController
{
    ILiveOpsProgressCollection Collection => data.ProgressCollection;

    /// <exception cref="LiveOpsException">The module has not started.</exception>
    LiveOpsCommonProgress CommonProgress => hasBegun ? history.Progress : throw new LiveOpsException(LiveOpsException.NotInitialized);

    /// <summary>Stores the records of an earlier implementation as the module's own, unless it has some already.</summary>
    public static void MigrateToLumoLiveOps(
        IDataProvider dataProvider, ILiveOpsProgressCollection progressCollection, LiveOpsCommonProgress previousProgress,
        LiveOpsEventProgress? currentEventProgress, LiveOpsPostcardLevelsProgress? currentPostcardProgress, MapProgress? currentMapProgress)
    {
        // A stored common progress marks the migration as done, so a later call changes nothing.
        if (dataProvider.GetValue<LiveOpsCommonProgress?>(LiveOpsCommonProgress.Key, null) != null) return;
        dataProvider.SetValue(LiveOpsCommonProgress.Key, previousProgress);
        var id = previousProgress.CurrentEventId;
        // Without a current event, as with id -1, only the common progress is carried over.
        if (id < 1) return;
        if (currentEventProgress != null) progressCollection.SetProgress(id, currentEventProgress);
        if (currentPostcardProgress != null) progressCollection.SetProgress(id, currentPostcardProgress);
        if (currentMapProgress != null) progressCollection.SetProgress(id, currentMapProgress);
    }

    /// <summary>
    /// Reads the collection even for the current event, whose record in use is
    /// CurrentEvent.Progress.
    /// </summary>
    public LiveOpsEventProgress? GetProgress(int eventId) => Collection.GetProgress<LiveOpsEventProgress>(eventId);

    /// <summary>Stores a value with any event; returns whether it is a new one.</summary>
    public bool SetCustomValue(int eventId, string key, string? value = "")
    {
        if (CurrentEvent is { } ev && ev.Id == eventId) return ev.SetCustomValue(key, value);
        // An event without a record gets a new one, which is stored only if the value proves to be
        // new.
        var progress = GetProgress(eventId) ?? new() { EventId = eventId.ToString(CultureInfo.InvariantCulture) };
        if (!progress.SetCustomValue(key, value)) return false;
        Collection.SetProgress(eventId, progress);
        return true;
    }

    public bool GetCustomValue(int eventId, string key, out string? value)
    {
        // Set first, because without a record the last line never reaches the call that fills it.
        value = null;
        var progress = eventId == CurrentEventId ? CurrentEvent?.Progress : GetProgress(eventId);
        return progress != null && progress.GetCustomValue(key, out value);
    }

    public bool IsTutorialCompleted(LiveOpsEventType eventType) => CommonProgress.FinishedTutorials.Contains(eventType);

    public void CompleteTutorial(LiveOpsEventType eventType)
    {
        // The check keeps each type in the list once, however often its tutorial is completed.
        if (!IsTutorialCompleted(eventType)) CommonProgress.FinishedTutorials.Add(eventType);
        history.Save();
    }

    public LiveOpsEventState GetStartEventState() => CommonProgress.StartEventState;

    /// <summary>Returns the ids of the finished events in the order in which they finished.</summary>
    public List<int> GetFinishedEvents() => CommonProgress.FinishedEvents.ConvertAll(finished => finished.Id);

    /// <summary>Returns the events that finished in a state; all for <see cref="LiveOpsEventState.Idle"/>.</summary>
    public List<LiveOpsFinishedEvent> GetFinishedEvents(LiveOpsEventState state) =>
        CommonProgress.FinishedEvents.FindAll(finished => state == LiveOpsEventState.Idle || finished.State == state);

    /// <inheritdoc cref="LiveOpsEventSelector.GetEarnedAwards"/>
    public IEnumerable<(int EventId, LiveOpsRewardItem Award)> GetEarnedAwards(Predicate<int> isWanted) => selector.GetEarnedAwards(isWanted);

    /// <summary>Copies the common progress, the current event's record and its postcards into another store.</summary>
    public void GetSyncData(IDataProvider syncDataProvider, ILiveOpsProgressCollection syncProgressCollection)
    {
        syncDataProvider.SetValue(LiveOpsCommonProgress.Key, CommonProgress);
        var id = CurrentEventId;
        if (id == -1) return;
        if (GetProgress(id) is { } progress)
        {
            // The record must name the event by the same culture-independent text that serves as
            // its key.
            progress.EventId = id.ToString(CultureInfo.InvariantCulture);
            syncProgressCollection.SetProgress(id, progress);
        }
        if (Collection.GetProgress<LiveOpsPostcardLevelsProgress>(id) is { } postcards) syncProgressCollection.SetProgress(id, postcards);
    }

    /// <summary>Takes whatever another store has got further with.</summary>
    public void MergeSyncData(IDataProvider syncDataProvider, ILiveOpsProgressCollection syncProgressCollection)
    {
        if (syncDataProvider.GetValue<LiveOpsCommonProgress?>(LiveOpsCommonProgress.Key, null) is not { } sync) return;
        var own = CommonProgress;
        own.InstallDateLong = Math.Min(own.InstallDateLong, sync.InstallDateLong);
        // Own [A] and the other store's [A, B] give [A, B].
        own.FinishedTutorials = [.. own.FinishedTutorials.Union(sync.FinishedTutorials)];
        // The filter runs lazily, so each entry is checked after the earlier ones have been added.
        foreach (var finished in sync.FinishedEvents.Where(finished => !own.IsEventFinished(finished.Id)))
        {
            own.FinishedEvents.Add(finished);
            if (finished.Id != CurrentEventId) continue;
            // Finishing clears the current event, and the update then looks for the next one.
            // CurrentEventId is read again for each remaining entry.
            SetEventFinished();
            UpdateState(allowFinish: false);
        }
        // One save covers the install date, the tutorials and the finished events.
        history.Save();
        if (sync.CurrentEventId > 0) MergeEvent(sync.CurrentEventId, syncProgressCollection);
    }

    void MergeEvent(int id, ILiveOpsProgressCollection sync)
    {
        if (sync.GetProgress<LiveOpsEventProgress>(id) is not { } progress) return;
        // An initialized event merges by itself; one that is still loading is merged in the
        // collection, like any other.
        if (CurrentEvent is { IsInitialized: true } ev && ev.Id == id)
        {
            ev.Merge(sync, progress);
            return;
        }
        MergeStored(progress, own => own.Merge(progress));
        // Map progress is looked for only when the other store has no postcards for this id.
        if (sync.GetProgress<LiveOpsPostcardLevelsProgress>(id) is { } postcards) MergeStored(postcards, own => own.Merge(postcards));
        else if (sync.GetProgress<MapProgress>(id) is { } map) MergeStored(map, own => own.Merge(map));

        void MergeStored<T>(T other, Func<T, bool> merge) where T : class
        {
            var own = Collection.GetProgress<T>(id);
            // Without an own record the other is stored as it is; otherwise the own one is written
            // back only if its merge returned true.
            if (own == null || merge(own)) Collection.SetProgress(id, own ?? other);
        }
    }
}
