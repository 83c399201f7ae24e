/*
 * Feeds randomly damaged configurations and packs to the event code, and checks that a sound event
 * can still be played afterwards. The first theory spoils the configuration reply, starts on it,
 * then starts again a day later against an honest server. The second serves events with one
 * damaged pack and walks through their windows if they open. Both draw their damage from one
 * seeded Random per case, so a failing seed repeats as long as the order of draws stays the same;
 * an added draw changes the damage of later rounds.
 */
using System.Text;
using System.Text.Json.Nodes;
using Corvane.Core;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>Whatever a server sends, nothing throws, and a sound answer afterwards brings a playable event.</summary>
public sealed class MutatedEventTests
{
    const int Rounds = 250;

    /// <summary>
    /// These are JSON texts for JsonNode.Parse, so strings bring their own quotes and "null"
    /// becomes a JSON null. An entry that is not valid JSON would make the test itself throw.
    /// </summary>
    static readonly string[] Values =
    [
        "null", "0", "-1", "1", "2", "99", "2147483647", "-2147483648", "1e30", "0.5", "true", "[]", "{}", "[null]", "\"\"", "\"x\"", "\"{0} {7} {\"",
        "\"../../x\"", "\"2147483647\"", "\"0001-01-01T00:00:00Z\"", "\"9999-12-31T23:59:59Z\"",
    ];

