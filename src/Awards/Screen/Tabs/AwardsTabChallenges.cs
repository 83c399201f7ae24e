using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>The cups of the months, a section for each year, the latest first.</summary>
public sealed class AwardsTabChallenges : AwardsTab
{
    readonly List<Picture> held = [];
    List<IGrouping<int, AwardChallenge>> years = [];

    protected override void Setup()
    {
        var cups = Awards.Cabinet.GetChallengesAwardsDictionary().Values.SelectMany(year => year).Where(IsListed)
            .OrderByDescending(cup => cup.Year).ThenByDescending(cup => cup.Month).ToList();
        years = [.. cups.GroupBy(cup => cup.Year)];
        // Every year has the same twelve pictures. Held by the tab, they are not decoded again while the list scrolls.
        foreach (var cup in cups.Where(cup => cup is { is_local_graphic: false, resource_id.Length: > 0 }).DistinctBy(cup => cup.resource_id))
            Awards.Cups.ProvideCupSprite(cup.resource_id, Hold);
    }

    private protected override void AddSections(AwardsRowsBuilder builder)
    {
        foreach (var year in years)
            builder.AddSection(Awards.Texts.GetYearLocalized(year.Key), [.. year.Select(cup => AwardLook.Of(cup, Awards))]);
    }

    protected override void OnDestroyed() => held.ForEach(Awards.Cups.ReleaseCupSprite);

    /// <summary>A clock that was once ahead leaves an empty cup for every month up to its date.</summary>
    bool IsListed(AwardChallenge cup) => cup.CurrentValue > 0 || (cup.Year, cup.Month).CompareTo((Stage.Time.Now.Year, Stage.Time.Now.Month)) <= 0;

    void Hold(Picture sprite)
    {
        if (IsGone) Awards.Cups.ReleaseCupSprite(sprite);
        else held.Add(sprite);
    }
}
