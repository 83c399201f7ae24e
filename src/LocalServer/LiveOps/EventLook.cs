using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Corvane.Core;

namespace Corvane.LocalServer;

/// <summary>
/// The packs of one look, each made from the files of <c>assets/events/NAME</c> when it is first asked for.
/// They name the drawings, which ship with the game; clients read no SVG text from a server.
/// </summary>
public sealed class EventLook
{
    const string SharedPictures = "pictures/";

    static readonly string[] Kinds = ["banner", "resources", "texts", "awards"];

    readonly string folder;
    readonly Dictionary<string, Lazy<byte[]>> packs;

    public EventLook(string assets, string name, bool hasPostcards)
    {
        folder = Path.Combine(assets, "events", name);
        Name = name;
        HasPostcards = hasPostcards;
        packs = Kinds.ToDictionary(kind => kind, kind => new Lazy<byte[]>(() => QZRPackageWriter.Pack(GetEntries(kind))));
    }

    public string Name { get; }

    /// <summary>Its name as the keys of texts have it.</summary>
    public string TextKey => Name.Replace('-', '_');

    /// <summary>Whether its events are postcards; otherwise they are maps.</summary>
    public bool HasPostcards { get; }

    /// <summary>Returns the name of the picture of a quality, from 1, in the pack "awards".</summary>
    public static string AwardName(int quality) => $"award{quality}";

    /// <summary>Returns the container "banner", "resources", "texts" or "awards"; null for any other name.</summary>
    public byte[]? GetPack(string kind) => packs.GetValueOrDefault(kind)?.Value;

    /// <summary>Lists what goes into a container.</summary>
    public IEnumerable<(string Name, byte[] Bytes)> GetEntries(string kind) => kind switch
    {
        "texts" => TextEntries(),
        "awards" => AwardEntries(),
        _ => EntriesOf(kind),
    };

    /// <summary>Lists the files of a subfolder by their names without ending, and the game's own pictures that its records name.</summary>
    IEnumerable<(string Name, byte[] Bytes)> EntriesOf(string subfolder)
    {
        var files = Directory.GetFiles(Path.Combine(folder, subfolder)).Order(StringComparer.Ordinal).ToList();
        var shared = files.Where(file => Path.GetExtension(file) == ".json")
            .SelectMany(file => TextsIn(JsonNode.Parse(File.ReadAllText(file))))
            .Where(text => text.StartsWith(SharedPictures, StringComparison.Ordinal))
            .Distinct();
        return files.Select(file => (Path.GetFileNameWithoutExtension(file), Content(file)))
            .Concat(shared.Select(name => (name, Encoding.UTF8.GetBytes(name + ".svg"))));

        byte[] Content(string file) => Path.GetExtension(file) == ".svg"
            ? Encoding.UTF8.GetBytes($"events/{Name}/{subfolder}/{Path.GetFileName(file)}")
            : File.ReadAllBytes(file);
    }

    /// <summary>Turns texts.json, which has the languages of each key side by side, into one entry for each language.</summary>
    IEnumerable<(string, byte[])> TextEntries()
    {
        var texts = JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, string>>>(File.ReadAllBytes(Path.Combine(folder, "texts.json"))) ?? [];
        var languages = texts.SelectMany(text => text.Value, (text, language) => (Code: language.Key, Item: new { text.Key, language.Value, Fonts = 1 }))
            .ToLookup(text => text.Code, text => text.Item);
        var listed = languages.Select(language => new { LangCode = language.Key, LocalizationFile = language.Key });
        var settings = new { UsePersianNumbers = false, languages = listed };
        return languages.Select(language => (language.Key, JsonSerializer.SerializeToUtf8Bytes(new { Items = language })))
            .Prepend(("LiveOpsLocalizationSettings", JsonSerializer.SerializeToUtf8Bytes(settings)));
    }

    IEnumerable<(string, byte[])> AwardEntries()
    {
        var entries = EntriesOf("resources").ToDictionary();
        var look = JsonSerializer.Deserialize<BundleData>(entries["LiveOpsBundleData"]);
        return (look?._qualityAwards ?? []).Select(award => (AwardName(award.Quality), entries[award.Sprite]));
    }

    static IEnumerable<string> TextsIn(JsonNode? node) => node switch
    {
        JsonObject members => members.SelectMany(member => TextsIn(member.Value)),
        JsonArray items => items.SelectMany(TextsIn),
        JsonValue value when value.TryGetValue<string>(out var text) => [text],
        _ => [],
    };

    sealed record BundleData(Award[] _qualityAwards);

    sealed record Award(int Quality, string Sprite);
}