    public static TheoryData<int> Seeds => [0, 1, 2, 3];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void The_engine_starts_on_any_configuration_and_again_on_what_it_stored_of_it(int seed)
    {
        var random = new Random(seed);
        for (var round = 0; round < Rounds; round++)
        {
            using var engine = new EventEngine();
            engine.Server.Offer(1, """ "duration_min": 1, "seasonal_type": 0, "conditions": {"start_date": "2026-03-09T00:00:00Z", "levels_need": "0"} """);
            engine.Server.Offer(2, """ "start_event": false, "conditions": {"days_since_install": "1", "max_days_after_install": "3"} """);
            var config = Mutate(Reply.Json(new { content = engine.Server.Events }).Body!, random);
            // The damaged bytes are made once per round, so repeated requests for the
            // configuration get the same answer.
            engine.Server.Spoil = request => request.Path == "api/v1/event" ? new(config) : null;
            engine.Start().Host.Expect("[QZRResourceManager]");
            engine.Win("a b");
            engine.Do(app => app.LoseFocus());

            engine.Server.Spoil = _ => null;
            engine.Server.Offer(7);
            engine.Start(later: TimeSpan.FromDays(1)).Host.Expect("[QZRResourceManager]");
            // The first start may have stored events under changed ids, so whatever is current
            // gets finished until event 7 has its turn. Stopping at -1 keeps the loop finite; a
            // null CurrentEvent then fails the assertion.
            while (engine.Controller.CurrentEventId is not (7 or -1))
            {
                engine.Do(_ => engine.Controller.SetEventFinished());
                engine.Do(_ => engine.Controller.UpdateState(allowFinish: true));
            }
            Assert.True(engine.Controller.CurrentEvent?.IsInitialized, Encoding.UTF8.GetString(config));
        }
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void The_game_refuses_or_shows_any_pack(int look)
    {
        var random = new Random(look);
        // The seed is also the index of the look, so the shipped programme needs a look for each
        // of the seeds 0 to 3.
        var shipped = EventProgramme.Shipped.Looks[look];
        string[] kinds = ["banner", "resources", "texts"];
        var packs = kinds.ToDictionary(kind => kind, kind => shipped.GetEntries(kind).ToArray());
        packs["levels"] = [("LiveOpsSequence", Encoding.UTF8.GetBytes(TestEventServer.Sequence("1 2 3 4 | 5 6 7 8 | 9 10 11 12", new { type = "Hint", level = 1, value = 3 })))];

        var service = new TestEventServer();
        using var server = new LoopbackServer(service);
        using var game = new EventGame { Server = server.Url };
        game.Start();
        foreach (var refusal in (string[])["[QZRResourceManager]", "[LiveOpsLocalization] duplicate key"]) game.Host.Expect(refusal);

        var shown = 0;
        for (var id = 1; id <= Rounds; id++)
            if (Play(id, damaged: packs.Keys.ElementAt(random.Next(packs.Count))))
                shown++;

        // Of 250 rounds, 25 to 225 must open. Outside that range the damage would be too harsh or
        // too mild to test both outcomes.
        Assert.InRange(shown, Rounds / 10, Rounds * 9 / 10);
        Assert.True(Play(Rounds + 1, damaged: null));

        bool Play(int id, string? damaged)
        {
            service.Events.Clear();
            service.Offer(id, $""" "seasonal_type": {look % 2} """);
            foreach (var (kind, entries) in packs) service.Files[$"{kind}/{id}"] = kind == damaged ? Mutate(entries, random) : QZRPackageWriter.Pack(entries, compress: false);
            game.ComeBackAfter(TimeSpan.FromHours(1));
            // Events with a damaged pack must get here too, so this flag does not tell whether the
            // pack was accepted.
            game.Host.Await(() => game.Events.CurrentEvent?.InitState.HasFlag(InitState.download_packs) == true);

            var isShown = game.Host.Do(game.Events.OpenLiveOpsFromBanner);
            if (isShown)
            {
                game.Host.Advance(0.05);
                game.Host.Do(game.Events.HideAllLiveOpsUi);
                // One to four levels, as the upper bound is exclusive. This draw happens only for
                // events that opened, so later damage depends on earlier outcomes.
                game.WinLevels(random.Next(1, 5));
                game.Host.Do(game.Events.OpenLiveOpsScreenFromWinScreen);
                game.Host.Advance(0.1);
                game.Host.Do(game.Events.HideAllLiveOpsUi);
            }
            game.Host.Do(game.Events.SetEventFinished);
            return isShown;
        }
    }

    /// <summary>Damages one record of a pack, or the bytes of the whole container.</summary>
    static byte[] Mutate((string Name, byte[] Bytes)[] entries, Random random)
    {
        if (random.Next(5) == 0) return Scramble(QZRPackageWriter.Pack(entries), random);
        // Needs non-empty entries, at least one of them starting with a brace, or the indexing
        // fails.
        var records = entries.Where(entry => entry.Bytes[0] == '{').Take(3).ToArray();
        var chosen = records[random.Next(records.Length)].Name;
        return QZRPackageWriter.Pack(entries.Select(entry => entry.Name == chosen ? (chosen, Mutate(entry.Bytes, random)) : entry), compress: false);
    }

    /// <summary>Replaces, removes or repeats one value of a JSON text, or damages its bytes.</summary>
    static byte[] Mutate(byte[] json, Random random)
    {
        if (random.Next(10) == 0) return Scramble(json, random);
        var root = JsonNode.Parse(json)!;
        // The list is complete before the tree changes. The root must hold at least one value that
        // is not null.
        var nodes = Below(root).ToArray();
        var node = nodes[random.Next(nodes.Length)];
        // An object member is removed in one case of five and otherwise replaced; an array item is
        // removed or repeated in one case each and replaced in three.
        switch (random.Next(5), node.Parent)
        {
            case (0, JsonObject members):
                members.Remove(node.GetPropertyName());
                break;
            case (0, JsonArray items):
                items.Remove(node);
                break;
            case (1, JsonArray items):
                items.Add(node.DeepClone());
                break;
            default:
                node.ReplaceWith(JsonNode.Parse(Values[random.Next(Values.Length)]));
                break;
        }
        return Encoding.UTF8.GetBytes(root.ToJsonString());

        // Yields a parent before its children and leaves out nulls and the root, so a chosen node
        // has a parent: {"a":[1,2]} gives [1,2], 1, 2.
        static IEnumerable<JsonNode> Below(JsonNode parent) =>
            ((parent as JsonObject)?.Select(member => member.Value) ?? parent as JsonArray ?? []).OfType<JsonNode>().SelectMany(child => Below(child).Prepend(child));
    }

    static byte[] Scramble(byte[] bytes, Random random)
    {
        if (random.Next(3) == 0) return bytes[..random.Next(bytes.Length)];
        // Works on a copy, because the same entries are damaged again in later rounds.
        byte[] changed = [.. bytes];
        changed[random.Next(random.Next(2) == 0 ? Math.Min(64, bytes.Length) : bytes.Length)] = (byte)random.Next(256);
        return changed;
    }
}
