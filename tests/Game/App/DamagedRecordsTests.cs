/*
 * Spoils the stored records of a game in many ways and checks that the rest of the data survives.
 * The sweep takes real records from two played games, replaces one member at a time, and reads the
 * result through the store and back to text. Nodes and With share one path format, such as
 * "Levels/5/LevelNum/", to list the places in a record and to change them. A theory then edits
 * chosen records in a copy of a rich player's folder and plays an event stage on it. The last test
 * does the same to the file of the tournament server.
 */
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Corvane.Awards;
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

/// <summary>Whatever is wrong in a stored record costs only itself.</summary>
public sealed partial class DamagedRecordsTests(RichPlayer rich) : IClassFixture<RichPlayer>
{
    /// <summary>The type of every stored record, by how its key begins. Several are private, so all are given by name.</summary>
    static readonly (string Key, string Type)[] Records =
    [
        ("Random", "GameSave"), ("klondike.stats_", "StatsModel"), ("InternalAppInfo", "LumoAppInfo+Record"),
        ("ThemeManager.Data", "ThemeManagerData"), ("AwardsManager.Data", "AwardsManagerData"), ("DailyChallenge_Data", "DailyChallengeCommonData"),
        ("LiveOps.CommonProgress", "LiveOpsCommonProgress"), ("LiveOpsEventProgress", "LiveOpsEventProgress"), ("MapProgress", "MapProgress"),
        ("LiveOpsPostcardLevelsProgress", "LiveOpsPostcardLevelsProgress"), ("LiveOpsProgressCollection", "CorvaneLiveOpsProgressCollection+Progress"),
        ("LiveOpsResourceManager.Data", "LiveOpsResourceManager+ResourceManagerData"), ("Vantrel.ResourceManagers.CacheManager", "CacheManager+CacheManagerData"),
        ("liveops_state_", "LiveOpsAnalytics+LiveOpsStateData"), ("liveops_booster_save_", "LiveOpsStatsSave"),
        ("TournamentsAccount", "AccountResponseData"), ("TournamentsAchievements", "AchievementsResponseData"),
        ("TournamentsCachedResources", "TournamentsResourceManager+CachedResources"), ("TournamentsEventProgress", "TournamentsEventProgress"),
        ("TournamentsProgressIdsKey", "TournamentsProgressCollection+TournamentssDataIds"), ("TournamentsSavedGameResults", "TournamentsSavedGameResultsData"),
        ("TournamentsTournamentTrophies", "TrophiesResponseData"), ("TournamentsTournament", "TournamentResponseData"),
    ];

    /// <summary>
    /// The types are looked for in the game's own assembly and in the Corvane assemblies that it
    /// references directly. The local server is left out, so a type name that it shares can't upset
    /// the search for a single match in Sweep.
    /// </summary>
    static readonly Assembly[] Modules = [.. typeof(GameSave).Assembly.GetReferencedAssemblies()
        .Where(name => name.Name!.StartsWith("Corvane.") && name.Name != "Corvane.LocalServer").Select(Assembly.Load), typeof(GameSave).Assembly];

    /// <summary>Throws when it meets a null in a member that may hold none.</summary>
    static readonly JsonSerializerOptions Strict = new() { IncludeFields = true, RespectNullableAnnotations = true };

    static readonly LibraryJsonProvider Json = new();

    [Fact]
    public void Every_member_of_every_record_can_be_spoilt_and_the_rest_is_kept()
    {
        using var tournament = new PlayedTournament(hasEvents: false);
        tournament.Place(500);
        // From here on the server answers 504, so the score of 600 is reported in vain, and the
        // preferences are read in that state.
        tournament.Spoil = (_, _) => new(Status: 504);
        tournament.Report(600);
        tournament.Host.Advance(1);
        var stored = RichPlayer.ReadPreferences(rich.Game.Host.UserFolder)
            .UnionBy(RichPlayer.ReadPreferences(tournament.Host.UserFolder), entry => entry.Key)
            .Where(entry => entry.Value is ['{' or '[', ..])
            .ToDictionary();
        Assert.Empty(rich.Game.Complaints);
        using var host = new HeadlessHost();
        host.Expect("Json");
        // The sweep runs inside Do because Read works on Stage.Current. Assert.All tries every key
        // and reports all failures together, so one bad record doesn't hide the others.
        host.Do(() => Assert.All(stored.Keys, key => Sweep(key, stored[key])));
    }

