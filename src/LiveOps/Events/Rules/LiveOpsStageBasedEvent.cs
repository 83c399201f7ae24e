using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>An event whose levels are grouped in stages, with rewards at certain numbers of complete levels.</summary>
public abstract class LiveOpsStageBasedEvent(LiveOpsEvent parent, LiveOpsEventInitializationData data, LiveOpsStageBasedProgress empty) : ILiveOpsImplementation
{
    /// <summary>Progress values closer than this are the same.</summary>
    public const float Epsilon = 1e-6f;

    List<LiveOpsLevel>[] stages = [];

    /// <summary>Raised with a level whose progress changed.</summary>
    public event Action<LiveOpsLevel>? ProgressChanged;

    /// <summary>Whether the level pack has been read; until then there are no levels.</summary>
    public bool IsInitialized { get; private set; }

    public LiveOpsStageBasedProgress LevelsProgress { get; private set; } = empty;

    public Type ProgressType => LevelsProgress.GetType();

    public int StagesCount => stages.Length;

    /// <summary>-1 until the level pack has been read.</summary>
    public int IncompleteLevels => IsInitialized ? Levels.Count - CompleteLevels : -1;

    public int CompletePercent => IsInitialized ? CompleteLevels * 100 / Levels.Count : 0;

    protected LiveOpsEvent Parent => parent;

    protected List<LiveOpsLevel> Levels => LevelsProgress.Levels;

    int CompleteLevels => Levels.Count(IsComplete);

    public bool Initialize([NotNullWhen(false)] out string? error)
    {
        if (!ReadSequence(out var sequence, out error)) return false;
        var version = data.ResourceManager.GetResourceVersion(new(LiveOpsResourceType.LevelsPack, parent.LevelPackId));
        if (GetSavedProgress(data.ProgressCollection) is { Levels.Count: > 0 } saved) LevelsProgress = saved;
        if (LevelsProgress.Version != version || !Mirrors(sequence)) Rebuild(sequence, version);

        stages = [.. Enumerable.Range(0, Levels.Max(level => level.Stage) + 1).Select(stage => Levels.FindAll(level => level.Stage == stage))];
        IsInitialized = true;
        return true;
    }

    /// <summary>Returns the levels of a stage, or null when there is no such stage.</summary>
    public IReadOnlyList<LiveOpsLevel>? GetLevels(int stage) => stages.ElementAtOrDefault(stage);

    /// <summary>Returns the number of levels from the first stage up to and including one.</summary>
    public int GetLevelsSum(int includeStages) => Levels.Count(level => level.Stage <= includeStages);

    public LiveOpsLevel? FindLevel(string levelId) => Levels.Find(level => level.LevelId == levelId);

    public bool IsLastChance() => !parent.IsCustomValue(LiveOpsEventProgress.LastLevel);

    public bool CheckWinCondition() => IncompleteLevels == 0;

    public bool SetLevelProgress(string levelId, float progress)
    {
        if (FindLevel(levelId) is not { } level)
        {
            LiveOpsLog.LogWarning("No level progress for levelId: " + levelId);
            return false;
        }
        if (progress >= 1) parent.Progress.SetCustomValue(LiveOpsEventProgress.HasDoneLevels);
        progress = Math.Clamp(progress, 0, 1);
        // Playing a complete level again must neither undo it nor pay its reward twice.
        if (IsComplete(level) || float.IsNaN(progress) || MathF.Abs(level.Progress - progress) < Epsilon) return false;

        level.Progress = progress;
        level.State = 1 - progress < Epsilon ? LiveOpsLevelState.Complete : LiveOpsLevelState.Played;
        if (IsComplete(level)) OnLevelComplete(level);
        SaveEventProgress(data.ProgressCollection);
        OnLevelProgressChanged(level);
        // A reward stores the event's record by itself.
        return IsComplete(level) && !parent.ApplyReward();
    }

    public List<LiveOpsRewardItem>? GetAvailableReward() => GetAvailableReward(CompleteLevels);

    public List<LiveOpsRewardItem>? GetAvailableReward(int completeLevels)
    {
        var due = LevelsProgress.Rewards.FindAll(reward => reward.level == completeLevels);
        return due.Count == 0 ? null : [.. due.Select(reward => ToItem(reward, completeLevels)).OfType<LiveOpsRewardItem>()];
    }

    /// <summary>Returns the earned awards whose ids are wanted. The stored record tells them, even when the event is over and its packs are gone.</summary>
    public IEnumerable<LiveOpsRewardItem> GetEarnedAwards(Predicate<int> isWanted)
    {
        if (!IsInitialized) LevelsProgress = GetSavedProgress(data.ProgressCollection) ?? LevelsProgress;
        return LevelsProgress.Rewards
            .Where(reward => reward.type == LiveOpsSequenceReward.Award && reward.level <= CompleteLevels)
            .Where(reward => parent.Config.GetAward(reward.value) is { } award && isWanted(award.id))
            .Select(reward => ToAward(reward.value, reward.level));
    }

    public bool OnMerge(ILiveOpsProgressCollection syncCollection)
    {
        if (!LevelsProgress.Merge(GetSavedProgress(syncCollection))) return false;
        OnLevelsReplaced();
        SaveEventProgress(data.ProgressCollection);
        return true;
    }

    protected abstract LiveOpsStageBasedProgress? GetSavedProgress(ILiveOpsProgressCollection collection);

    protected abstract void SaveEventProgress(ILiveOpsProgressCollection collection);

    /// <summary>The state of levels that are new to the player.</summary>
    protected abstract LiveOpsLevelState InitialState { get; }

