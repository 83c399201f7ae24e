using System.Text;
using System.Text.Json;
using System.Xml;
using System.Xml.Linq;
using Corvane.Game.Table;

namespace Corvane.Game.App;

/// <summary>Looks for missing and truncated files before the game starts, since many are read only in the middle of a game.</summary>
static class AssetCheck
{
    /// <summary>The settings that have no defaults in the code.</summary>
    static readonly string[] RequiredConfigs =
    [
        "BackgroundStyles", "CardAnimation", "DailyChallengeSettings", "DailyChallengeSoundSettings", "EventProgramme",
        "GameSettingsSpider", "HintAnimation", "LevelCipher", "LocalizationRichTextFiles", "RewardedManagerSettings", "RichTextFonts",
        "Scoring", "SoundsConfigSpider", "SpiderDailyChallengeConfig", "SpiderTutorial", "ThemesCatalog", "winrate_spider",
    ];

    static IEnumerable<string> Required =>
    [
        .. RequiredConfigs.Select(name => $"Configs/{name}.json"),
        .. Enum.GetValues<CardStyle>().Select(style => style.GetPath() + ".svg"),
        "texts/en.json",
        "levels/game_spider_data.db",
    ];

    /// <summary>Returns a message that names the first file that can't be used, or null.</summary>
    public static string? FindDamage(string assetsFolder)
    {
        var required = Required.Select(name => Path.GetFullPath(name, assetsFolder)).ToList();
        if (required.Find(file => !File.Exists(file)) is { } missing) return $"{missing} is missing.";

        return required.Union(Directory.EnumerateFiles(Path.GetFullPath("Configs", assetsFolder), "*.json"))
            .Select(FindDamageIn)
            .FirstOrDefault(damage => damage != null);
    }

    static string? FindDamageIn(string file)
    {
        try
        {
            if (file.EndsWith(".json", StringComparison.Ordinal)) ReadJson(file);
            // XElement.Load takes a path for an address, and may read its %20 as a space.
            else if (file.EndsWith(".svg", StringComparison.Ordinal)) XElement.Parse(File.ReadAllText(file));
            return null;
        }
        catch (Exception error) when (error is JsonException or XmlException or IOException or UnauthorizedAccessException)
        {
            return $"{file} can't be used: {error.Message}";
        }
    }

    static void ReadJson(string file)
    {
        // Read as text, which drops the byte order mark that some editors write.
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(File.ReadAllText(file)));
        while (reader.Read()) reader.Skip();
    }
}