    [Theory]
    [InlineData("Random", "Moves/0/Cards", "null")]
    [InlineData("InternalAppInfo", "_entries", "[null]")]
    [InlineData("ThemeManager.Data", "", "null")]
    [InlineData("klondike.stats_Draw1", "", "null")]
    [InlineData("AwardsManager.Data", "MedalsChallenges", "null")]
    [InlineData("AwardsManager.Data", "MedalsEvents/0", "null")]
    [InlineData("AwardsManager.Data", "GraphicsPackages", """{"1":null}""")]
    [InlineData("MapProgress", "Rewards", "null")]
    [InlineData("MapProgress", "Levels/6", "null")]
    [InlineData("MapProgress", "Levels/5/LevelNum", "[]")]
    [InlineData("LiveOpsEventProgress", "NotVisitedReward", "[null]")]
    [InlineData("LiveOpsEventProgress", "FinishTimeLong", "null")]
    [InlineData("LiveOps.CommonProgress", "FinishedTutorials", "null")]
    [InlineData("LiveOps.CommonProgress", "FinishedEvents", "null")]
    [InlineData("LiveOpsEventProgress", "CustomValues", "null")]
    [InlineData("liveops_state_", "Events", "null")]
    [InlineData("Vantrel.ResourceManagers.CacheManager", "Versions", "null")]
    [InlineData("LiveOpsResourceManager.Data", "Config/content/1/banner_pack", "null")]
    [InlineData("liveops_booster_save_", "UsedHintsCount", "\"x\"")]
    public void The_game_plays_on_and_a_stage_brings_its_trophy(string key, string path, string value)
    {
        // The edit is made in the copy's folder, so the fixture that all the cases share stays as
        // it was.
        using var game = rich.Game.StartCopy(folder => Edit(folder, key, path, value));
        var player = new MousePlayer(game);
        var trophies = Trophies(game);

        // Stage 2 is levels 5 to 8, and its first level is asserted to be the current one, so the
        // spoilt record must not have cost the progress through stage 1 either.
        player.PlayEventStage<LiveOpsMapScreenVc>(2);

        Assert.Equal(trophies + 1, Trophies(game));
        player.Click<MainScreenViewController>("cup");
        game.Host.WaitFor<AwardsScreenVc>();
        // The reader logs the wrong type that it meets.
        Assert.DoesNotContain(game.Complaints, complaint => complaint is { Level: LogLevel.Error, Exception: not JsonException });
    }

    [Fact]
    public void A_null_in_the_tournament_servers_file_costs_no_game()
    {
        using var game = new PlayedTournament(hasEvents: false);
        game.Place(500);
        var file = Assert.Single(Directory.GetFiles(game.ServerFolder));
        // Every list of objects in the file gets a null as its first item. The list of games must
        // come back without it, or the scores below would begin with a null.
        File.WriteAllText(file, File.ReadAllText(file).Replace("[{", "[null,{"));

        game.Finish(600);

        Assert.Equal([1, 2, 500, 600], JsonNode.Parse(File.ReadAllText(file))!["Games"]!.AsArray().Select(played => (int?)played?["Score"]));
    }

    static int Trophies(InstalledGame game) => game.Get<CorvaneAwardsManager>().AwardsManager.Cabinet.GetCollectedEventAwards().Count;

    /// <summary>Puts a value at a path like "Moves/0/Cards" in every record whose key begins so.</summary>
    static void Edit(string folder, string key, string path, string value)
    {
        var file = Path.Combine(folder, "preferences.json");
        var preferences = JsonNode.Parse(File.ReadAllText(file))!.AsObject();
        // Each preference is itself a text, and only those that hold a JSON object are edited.
        // ToList ends the enumeration before the loop changes the preferences.
        var keys = preferences.Where(entry => entry.Key.StartsWith(key) && $"{entry.Value}" is ['{', ..]).Select(entry => entry.Key).ToList();
        // Without this check a renamed key would leave the record whole, and the test would pass
        // without trying anything.
        Assert.NotEmpty(keys);
        foreach (var stored in keys)
            preferences[stored] = path == "" ? value : With(JsonNode.Parse($"{preferences[stored]}")!, path, value).ToJsonString();
        File.WriteAllText(file, preferences.ToJsonString());
    }

