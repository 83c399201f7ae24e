/*
 * Checks the awards cabinet through an AwardsWorld: what it stores, how it upgrades or repairs
 * stored data, and how it counts and orders awards. Tests put JSON into the store or adjust the
 * settings before Start, then report progress or grant awards and read world.Cabinet. A second
 * Start replaces the cabinet with one read from the store, so checks made after it cover saving as
 * well. The last two tests leave the cabinet aside and check date texts and image conversion.
 */
using Corvane.Awards;
using Corvane.Core;
using Corvane.Ui;
using SkiaSharp;

namespace Corvane.Tests;

public sealed class CabinetTests : IDisposable
{
    const string Key = "AwardsManager.Data";

    readonly AwardsWorld world = new();

    /// <summary>
    /// Looks the cup up anew at each use, so it follows the cabinet of the latest Start. The nested
    /// Single calls also assert that there is exactly one group with exactly one cup in it.
    /// </summary>
    AwardChallenge Cup => Assert.Single(Assert.Single(world.Cabinet.GetChallengesAwardsDictionary()).Value);

    public void Dispose() => world.Dispose();

    [Fact]
    public void The_first_start_stores_the_cabinet_and_imports_once()
    {
        // Both starts share one store. The second finds the flags for finished imports there,
        // which is why "migrate" is heard only once.
        world.Start().Start();

        var stored = world.Store.GetValue(Key, new AwardsManagerData());
        Assert.Equal(("1.2.3.1", (ActiveOptions)7), (stored.Version.ToString(), stored.Options));
        Assert.True(stored.IsChallengesMigrated && stored.IsEventsMigrated && stored.IsAchievementsMigrated);
        Assert.Equal(["migrate"], world.Heard);
    }

    /// <summary>
    /// The two versions enclose the upgrade limit. Data from 1.1.9 gets a resource id made with its
    /// month, dc_award_3 for March, and the event type LiveOps; data from 1.2.0 keeps "old" and the
    /// type None that results from its absence in the JSON.
    /// </summary>
    [Theory]
    [InlineData("1.1.9", "dc_award_3", AwardEventType.LiveOps)]
    [InlineData("1.2.0", "old", AwardEventType.None)]
    public void An_older_cabinet_gets_resource_ids_and_event_types(string version, string resource, AwardEventType type)
    {
        world.Store.Texts[Key] = $$"""
            {"Version":"{{version}}","MedalsChallenges":[{"award_type":1,"Month":3,"Year":2024,"state":2,"resource_id":"old","is_local_graphic":true}],
             "MedalsEvents":[{"id":"11","state":4,"resource_id":"x"}]}
            """;
        world.Start();

        Assert.Equal((resource, type), (Cup.resource_id, world.Cabinet.GetCollectedEventAwards()[0].EventType));
    }

    [Theory]
    [InlineData(0, 2024)]
    [InlineData(13, 2024)]
    [InlineData(3, 0)]
    public void A_cup_that_has_lost_its_date_gives_way_to_the_one_that_the_calendar_reports(int month, int year)
    {
        // The stored cup already has the value 12 that is reported below, so only its date sets it
        // apart. If it were kept beside the new one, Cup would fail on finding two.
        world.Store.Texts[Key] = $$"""{"MedalsChallenges":[{"award_type":1,"Month":{{month}},"Year":{{year}},"state":2,"CurrentValue":12}]}""";
        world.Start();

        world.Progress(2024, 3, 12);

        Assert.Equal((2024, 3, 12), (Cup.Year, Cup.Month, Cup.CurrentValue));
    }

    [Fact]
    public void A_cup_is_won_with_its_month_and_new_again_after_it_was_lost()
    {
        // The clock is set before the cup is won because its received number is taken from it: 30
        // April 2024, 18:05:00 becomes 20240430180500.
        world.Host.SetNow(new(2024, 4, 30, 18, 5, 0, TimeSpan.Zero));
        world.Start();
        var counts = new List<int>();
        world.Cabinet.UnwatchedCountChanged += () => counts.Add(world.Cabinet.GetTotalUnwatched());

        world.Progress(2024, 4, 12);
        Assert.Equal(("0424-100100", "month_full_04", AwardState.Locked, 30, 0), (Cup.id, Cup.localization_key, Cup.state, Cup.RequiredValue, Cup.received_timestamp));
        // April needs 30 days, so 31 wins the cup and one award is new. Watching the tab brings
        // the count to 0, and 30 changes nothing on a cup already won. 29 takes the cup away
        // without altering the count, and the next 30 wins it again as new, hence 1, 0, 1.
        world.Progress(2024, 4, 31);
        world.Cabinet.SetTabWatched(AwardsTabType.Challenges);
        world.Progress(2024, 4, 30);
        world.Progress(2024, 4, 29);
        world.Progress(2024, 4, 30);

        Assert.Equal([1, 0, 1], counts);
        world.Start();
        Assert.Equal((AwardState.Accepted, 30, 20240430180500), (Cup.state, Cup.CurrentValue, Cup.received_timestamp));
    }

