using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Corvane.Core;
using Corvane.LocalServer;

namespace Corvane.Tests;

/// <summary>An event service whose configuration and tiny packs a test writes.</summary>
sealed class TestEventServer : ILocalService
{
    public const string FirstStamp = "2026-01-01T00:00:00Z", LaterStamp = "2026-02-01T00:00:00Z";

    public List<JsonObject> Events { get; } = [];

    /// <summary>The packs by their addresses below a mirror, like "levels/1".</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    public string[] Mirrors { get; set; } = ["a", "b"];

    /// <summary>Returns a reply in place of the right one, or null.</summary>
    public Func<ServiceRequest, Reply?> Spoil { get; set; } = _ => null;

    public List<ServiceRequest> Requests { get; } = [];

    public IEnumerable<string> Paths => Requests.Select(request => request.Path);

    public static byte[] Pack(params (string Name, string Text)[] entries) =>
        QZRPackageWriter.Pack(entries.Select(entry => (entry.Name, Encoding.UTF8.GetBytes(entry.Text))));

    /// <summary>Returns a level pack's entry: the levels' ids with a bar between stages, and an award at the end of each stage.</summary>
    public static string Sequence(string levels, params object[] moreRewards)
    {
        var stages = levels.Split('|').Select(stage => stage.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToList();
        return JsonSerializer.Serialize(new
        {
            Levels = stages.SelectMany((ids, S) => ids.Select(Id => new { S, D = S + 1, Id })),
            Rewards = stages.Select((_, i) => new { type = "award", level = stages.Take(i + 1).Sum(ids => ids.Length), value = i }).Concat(moreRewards),
        });
    }

    /// <summary>Offers a map of one week with the levels "a b | c d"; <paramref name="changes"/> holds JSON members that differ from that.</summary>
    public JsonObject Offer(int id, string changes = "")
    {
        var entry = JsonNode.Parse($$"""
            {
              "id": {{id}}, "updated_at": "{{FirstStamp}}", "local_prefix": "prefix", "analytics_id": "event{{id}}", "duration": 604800,
              "custom_awards": {"id": {{id}}, "in_pack_type": 0, "awards": [{"id": {{id}}1, "name": "first"}, {"id": {{id}}2, "name": "second"}]}
            }
            """)!.AsObject();
        AddPack("banner_pack", "banner", ("LiveOpsBannerData", """{"_bannerPhone": "Banner", "_bannerTablet": "Banner"}"""));
        AddPack("resource_pack", "resources", ("LiveOpsBundleData", """{"UiScreenSettings": ["Banner"], "EventTopColor": "#112233"}"""));
        AddPack("level_pack", "levels", ("LiveOpsSequence", Sequence("a b | c d")));
        AddPack("localization", "texts", ("LiveOpsLocalizationSettings", "{}"));
        foreach (var (name, value) in JsonNode.Parse($"{{{changes}}}")!.AsObject()) entry[name] = value?.DeepClone();
        Events.Add(entry);
        return entry;

        void AddPack(string field, string folder, (string, string) content)
        {
            Files[$"{folder}/{id}"] = Pack(content);
            entry[field] = new JsonObject { ["id"] = id, ["updated_at"] = FirstStamp, ["url"] = $"{folder}/{id}", ["size"] = 100 };
        }
    }

    /// <summary>Publishes other levels for the first event.</summary>
    public void UpdateLevels(string sequence, string stamp = LaterStamp)
    {
        Files[$"levels/{Events[0]["id"]}"] = Pack(("LiveOpsSequence", sequence));
        Events[0]["updated_at"] = stamp;
        Events[0]["level_pack"]!["updated_at"] = stamp;
    }

    public Reply Answer(ServiceRequest request)
    {
        Requests.Add(request);
        return Spoil(request) ?? request.Path.Split('/', 2) switch
        {
            ["api", "v1/event"] => Reply.Json(new { content = Events }).With("ETag", "config"),
            ["api", "coord"] => Reply.Json(new { content = new { api = Mirrors.Select(mirror => request.Root + mirror) } }),
            [_, var file] when Files.TryGetValue(file, out var bytes) => new(bytes),
            _ => Reply.NotFound,
        };
    }
}
