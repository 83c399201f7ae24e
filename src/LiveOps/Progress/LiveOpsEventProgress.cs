using System.Globalization;

namespace Corvane.LiveOps;

/// <summary>A custom value of an event; a marker counts by being there, whatever its value.</summary>
public sealed record LiveOpsProgressKeyValue(string Key, string? Value);

/// <summary>The stored record of one event. Times are in the form of <see cref="LiveOpsTimeManager"/>, and 0 until they are known.</summary>
public sealed class LiveOpsEventProgress
{
    /// <summary>Marks that the event's tutorial was shown.</summary>
    public const string Tutorial = "Tutorial";

    /// <summary>Marks that the event is listed among the finished ones.</summary>
    public const string Finished = "Finished";

    /// <summary>Marks that the event screen was opened.</summary>
    public const string GeScreen = "GeScreen";

    public const string HasDoneLevels = "HasDoneLevels";

    /// <summary>Marks that the last chance, a level still being played at the end, is used up.</summary>
    public const string LastLevel = "LastLevel";

    /// <summary>Marks that the event was accepted as the player's first one.</summary>
    public const string StartEvent = "StartEvent";

    public const string BannerShown = "BannerShowed";

    /// <summary>Marks that the event was ready to be played at least once.</summary>
    public const string WasInitialized = "WasInitialized";

    public string? EventId { get; set; }

    public LiveOpsEventState State { get; set; }

    /// <summary>What the start conditions ask for.</summary>
    public LiveopsEventConditionsMeta? Target { get; set; }

    /// <summary>How far the player has got with the start conditions.</summary>
    public LiveopsEventConditionsMeta Current { get; set; } = new();

    /// <summary>The number of finished stages, which is the index of the one being played.</summary>
    public int EventStage { get; set; }

    public long StartTimeLong { get; set; }

    /// <summary>The scheduled end.</summary>
    public long FinishTimeLong { get; set; }

    /// <summary>When the event was won, or else its scheduled end.</summary>
    public long ActualFinishTimeLong { get; set; }

    public List<LiveOpsProgressKeyValue> CustomValues { get; set; } = [];

    /// <summary>The last rewards that were granted and not shown yet.</summary>
    public List<LiveOpsRewardItem>? NotVisitedReward { get; set; }

    public List<string> CompletedOnBoardingSteps { get; set; } = [];

    /// <summary>The variant of the level pack that the player got at the start; 0 for the common one.</summary>
    public int Segment { get; set; }

    public static LiveOpsEventProgress GetStartProgress(LiveOpsEventConfig config) =>
        new() { EventId = config.id.ToString(CultureInfo.InvariantCulture), Target = config.GetConditionsMeta() };

    public bool IsCustomValue(string key) => GetCustomValue(key, out _);

    public bool GetCustomValue(string key, out string? value)
    {
        var index = IndexOf(key);
        value = index < 0 ? null : CustomValues[index].Value;
        return index >= 0;
    }

    /// <summary>Returns whether the record changed.</summary>
    public bool SetCustomValue(string key, string? value = null)
    {
        var index = IndexOf(key);
        if (index < 0) CustomValues.Add(new(key, value));
        else if (CustomValues[index].Value != value) CustomValues[index] = new(key, value);
        else return false;
        return true;
    }

    /// <summary>Takes whatever another copy of the game has got further with; returns whether the record changed.</summary>
    public bool Merge(LiveOpsEventProgress? sync)
    {
        if (sync == null) return false;
        var before = Extent();
        if (sync.State > State) State = sync.State;
        foreach (var pair in sync.CustomValues)
            if (!IsCustomValue(pair.Key))
                CustomValues.Add(pair);
        StartTimeLong = Math.Max(StartTimeLong, sync.StartTimeLong);
        FinishTimeLong = Math.Max(FinishTimeLong, sync.FinishTimeLong);
        if (sync.EventStage > EventStage)
        {
            EventStage = sync.EventStage;
            NotVisitedReward = sync.NotVisitedReward ?? NotVisitedReward;
        }
        if (sync.CompletedOnBoardingSteps.Count > CompletedOnBoardingSteps.Count) CompletedOnBoardingSteps = sync.CompletedOnBoardingSteps;
        return Extent() != before;

        (LiveOpsEventState, int, long, long, int, int) Extent() =>
            (State, CustomValues.Count, StartTimeLong, FinishTimeLong, EventStage, CompletedOnBoardingSteps.Count);
    }

    int IndexOf(string key)
    {
        ArgumentException.ThrowIfNullOrEmpty(key);
        return CustomValues.FindIndex(pair => pair.Key == key);
    }
}
