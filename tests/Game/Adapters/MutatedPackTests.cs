using System.Text;
using Corvane.Core;
using Corvane.LiveOps;
using Corvane.LocalServer;

namespace Corvane.Tests;

/// <summary>Whatever is wrong with a pack, nothing throws, and a sound event afterwards can be played.</summary>
public sealed class MutatedPackTests
{
    const int Rounds = 50;

    public static TheoryData<int> Seeds => [.. Enumerable.Range(0, 20)];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void The_game_refuses_or_shows_any_pack(int seed)
    {
        var random = new Random(seed);
        var look = seed % 4;
        var shipped = EventProgramme.Shipped.Looks[look];
        string[] kinds = ["banner", "resources", "texts"];
        var packs = kinds.ToDictionary(kind => kind, kind => shipped.GetEntries(kind).ToArray());
        packs["levels"] = [("LiveOpsSequence", Encoding.UTF8.GetBytes(TestEventServer.Sequence("1 2 3 4 | 5 6 7 8 | 9 10 11 12", new { type = "Hint", level = 1, value = 3 })))];

        var service = new TestEventServer();
        using var server = new LoopbackServer(service);
        using var game = new EventGame { Server = server.Url };
        game.Start().Host.Await(() => game.Host.Stage.Preferences.Has("LiveOpsResourceManager.Data"));
        foreach (var refusal in (string[])["[QZRResourceManager]", "[LiveOpsLocalization] duplicate key"]) game.Host.Expect(refusal);

        var shown = 0;
        for (var id = 1; id <= Rounds; id++)
            if (Play(id, damaged: packs.Keys.ElementAt(random.Next(packs.Count))))
                shown++;

        Assert.InRange(shown, 1, Rounds - 1);
        Assert.True(Play(Rounds + 1, damaged: null));

        bool Play(int id, string? damaged)
        {
            service.Events.Clear();
            service.Offer(id, $""" "seasonal_type": {look % 2} """);
            foreach (var (kind, entries) in packs) service.Files[$"{kind}/{id}"] = kind == damaged ? Mutation.OfPack(entries, random) : QZRPackageWriter.Pack(entries, compress: false);
            game.ComeBackAfter(TimeSpan.FromHours(1));
            game.Host.Await(() => game.Events.CurrentEvent?.InitState.HasFlag(InitState.download_packs) == true);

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
}
