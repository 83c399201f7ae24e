/*
 * Checks the shipped event programme, in which a week's number leads to its levels, against the
 * game's own assets. Three tests question the static Programme directly. The last one puts an
 * EventService over a started EventGame and reads its replies as a client would: first the config
 * as JSON, then each pack that the config names.
 */
using System.Text.Json.Nodes;
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.LiveOps;
using Corvane.LocalServer;

namespace Corvane.Tests;

public sealed class EventProgrammeTests
{
    static readonly EventProgramme Programme = EventProgramme.Shipped;

    /// <summary>Fails on purpose when the looks change: trophies that players own would get other pictures.</summary>
    [Fact]
    public void Trophies_of_all_years_find_their_look_by_the_week()
    {
        // A week lasts until Sunday's final second, and the next number begins at Monday's
        // midnight.
        Assert.Equal((105709, 105710), (EventProgramme.WeekOf(new(2026, 12, 20, 23, 59, 59)), EventProgramme.WeekOf(new(2026, 12, 21))));
        Assert.Equal(["summer-map", "postcards-1", "winter-map", "postcards-2"], Programme.Looks.Select(look => look.Name));
    }

    [Fact]
    public void No_deal_comes_twice_in_three_and_a_half_years()
    {
        // 183 weeks of 12 deals give 2196 numbers, so a single repeat lowers the distinct count
        // and fails the test.
        var deals = Enumerable.Range(105710, 183).SelectMany(Programme.LevelsOf).Select(level => level.Deal).ToList();
        Assert.Equal(183 * 12, deals.Distinct().Count());
        Assert.All(deals, deal => Assert.InRange(deal, 337, SpiderLevelsConstants.NumOf1SuitsLevels));
    }

    [Fact]
    public void A_week_has_three_stages_of_four_deals_from_easy_to_hard()
    {
        var rates = JsonNode.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "assets/Configs/winrate_spider.json")))!["Levels"]!.AsArray()
            .ToDictionary(deal => (int)deal!["LevelId"]!, deal => (int)deal!["Category"]!);
        var levels = Enumerable.Range(105710, 20).SelectMany(Programme.LevelsOf).ToList();

        Assert.Equal("000011112222", string.Concat(levels.Take(12).Select(level => level.Stage)));
        // Each stage lies 20 points below the one before: 90 to 100 for stage 0, 70 to 80 for
        // stage 1 and 50 to 60 for stage 2, bounds included.
        Assert.All(levels, level => Assert.InRange(rates[level.Deal], 90 - 20 * level.Stage, 100 - 20 * level.Stage));
    }

    [Fact]
    public void The_service_lists_six_valid_weeks_and_has_every_pack_that_it_names_in_its_size()
    {
        using var game = new EventGame().Start();
        var service = new EventService(game, Programme);
        var config = new LibraryJsonProvider().FromJson<LiveOpsConfig>(System.Text.Encoding.UTF8.GetString(Get("api/v1/event")!));

        // The list runs from one week before EventGame.Week to four weeks after it.
        Assert.Equal(Enumerable.Range(EventGame.Week - 1, 6), config.content!.Select(entry => entry.id));
        Assert.All(config.content!, entry =>
        {
            Assert.True(entry.IsValid(out var error), error);
            Assert.All(Enum.GetValues<LiveOpsResourceType>().Select(entry.GetPack), pack => Assert.Equal(pack!.size, Get("files/" + pack.url)!.Length));
        });
        // A negative level, a step to the parent folder and the same step behind an encoded slash
        // all get no body.
        Assert.All(["files/levels/-1", "files/summer-map/..", "files/..%2FConfigs/texts"], path => Assert.Null(Get(path)));

        byte[]? Get(string path) => service.Answer(ServiceRequest.Read("https://a.invalid/", "GET", new("https://a.invalid/" + path), [], [])).Body;
    }
}
