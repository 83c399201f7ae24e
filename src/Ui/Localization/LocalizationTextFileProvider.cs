using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Reads the texts of the current language, which is the device's until another one is chosen, and of the default one.</summary>
public sealed class LocalizationTextFileProvider(
    ILanguageDetector languageDetector,
    RichTextFontsController fontsController,
    CultureInfoConfig? cultureInfoConfig = null)
{
    static readonly char[] Delimiters = [' ', '-', '_'];

    ILocalizationFile? actual, fallback;
    Dictionary<string, string> actualTexts = [], defaultTexts = [];

    public RichTextFontsController FontsController => fontsController;
    public bool UseHindu => Settings.UseHindu;
    public bool UseHijriCalendar => Settings.UseHijriCalendar;
    public bool IsArabic => actual?.IsArabic ?? false;
    public bool IsDefault => actual?.IsDefault ?? false;

    ILocalizationFiles Settings => fontsController.Settings;

    /// <summary>Finds the device's language and reads its texts.</summary>
    public void Initialize()
    {
        fallback = Settings.Files.FirstOrDefault(file => file.IsDefault);
        if (fallback == null)
        {
            fallback = Settings.Files[0];
            Log.Here.Error($"[Localization] No language is the default one; it is \"{fallback.LanguageCode}\"");
        }
        defaultTexts = Read(fallback);
        var code = languageDetector.GetLocalizationCode();
        var language = Find(code);
        // Who only has a system in another language did nothing wrong.
        if (language == null && Stage.Current.Device.Options.Language.Length > 0)
            Log.Here.Warning($"[Localization] There are no texts in \"{code}\"; they are in \"{fallback.LanguageCode}\"");
        Take(language ?? fallback);
    }

    public IReadOnlyList<string> GetLanguagesList() => [.. Settings.Files.Select(file => file.LanguageCode)];

    public bool IsExist(string code) => Settings.Files.Any(file => file.LanguageCode == code);

    public string GetActualCode() => actual?.LanguageCode ?? "";

    public string GetDefaultCode() => fallback?.LanguageCode ?? "";

    public IReadOnlyDictionary<string, string> GetActualLocalization() => actualTexts;

    public IReadOnlyDictionary<string, string> GetDefaultLocalization() => defaultTexts;

    /// <summary>Changes the language; a code that no language has changes nothing.</summary>
    public void SetActualLocalization(string code)
    {
        if ((Settings.Files.FirstOrDefault(file => file.LanguageCode == code) ?? Settings.Find(code)) is { } found) Take(found);
    }

    /// <summary>What the current language puts between the digits of a number; null when the settings don't say.</summary>
    public string? GetSeparator(SeparatorType type) => cultureInfoConfig?.Find(GetActualCode(), type);

    /// <summary>The smallest number that the current language groups.</summary>
    public int GroupsFrom => cultureInfoConfig?.GroupsFrom(GetActualCode()) ?? 0;

    /// <summary>Brings a device's code into the form of the game's: "zh-Hans-CN" is "zhhans", "en_US" is "enus".</summary>
    public static string FormatLangCode(string code, out string[] parts)
    {
        parts = code.ToLowerInvariant().Split(Delimiters);
        return string.Concat(parts.Take(2));
    }

    ILocalizationFile? Find(string deviceCode) => Settings.Find(FormatLangCode(deviceCode, out var parts)) ?? Settings.Find(parts[0]);

    void Take(ILocalizationFile language)
    {
        actual = language;
        actualTexts = language == fallback ? defaultTexts : Read(language);
        fontsController.Initialize(language.LanguageCode);
    }

    static Dictionary<string, string> Read(ILocalizationFile language)
    {
        var items = language.ReadTexts()?.LocalizationList ?? [];
        var texts = new Dictionary<string, string>(items.Length);
        foreach (var (key, value) in items)
            if (!texts.TryAdd(key, value))
                Log.Here.Error($"[Localization] \"{language.LanguageCode}\" has two texts for \"{key}\"; the first one counts");
        return texts;
    }
}