    static void Sweep(string key, string text)
    {
        // The first matching prefix wins, so a longer key must stand before its own beginning in
        // Records: "TournamentsTournamentTrophies" comes before "TournamentsTournament", which
        // would otherwise claim it.
        var name = Records.First(record => key.StartsWith(record.Key)).Type;
        // The dot keeps a longer name with the same ending from matching, and a plus sign in a
        // name marks a nested type. Single fails if no type or more than one fits.
        var type = Modules.SelectMany(module => module.GetTypes()).Single(type => type.FullName!.EndsWith('.' + name));
        var record = JsonNode.Parse(text)!;
        var sound = Values(record).ToList();
        // An unspoilt record must come back as exactly the same text and without a damaged mark;
        // the comparisons below rest on this.
        Assert.Equal((text, false), Read(type, text));
        // The later items of a list are like the first.
        foreach (var (path, node) in Nodes(record, "").DistinctBy(below => WithoutIndexes(below.Path)))
        {
            // Some members take their whole item with them: for "CustomValues/0/Key/" everything
            // under "CustomValues/0/" may be lost. Paths end in a slash, so "Levels/1/" doesn't
            // cover "Levels/10/".
            var spoilt = Identifies().Match(path) is { Success: true } item ? item.Value : path;
            var rest = sound.Where(value => !value.Path.StartsWith(spoilt) && !Computed().IsMatch(value.Path)).ToList();
            // Each place gets a null, a nested list and a plain value of the wrong type: a number
            // where a text stood, and a text anywhere else.
            foreach (var wrong in (string[])["null", "[[]]", node?.GetValueKind() == JsonValueKind.String ? "5" : "\"x\""])
            {
                var kept = Values(JsonNode.Parse(Read(type, With(record, path, wrong).ToJsonString()).Text)).Select(Unplaced).ToList();
                // A dropped item moves the later ones up, so indexes are ignored in the
                // comparison. Remove takes out one match at a time, so of three equal values three
                // must still be there.
                var lost = rest.Where(value => !kept.Remove(Unplaced(value))).Select(value => value.Path).ToList();
                Assert.True(lost.Count == 0, $"{wrong} at {path} cost {string.Join(' ', lost.Take(4))}.");
            }
            if (node is not JsonArray items || TakesNullItems().IsMatch(path)) continue;
            // The items are cloned because a JsonNode can have only one parent. The added null
            // must vanish on reading, which gives the original text again.
            var longer = With(record, path, new JsonArray([.. items.Select(item => item?.DeepClone()), null]).ToJsonString());
            Assert.True(Read(type, longer.ToJsonString()).Text == text, $"A null item in {path} changed the record.");
        }

        static string WithoutIndexes(string path) => Regex.Replace(path, @"/\d+(?=/)", "/#");

        static (string, string) Unplaced((string Path, string Value) value) => (WithoutIndexes(value.Path), value.Value);
    }

    /// <summary>The item around a member that it can't be without.</summary>
    [GeneratedRegex(@"^(CustomValues|Results)/\d+/(?=(Key|Value|Token|Result|Result/RequestInfo)/$)")]
    private static partial Regex Identifies();

    /// <summary>
    /// Values under these names are left out of the comparison, as they may rightly change when
    /// something else in the record is lost.
    /// </summary>
    [GeneratedRegex("/(SizeInBytes|Count)/")]
    private static partial Regex Computed();

    /// <summary>The lists that are a server's, and stored as it sent them; and the days of a month, which keep their places.</summary>
    [GeneratedRegex("(custom_awards/awards|items|leaderboards|data|_days)/$")]
    private static partial Regex TakesNullItems();

    /// <summary>Reads a text through the store, and returns it as it would be stored again.</summary>
    static (string Text, bool IsDamaged) Read(Type type, string text)
    {
        const string key = "record";
        var preferences = Stage.Current.Preferences;
        // Clearing everything also removes a damaged mark left by an earlier read, which would
        // otherwise be reported for this one.
        preferences.DeleteAll();
        preferences.SetText(key, text);
        var store = new PrefsDataProvider(Json);
        // The type is known only at run time, so the generic method is built by reflection.
        var value = typeof(PrefsDataProvider).GetMethod(nameof(store.GetValue))!.MakeGenericMethod(type).Invoke(store, [key, null]);
        // The output is not used; the call is there to throw if the value that was read holds a
        // null where its type allows none.
        JsonSerializer.Serialize(value, Strict);
        return (Json.ToJson(value), preferences.Has(key + ".damaged"));
    }

    static JsonNode With(JsonNode record, string path, string value)
    {
        var copy = record.DeepClone();
        var steps = path.Split('/', StringSplitOptions.RemoveEmptyEntries).Select(Uri.UnescapeDataString).ToArray();
        // Walks to the node that holds the last step, as only an owner can replace its child. For
        // "Levels/5/LevelNum" that is the sixth item of Levels. A member that is missing on the
        // way, or an index outside its list, makes this fail.
        var owner = steps[..^1].Aggregate(copy, (node, step) => node is JsonArray ? node[int.Parse(step)]! : node[step]!);
        // Parsing "null" gives a C# null, which is stored as a JSON null. An object also accepts a
        // new member here, while a list only replaces an item it has.
        if (owner is JsonArray) owner[int.Parse(steps[^1])] = JsonNode.Parse(value);
        else owner[steps[^1]] = JsonNode.Parse(value);
        return copy;
    }

    /// <summary>Every member and item below a node, with its path.</summary>
    static IEnumerable<(string Path, JsonNode? Node)> Nodes(JsonNode? node, string path)
    {
        var children = node switch
        {
            JsonObject members => members.Select(member => (Path: $"{path}{Uri.EscapeDataString(member.Key)}/", Node: member.Value)),
            JsonArray items => items.Select((item, index) => (Path: $"{path}{index}/", Node: item)),
            _ => [],
        };
        // A parent comes before what is below it. Values and nulls have no children, which ends
        // the recursion.
        return children.SelectMany(child => Nodes(child.Node, child.Path).Prepend(child));
    }

    /// <summary>
    /// Only texts, numbers and booleans count as values. Nulls, empty lists and empty objects are
    /// passed over, so losing one is not seen as a loss.
    /// </summary>
    static IEnumerable<(string Path, string Value)> Values(JsonNode? record) =>
        Nodes(record, "").Where(below => below.Node is JsonValue).Select(below => (below.Path, below.Node!.ToJsonString()));
}