    /// <summary>Returns the kind and the look of an award, from what the configuration says of it.</summary>
    protected abstract (LiveOpsRewardType Type, LiveOpsGraphicReward Graphic) GetAwardItem(LiveOpsGraphicReward graphic, int completeLevels);

    protected virtual void OnLevelComplete(LiveOpsLevel level)
    {
        if (!stages[level.Stage].TrueForAll(IsComplete)) return;
        data.Analytics.LiveOpsStageFinish(parent);
        parent.Progress.EventStage = level.Stage + 1;
    }

    protected void OnLevelProgressChanged(LiveOpsLevel level) => ProgressChanged.Raise(level);

    /// <summary>Makes sure that play can go on after a new pack or a merge has changed the levels.</summary>
    void OnLevelsReplaced()
    {
        if (Levels.Find(level => !IsComplete(level)) is not { } next) return;
        if (next.State == LiveOpsLevelState.Locked) next.State = LiveOpsLevelState.Unlocked;
        parent.Progress.EventStage = next.Stage;
    }

    static bool IsComplete(LiveOpsLevel level) => level.State == LiveOpsLevelState.Complete;

    /// <summary>Whether the record has a pack's levels and rewards. One that was salvaged may lack some.</summary>
    bool Mirrors(LiveOpsSequence sequence) =>
        Levels.Select(level => new LiveOpsSequenceLevel(level.Stage, level.Difficulty, level.LevelId)).SequenceEqual(sequence.Levels)
        && Levels.Select(level => level.LevelNum).SequenceEqual(Enumerable.Range(1, Levels.Count))
        && LevelsProgress.Rewards.SequenceEqual(sequence.Rewards);

    /// <summary>Takes the levels and rewards of a pack, and keeps the progress of the levels that were there before.</summary>
    void Rebuild(LiveOpsSequence sequence, string? version)
    {
        LevelsProgress.Levels = [.. sequence.Levels.Select(ToLevel)];
        LevelsProgress.Rewards = [.. sequence.Rewards];
        LevelsProgress.Version = version;
        OnLevelsReplaced();
        SaveEventProgress(data.ProgressCollection);
        data.ProgressCollection.SetProgress(parent.Id, parent.Progress);

        LiveOpsLevel ToLevel(LiveOpsSequenceLevel level, int index)
        {
            var old = FindLevel(level.Id);
            return new()
            {
                Stage = level.S,
                Difficulty = level.D,
                LevelId = level.Id,
                LevelNum = index + 1,
                State = old?.State ?? InitialState,
                Progress = old?.Progress ?? 0,
                ProgressData = old?.ProgressData,
            };
        }
    }

    bool ReadSequence([NotNullWhen(true)] out LiveOpsSequence? sequence, [NotNullWhen(false)] out string? error)
    {
        sequence = null;
        var segment = parent.SegmentId;
        var text = ReadEntry(segment);
        if (text == "" && segment != 0)
        {
            text = ReadEntry(0);
            if (text != "") parent.SetSegment(0);
        }
        if (text == "")
        {
            error = $"no_segment_{segment}_and_0";
            return false;
        }

        if (!data.JsonProvider.TryFromJson(text, out sequence, out _))
        {
            error = "LiveOpsSequence_parsing";
            return false;
        }
        error = sequence?.IsValid() == true ? null : nameof(LiveOpsSequence);
        return error == null;

        string ReadEntry(int forSegment) =>
            data.ResourceManager.LoadQzrString(LiveOpsSequence.EntryName(forSegment), parent.LevelPackId, LiveOpsResourceType.LevelsPack);
    }

    LiveOpsRewardItem? ToItem(LiveOpsSequenceReward reward, int completeLevels)
    {
        if (reward.type == LiveOpsSequenceReward.Award) return ToAward(reward.value, completeLevels);
        if (Enum.TryParse<LiveOpsRewardType>(reward.type, ignoreCase: true, out var type) && Enum.IsDefined(type))
            return new(-1, type, reward.value.ToString(CultureInfo.InvariantCulture));

        LiveOpsLog.LogError($"Wrong reward type. Event: {parent.Id} reward: {reward.type} ");
        return null;
    }

    LiveOpsRewardItem ToAward(int index, int completeLevels)
    {
        var config = parent.Config;
        var award = config.GetAward(index);
        if (award == null) LiveOpsLog.LogError($"No award in config. Event: {parent.Id} Award: {index} ");

        var (type, graphic) = GetAwardItem(new()
        {
            RewardValue = (RewardValue)(index + 1),
            LocalPrefix = config.local_prefix,
            Name = award?.name ?? index.ToString(CultureInfo.InvariantCulture),
            PackId = config.custom_awards?.id ?? -1,
            ResourceType = LiveOpsResourceType.CustomReward,
            InPackType = config.custom_awards?.in_pack_type ?? QzrTextureType.Standard,
        }, completeLevels);
        return new(award?.id ?? -1, type, data.JsonProvider.ToJson(graphic));
    }
}

/// <summary>A stage-based event that stores its levels as a <typeparamref name="T"/>.</summary>
public abstract class LiveOpsStageBasedEvent<T>(LiveOpsEvent parent, LiveOpsEventInitializationData data) : LiveOpsStageBasedEvent(parent, data, new T())
    where T : LiveOpsStageBasedProgress, new()
{
    public T LevelsProgressGeneric => (T)LevelsProgress;

    protected override LiveOpsStageBasedProgress? GetSavedProgress(ILiveOpsProgressCollection collection) => collection.GetProgress<T>(Parent.Id);

    protected override void SaveEventProgress(ILiveOpsProgressCollection collection) => collection.SetProgress(Parent.Id, LevelsProgressGeneric);
}
