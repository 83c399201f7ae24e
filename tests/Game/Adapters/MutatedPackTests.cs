/*
 * Plays 125 events with one damaged pack each in a single run of the game, and then a sound one.
 * OfferEvents puts everything on the server before the start; Play then opens, plays and finishes
 * the current event, which lets the next one follow. Ids fall from 126 to 2, and the sound event 1
 * comes last.
 */
using System.Text;
using Corvane.Core;
using Corvane.LiveOps;
using Corvane.LocalServer;

namespace Corvane.Tests;

/// <summary>Whatever is wrong with a pack, nothing throws, and a sound event afterwards can be played.</summary>
public sealed class MutatedPackTests
{
    const int Rounds = 125, SoundPack = 0, SoundEvent = 1;

    /// <summary>
    /// Kind is the first part of a pack's path on the server, Field the member of the offer that
    /// describes this pack.
    /// </summary>
    static readonly (string Kind, string Field)[] Packs = [("banner", "banner_pack"), ("resources", "resource_pack"), ("texts", "localization"), ("levels", "level_pack")];

    public static TheoryData<int> Seeds => [.. Enumerable.Range(0, 8)];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void The_game_refuses_or_shows_any_pack(int seed)
    {
        var random = new Random(seed);
        var looks = EventProgramme.Shipped.Looks;
        // Seeds beyond the number of looks begin again at the first look, but with other damage.
        using var server = new LoopbackServer(OfferEvents(looks[seed % looks.Count], random));
        using var game = new EventGame { Server = server.Url };
        game.Start();
        foreach (var refusal in (string[])["[QZRResourceManager]", "[LiveOpsLocalization] duplicate key"]) game.Host.Expect(refusal);

        // Of events without conditions, the one listed last runs first.
        var shown = Enumerable.Range(SoundEvent + 1, Rounds).Reverse().Count(Play);

        // At least one event must open and one must be refused, or the damage would prove nothing.
        Assert.InRange(shown, 1, Rounds - 1);
        Assert.True(Play(SoundEvent));

        bool Play(int id)
        {
            game.Host.Do(() => game.Events.UpdateState(allowFinish: true));
            game.Host.Await(() => game.Events.CurrentEvent?.InitState.HasFlag(InitState.download_packs) == true);
            // Play relies on the server's order: a skipped or repeated event would make the count
            // belong to other ids.
            Assert.Equal(id, game.Event.Id);
            game.Host.Advance();
            var isShown = game.Host.Do(game.Events.OpenLiveOpsFromBanner);
            if (isShown)
            {
                game.Host.Advance(0.05);
                game.Host.Do(game.Events.HideAllLiveOpsUi);
                game.WinLevels(random.Next(1, 5));
                game.Host.Do(game.Events.OpenLiveOpsScreenFromWinScreen);
                game.Host.Advance(0.1);
                game.Host.Do(game.Events.HideAllLiveOpsUi);
            }
            game.Host.Do(game.Events.SetEventFinished);
            return isShown;
        }
    }

    /// <summary>Offers a sound event and many with one damaged pack each. They share their sound packs, which are downloaded only once.</summary>
    static TestEventServer OfferEvents(EventLook look, Random random)
    {
        var service = new TestEventServer();
        var levels = TestEventServer.Sequence("1 2 3 4 | 5 6 7 8 | 9 10 11 12", new { type = "Hint", level = 1, value = 3 });
        var entries = Packs.ToDictionary(pack => pack.Kind, pack => pack.Kind == "levels"
            ? [("LiveOpsSequence", Encoding.UTF8.GetBytes(levels))]
            : look.GetEntries(pack.Kind).ToArray());
        for (var id = SoundEvent; id <= SoundEvent + Rounds; id++)
        {
            var offer = service.Offer(id, $""" "seasonal_type": {(look.HasPostcards ? 1 : 0)} """);
            // With null no kind matches below, so the sound event takes its four packs from the
            // shared ones.
            var damaged = id == SoundEvent ? null : Packs[random.Next(Packs.Length)].Kind;
            foreach (var (kind, field) in Packs)
            {
                if (kind == damaged)
                {
                    // The damaged pack gets a path of its own, and its offer keeps the id and url
                    // it was made with.
                    service.Files[$"{kind}/{id}"] = Mutation.OfPack(entries[kind], random);
                    continue;
                }
                // The same id and url in many offers make these packs one download.
                offer[field]!["id"] = SoundPack;
                offer[field]!["url"] = $"{kind}/{SoundPack}";
            }
        }
        foreach (var (kind, content) in entries) service.Files[$"{kind}/{SoundPack}"] = QZRPackageWriter.Pack(content, compress: false);
        return service;
    }
}
