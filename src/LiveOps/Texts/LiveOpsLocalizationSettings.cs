using System.Text.Json.Serialization;

namespace Corvane.LiveOps;

/// <summary>One text of a language. <paramref name="Fonts"/> is 0 for a text whose digits must stay as they are in Arabic.</summary>
public sealed record LiveOpsLocalizationItem(string Key, string Value, int Fonts = 0);

/// <summary>The texts of one language, as a pack's entry holds them.</summary>
public sealed record LiveOpsLocalizationData(IReadOnlyList<LiveOpsLocalizationItem> Items);

/// <summary>One language of a pack.</summary>
/// <param name="LangCode">One or more codes, with commas or semicolons between.</param>
/// <param name="LocalizationFile">The entry with its texts.</param>
/// <param name="FontsFile">Its fonts.</param>
/// <param name="FontsFilePath">Or else the entry with its fonts.</param>
public sealed record LiveOpsLanguageSettings(string LangCode, string LocalizationFile, LiveOpsFontsFile? FontsFile = null, string? FontsFilePath = null);

/// <summary>The languages of an event's localization pack.</summary>
public sealed class LiveOpsLocalizationSettings
{
    static readonly char[] Separators = [',', ';'];

    /// <summary>Whether Arabic texts show Eastern Arabic digits.</summary>
    public bool UsePersianNumbers { get; init; }

    public IReadOnlyList<LiveOpsLanguageSettings> languages { get; init; } = [];

    /// <summary>Languages whose fonts are entries of their own. When there are any, they are used in place of <see cref="languages"/>.</summary>
    public IReadOnlyList<LiveOpsLanguageSettings> languagesPaths { get; init; } = [];

    /// <summary>The pack that holds the entries named here.</summary>
    [JsonIgnore]
    public AssetBundle? Pack { get; private set; }

    /// <summary>Returns the settings of a localization pack, or null when they are missing or damaged.</summary>
    public static LiveOpsLocalizationSettings? Load(AssetBundle pack)
    {
        var settings = pack.Load<LiveOpsLocalizationSettings>();
        settings?.Pack = pack;
        return settings;
    }

    /// <summary>Returns the first language that has one of some codes exactly, else the first that has the two letters of one, else null.</summary>
    public LiveOpsLanguageSettings? GetLanguageSettings(string localizationCode)
    {
        var offered = languagesPaths.Count > 0 ? languagesPaths : languages;
        var wanted = Split(localizationCode).Select(code => new LocalizationCode(code)).ToList();
        return First(wanted.Select(code => code.FullCode)) ?? First(wanted.Select(code => code.LanguageCode));

        LiveOpsLanguageSettings? First(IEnumerable<string> codes) =>
            codes.SelectMany(code => offered.Where(language => Split(language.LangCode.ToLowerInvariant()).Contains(code))).FirstOrDefault();
    }

    public List<string> GetLanguages() => [.. (languages.Count > 0 ? languages : languagesPaths).Select(language => language.LangCode)];

    static string[] Split(string codes) => codes.Split(Separators, StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
}
