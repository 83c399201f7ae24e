using System.Text;
using System.Text.Json.Nodes;
using Corvane.Core;

namespace Corvane.LocalServer;

/// <summary>Packs what all tournaments download, from the files that ship with the game: the names of their screens, and their texts.</summary>
public static class TournamentContent
{
    /// <summary>The texts that tournaments show begin like this.</summary>
    static readonly string[] TextPrefixes = ["tournaments_", "common_"];

    public static void AddTo(ShippedContent content, DataFolder assets)
    {
        content.Add("tournament_bundle", () => Pack("TournamentsBundleData", Read(assets, "Configs/TournamentsBundleData.json")));
        content.Add("tournament_texts", () => Pack("TournamentsLocalizationRichFiles", Languages(assets).ToJsonString()));
    }

    /// <summary>Returns the game's list of languages with the fonts, and each language's texts in place of its file's name.</summary>
    static JsonNode Languages(DataFolder assets)
    {
        var languages = Parse(assets, "Configs/LocalizationRichTextFiles");
        languages["Fonts"] = Parse(assets, "Configs/RichTextFonts")["Fonts"]!.DeepClone();
        foreach (var language in languages["FilesList"]!.AsArray().OfType<JsonObject>())
        {
            var texts = Parse(assets, (string)language["File"]!)["LocalizationList"]!.AsArray();
            texts.RemoveAll(text => !TextPrefixes.Any(prefix => ((string)text!["Key"]!).StartsWith(prefix, StringComparison.Ordinal)));
            language.Remove("File");
            language["LocalizationList"] = texts.DeepClone();
        }
        return languages;
    }

    static JsonNode Parse(DataFolder assets, string name) => JsonNode.Parse(Read(assets, name + ".json"))!;

    static string Read(DataFolder assets, string name) => File.ReadAllText(assets.GetPath(name));

    static byte[] Pack(string entry, string text) => QZRPackageWriter.Pack([(entry, Encoding.UTF8.GetBytes(text))]);
}