    [Fact]
    public void An_award_handed_in_twice_is_kept_once_with_its_first_date_and_only_its_kind_is_cleared()
    {
        world.Start();
        var medal = new AwardEvent { id = "medal", state = AwardState.Accepted, EventType = AwardEventType.Tournaments, resource_id = "x", received_timestamp = 1 };
        // The second trophy 11 has a later date, which must not replace the first. The medal is
        // listed ahead of it although it was granted afterwards.
        world.Grant(AwardsWorld.Trophy(11), medal, AwardsWorld.Trophy(11, received: 20250101000000));
        Assert.Equal([("medal", 1), ("11", 20240315120000)], world.Cabinet.GetCollectedEventAwards().Select(award => (award.id, award.received_timestamp)));

        world.Cabinet.ClearEventAwardsByType(AwardEventType.Tournaments);

        Assert.Equal("11", Assert.Single(world.Start().Cabinet.GetCollectedEventAwards()).id);
    }

    [Fact]
    public void Without_badges_nothing_counts_as_new()
    {
        // Start hands the settings to the manager, so they are changed first. Leaving out the
        // events option removes that tab from the list altogether, while the full April cup still
        // counts as 0.
        world.Settings = world.Settings with { ShowNewAwardsBadges = false, Options = ActiveOptions.Challenges | ActiveOptions.Achievements };
        world.Start().Progress(2024, 4, 30);

        Assert.Equal([new(AwardsTabType.Challenges, 0), new KeyValuePair<AwardsTabType, int>(AwardsTabType.Achievements, 0)], world.Cabinet.GetAllTabsWithCount().ToList());
    }

    /// <summary>
    /// The next stage to work on is the first one not accepted, or the last when all are: two of
    /// three accepted gives current 2 and shown 1. With none accepted, the first stage is shown
    /// grey, and Wait does not count as accepted.
    /// </summary>
    [Theory]
    [InlineData("Locked Locked Locked", 0, 0, true)]
    [InlineData("Wait Locked Locked", 0, 0, true)]
    [InlineData("Accepted Accepted Locked", 2, 1, false)]
    [InlineData("Accepted Accepted Accepted", 2, 2, false)]
    [InlineData("Accepted", 0, 0, false)]
    public void A_stack_shows_the_last_stage_reached_and_works_on_the_next(string states, int current, int shown, bool isGrey)
    {
        world.Start();
        // Stages are granted from last to first, so the stack has to order them by Stage and not
        // by arrival.
        foreach (var (stage, state) in states.Split(' ').Index().Reverse())
        {
            world.Grant(new AwardAchievement { id = $"{stage}", stack_id = 5, Stage = stage, state = AwardState.Locked, resource_id = "x" });
            // The update carries no Stage, which is then 0, so the cabinet has to keep the stage
            // from the first grant.
            world.Grant(new AwardAchievement { id = $"{stage}", stack_id = 5, state = Enum.Parse<AwardState>(state) });
        }

        var stack = Assert.Single(world.Start().Cabinet.GetAchievementsStacks());

        Assert.Equal((current, shown, isGrey), (stack.CurrentAward!.Stage, stack.AwardToShow!.Stage, stack.IsLockedFace));
    }

    [Theory]
    [InlineData("en", true, "15 Mar 2024")]
    [InlineData("de", false, "15.3.2024")]
    [InlineData("ar", true, "٦/٩/١٤٤٥")]
    public void Dates_have_the_order_and_calendar_of_the_language_and_no_grouping(string language, bool isHijri, string expected)
    {
        // English is given the Hijri and Hindu switches too and must still print a Gregorian date
        // in Latin digits; only Arabic turns 15 March 2024 into 6/9/1445 in its own digits.
        var files = ResourcesLoader.LoadAsset<LocalizationRichTextFiles>("Configs/LocalizationRichTextFiles")! with { UseHijriCalendar = isHijri, UseHindu = true };
        var texts = world.Host.Do(() => new LocalizationController(new(new LanguageDetector(() => language, files), new(files))));
        world.Host.Do(texts.Initialize);

        Assert.Equal(expected, new AwardsTexts(texts).GetCollectedDateTextLocalized(20240315120000));
    }

    [Fact]
    public void An_image_survives_copying_and_encoding_with_its_mean_colour()
    {
        using var pixels = new SKBitmap(2, 1);
        pixels.Pixels = [SKColors.Red, SKColors.Blue];
        using var image = SKImage.FromBitmap(pixels);
        using var copy = TextureUtils.CloneToNew(image);

        var picture = TextureUtils.BytesToTexture2d(TextureUtils.Texture2dToBytes(copy), "two")!;

        // Red and blue average to half red and half blue: (1 + 0) / 2 = 0.5 in each of the two
        // channels.
        Assert.Equal(new(0.5f, 0, 0.5f), TextureUtils.GetAvergaeColor(copy));
        Assert.Equal(("two", TextureUtils.Texture2dToSprite(copy).Size), (picture.Name, picture.Size));
    }
}
