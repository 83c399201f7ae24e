/*
 * Keeps the player's cups, event awards and achievements in one data object, read from the store
 * at construction and written back whole under one key. The awards manager calls Upgrade first and
 * then passes the adapters' changes to the three On...Changed methods, which find or add the
 * award, save, and recount the new ones. The getters filter, group and sort that data afresh on
 * each call. AwardPackages shares the object for its package records and calls Save itself after
 * changing them.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>The player's awards: takes changes in, counts the new ones, and saves after each change.</summary>
public sealed class AwardsCabinet(IDataProvider store, AwardsManagerSettings settings)
{
    const string DataKey = "AwardsManager.Data";

    static readonly Version ModuleVersion = new(1, 2, 3, 1);

    /// <summary>Before this version cups had local pictures, and event awards had no type.</summary>
    static readonly Version FirstWithResourceIds = new(1, 2, 0);

    /// <summary>
    /// The order here is the order in which GetAllTabs returns the tabs.
    /// </summary>
    static readonly (AwardsTabType Tab, ActiveOptions Option)[] Tabs =
    [
        (AwardsTabType.Challenges, ActiveOptions.Challenges),
        (AwardsTabType.Events, ActiveOptions.Events),
        (AwardsTabType.Achievements, ActiveOptions.Achievements),
    ];

    /// <summary>Raised when the number of new awards has changed.</summary>
    public event Action? UnwatchedCountChanged;

    /// <summary>
    /// Read once; if the store has nothing under the key, the cabinet starts empty.
    /// </summary>
    internal AwardsManagerData Data { get; } = store.GetValue<AwardsManagerData?>(DataKey, null) ?? new();

    public ActiveOptions GetOptions() => Data.Options;

    public void SetOptions(ActiveOptions options)
    {
        if (Data.Options == options) return;
        Data.Options = options;
        Save();
    }

    public List<AwardsTabType> GetAllTabs()
    {
        List<AwardsTabType> shown = [];
        foreach (var (tab, option) in Tabs)
            if (Data.Options.HasFlag(option)) shown.Add(tab);
        return shown;
    }

    /// <summary>Returns the tabs in their order, each with its number of new awards.</summary>
    public OrderedDictionary<AwardsTabType, int> GetAllTabsWithCount() =>
        new(GetAllTabs().Select(tab => KeyValuePair.Create(tab, GetUnwatchedCountByTab(tab))));

    /// <summary>
    /// With badges switched off the count is 0, even if some awards are new.
    /// </summary>
    public int GetUnwatchedCountByTab(AwardsTabType tab) => settings.ShowNewAwardsBadges ? AwardsOf(tab).Count(award => award.IsNew) : 0;

    public int GetTotalUnwatched() => Tabs.Sum(tab => GetUnwatchedCountByTab(tab.Tab));

    /// <summary>Counts the new awards, and raises <see cref="UnwatchedCountChanged"/> if their number has changed.</summary>
    public void CheckUnwatched()
    {
        // The last total is stored with the data, so a restart with the same number raises
        // nothing. It is updated before the event, so a handler that calls this method again
        // returns at once instead of looping.
        var total = GetTotalUnwatched();
        if (total == Data.TotalUnwatched) return;
        Data.TotalUnwatched = total;
        Save();
        UnwatchedCountChanged?.Invoke();
    }

    /// <summary>Marks the new awards of a tab as seen.</summary>
    public void SetTabWatched(AwardsTabType tab)
    {
        // Doesn't look at the badge setting, so awards are marked even while their count shows as
        // 0. If none is new, nothing is saved.
        var seen = AwardsOf(tab).Where(award => award.IsNew).ToList();
        if (seen.Count == 0) return;
        foreach (var award in seen) award.is_watched = true;
        SaveAndCount();
    }

    /// <summary>Returns the cups that are not hidden, by year.</summary>
    public Dictionary<int, List<AwardChallenge>> GetChallengesAwardsDictionary() =>
        Data.MedalsChallenges.Where(cup => !cup.IsHidden).GroupBy(cup => cup.Year).ToDictionary(year => year.Key, year => year.ToList());

    public bool HasCollectedEventAwards() => Data.MedalsEvents.Exists(award => award.state == AwardState.Accepted);

    /// <summary>Returns the accepted event awards, the oldest first.</summary>
    public List<AwardEvent> GetCollectedEventAwards() =>
        [.. Data.MedalsEvents.Where(award => award.state == AwardState.Accepted).OrderBy(award => award.received_timestamp)];

    public void ClearEventAwardsByType(params AwardEventType[] types)
    {
        // Writes to the store only if something was removed; a call without types removes nothing.
        if (Data.MedalsEvents.RemoveAll(award => types.Contains(award.EventType)) > 0) Save();
    }

    /// <summary>Returns the achievements by category, in the categories' order.</summary>
    public OrderedDictionary<AchievementCategory, List<AwardAchievement>> GetAchievementsAwardsDictionary() => new(Data.MedalsAchievements
        .GroupBy(award => award.Category)
        .OrderBy(category => category.Key.OrderIndex)
        .Select(category => KeyValuePair.Create(category.Key, category.ToList())));

    /// <summary>Returns the stacks of achievements, in the order of their oldest awards.</summary>
    public List<AwardAchievementStacked> GetAchievementsStacks() =>
    [
        .. Data.MedalsAchievements
            .OrderBy(award => award.received_timestamp)
            .GroupBy(award => award.stack_id)
            .Select(stack => new AwardAchievementStacked(stack.Key, stack)),
    ];

    /// <summary>Brings a new or older cabinet up to this version.</summary>
    internal void Upgrade()
    {
        // A salvaged cup may have lost its date. The calendar reports its month again.
        Data.MedalsChallenges.RemoveAll(cup => cup is { Month: < 1 or > 12 } or { Year: < 1 });
        if (Data.Version != ModuleVersion)
        {
            // Version parts compare as numbers: a cabinet at 1.1.9 gets the ids and types, while
            // one at 1.2.0 only has its version number replaced.
            if (Data.Version < FirstWithResourceIds) AddResourceIdsAndTypes();
            Data.Version = ModuleVersion;
            Save();
        }
        // None counts as not chosen yet, so the tabs from the settings are taken and saved.
        if (Data.Options == ActiveOptions.None) SetOptions(settings.Options);
    }

    internal void OnChallengeAwardProgressChanged(int year, int month, int progress)
    {
        // Throws for a month outside 1 to 12, so the adapter must report real dates.
        var days = DateTime.DaysInMonth(year, month);
        // Without the cap an excess would miss the equality test for a full cup. For February 2025
        // a progress of 30 becomes 28, which equals the required value, and the cup is accepted.
        progress = Math.Min(progress, days);
        var cup = Data.MedalsChallenges.Find(known => known.Year == year && known.Month == month);
        // A repeated report ends here, so it neither saves nor moves the time of receipt. A month
        // without a cup goes on even at progress 0, because null equals no number, and gets a
        // locked cup.
        if (cup?.CurrentValue == progress) return;
        if (cup == null)
        {
            cup = NewCup(year, month, days);
            Data.MedalsChallenges.Add(cup);
        }
        cup.CurrentValue = progress;
        cup.MoveTo(progress == cup.RequiredValue ? AwardState.Accepted : AwardState.Locked);
        if (cup.state == AwardState.Accepted) cup.received_timestamp = Stage.Current.Time.Now.ToSecondsPrecision();
        SaveAndCount();
    }

    internal void OnEventAwardChanged(AwardEvent award)
    {
        if (Data.MedalsEvents.Find(known => known.id == award.id) is { } stored)
        {
            // The stored object stays and takes only these values from the report, so what else
            // the cabinet knows of the award isn't overwritten by it.
            stored.EventState = award.EventState;
            stored.EventType = award.EventType;
            stored.MoveTo(award.state);
        }
        else
        {
            // The adapter's own object is kept, not a copy, so a later change to it also changes
            // the cabinet.
            Data.MedalsEvents.Add(award);
        }
        SaveAndCount();
    }

    internal void OnAchievementAwardChanged(AwardAchievement award)
    {
        // Both ids must match, so the same award id in two stacks makes two entries.
        if (Data.MedalsAchievements.Find(known => known.id == award.id && known.stack_id == award.stack_id) is { } stored)
        {
            stored.CurrentValue = award.CurrentValue;
            stored.MoveTo(award.state);
        }
        else
        {
            Data.MedalsAchievements.Add(award);
        }
        SaveAndCount();
    }

    internal void Save() => store.SetValue(DataKey, Data);

    static string CupResourceId(int month) => $"dc_award_{month}";

    /// <summary>
    /// For February 2025 the id is 0225, a hyphen and the EAID, the key is month_full_02, and the
    /// required value is 28. The resource id has no leading zero: dc_award_2.
    /// </summary>
    AwardChallenge NewCup(int year, int month, int days) => new()
    {
        id = $"{month:00}{year % 100:00}-{settings.EAID}",
        localization_key = $"month_full_{month:00}",
        award_type = AwardType.Challenge,
        resource_id = CupResourceId(month),
        RequiredValue = days,
        Month = month,
        Year = year,
    };

    void AddResourceIdsAndTypes()
    {
        foreach (var cup in Data.MedalsChallenges.Where(cup => cup.award_type == AwardType.Challenge))
        {
            // AwardSprites checks this flag first and would otherwise look in the local catalog
            // and never use the resource id.
            cup.is_local_graphic = false;
            cup.resource_id = CupResourceId(cup.Month);
        }
        // LiveOps is the type whose pictures AwardSprites takes from downloaded packages.
        foreach (var award in Data.MedalsEvents.Where(award => award.EventType == AwardEventType.None)) award.EventType = AwardEventType.LiveOps;
    }

    IEnumerable<AwardMeta> AwardsOf(AwardsTabType tab) => tab switch
    {
        AwardsTabType.Challenges => Data.MedalsChallenges,
        AwardsTabType.Events => Data.MedalsEvents,
        AwardsTabType.Achievements => Data.MedalsAchievements,
        _ => [],
    };

    void SaveAndCount()
    {
        // Needed even though CheckUnwatched can save: it does so only when the total differs, and
        // a change such as cup progress from 3 to 4 may leave it as it was.
        Save();
        CheckUnwatched();
    }
}
