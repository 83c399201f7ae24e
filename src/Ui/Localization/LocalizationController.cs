using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Gives the game's texts; a text that the player's language lacks comes in the default one.</summary>
public class LocalizationController : ILocalizationController
{
    public LocalizationController(LocalizationTextFileProvider provider)
    {
        Provider = provider;
        NumberFormatter = new(provider);
        // The first instance is the game's; modules with their own texts create further ones.
        Stage.Current.Get<Kept>().Instance ??= this;
    }

    public event Action? OnLanguageChange;

    /// <summary>The game's texts; null until they are set up.</summary>
    public static LocalizationController? Instance => Stage.Current.Get<Kept>().Instance;

    public LocalizationTextFileProvider Provider { get; }
    public CultureNumberFormatter NumberFormatter { get; }
    public bool UseHindu => Provider.UseHindu;
    public bool UseHijriCalendar => Provider.UseHijriCalendar;

    /// <summary>Prepares the shipped texts; until <see cref="Initialize"/>, when the device is asked for its language, they are empty.</summary>
    /// <param name="deviceLanguage">Returns the device's language code.</param>
    /// <param name="isInEnglishGroup">Whether an A/B group keeps this player in English, should the device be in Asia.</param>
    public static LocalizationController Create(Func<string> deviceLanguage, Func<bool>? isInEnglishGroup = null)
    {
        var files = ResourcesLoader.Require<LocalizationRichTextFiles>("Configs/LocalizationRichTextFiles");
        var detector = new LanguageDetector(deviceLanguage, files, isInEnglishGroup);
        return new(new(detector, new(files), ResourcesLoader.LoadAsset<CultureInfoConfig>("Configs/CultureInfoConfig")));
    }

    /// <summary>Loads the shipped texts at once, in the device's language or another one, for tools and tests that show single windows.</summary>
    public static LocalizationController Open(string? language = null)
    {
        var device = Stage.Current.Device;
        var opened = Create(() => language ?? device.Language);
        opened.Initialize();
        return opened;
    }

    public void Initialize()
    {
        Provider.Initialize();
        Speak();
    }

    /// <summary>The text of a key; "", and an error in the log, when no language has it.</summary>
    public string GetValueByKey(string key)
    {
        if (Provider.GetActualCode() == "") return "";
        if (Provider.GetActualLocalization().TryGetValue(key, out var text)) return text;
        if (Provider.GetDefaultLocalization().TryGetValue(key, out text)) return text;
        Log.Here.Error($"<color=red>[LocalizationTextController] Key {key} not found</color>");
        return TextOfMissing(key);
    }

    /// <summary>The text whose key is the name of a value.</summary>
    public string GetValueByKey<T>(T key) where T : struct, Enum => GetValueByKey(key.ToString());

    public IReadOnlyList<string> GetLanguagesList() => Provider.GetLanguagesList();

    public string GetActual() => Provider.GetActualCode();

    public string GetDefault() => Provider.GetDefaultCode();

    public bool IsExist(string code) => Provider.IsExist(code);

    public bool IsArabic() => Provider.IsArabic;

    public void SetLanguage(string code)
    {
        Provider.SetActualLocalization(code);
        Speak();
    }

    /// <summary>Returns what is shown for a key that no language has.</summary>
    protected virtual string TextOfMissing(string key) => "";

    void Speak()
    {
        NumberFormatter.ConfigureCultureInfo();
        if (Instance == this) Stage.Current.Get<Typesetter>().Language = GetActual();
        OnLanguageChange.Raise();
    }

    sealed class Kept
    {
        public LocalizationController? Instance { get; set; }
    }
}

/// <summary>Queries about the current language.</summary>
public static class LocalizationExtension
{
    public static bool IsCurrentLanguageAsian(this ILocalizationController localization) =>
        localization.GetActual() is var code && (code.Contains("ko") || code.Contains("ja") || code.Contains("zh"));

    /// <summary>In Arabic, returns the text without vowel marks and in the configured digits; in other languages, as it is.</summary>
    public static string FixArabic(this ILocalizationController localization, string text, bool useHinduIfPossible = true) =>
        localization.IsArabic() ? ArabicFixer.Fix(text, showTashkeel: false, useHinduIfPossible && localization.UseHindu) : text;
}
