/*
 * Answers lookups of texts and fonts from one language's entries in a localization pack.
 * LocalizationChanged picks the language, then fills the dictionary and the fonts that
 * GetTranslation and GetFontAsset read. Until it has run, or when it finds no language or pack,
 * both lookups find nothing.
 */
using System.Diagnostics.CodeAnalysis;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The texts and fonts of one pack in the game's language, or else in the game's default language.</summary>
public sealed class LiveOpsLocalizationProvider(LiveOpsLocalizationSettings settings, ILocalizationListener listener)
{
    readonly Dictionary<string, string> translations = [];
    LiveOpsFontsFile? fonts;

    public LiveOpsLocalizationSettings Settings => settings;

    /// <summary>Chooses the language again and reads it.</summary>
    public void LocalizationChanged()
    {
        translations.Clear();
        fonts = null;
        // The default is tried only when the current language matches neither by full code nor by
        // its two letters: "pt-BR" looks for "ptbr", then "pt", and only then for the default.
        var language = settings.GetLanguageSettings(listener.GetLanguageCode()) ?? settings.GetLanguageSettings(listener.GetDefaultLanguageCode());
        if (language == null || settings.Pack is not { } pack) return;

        fonts = language.FontsFilePath is { } path ? pack.Load<LiveOpsFontsFile>(path) : language.FontsFile;
        var isArabic = language.LangCode.StartsWith(LiveOpsLocalization.Arabic, StringComparison.Ordinal);
        foreach (var item in pack.Load<LiveOpsLocalizationData>(language.LocalizationFile)?.Items ?? [])
        {
            var text = isArabic && item.Fonts != 0 ? ArabicFixer.Fix(item.Value, showTashkeel: true, settings.UsePersianNumbers) : item.Value;
            // The first item with a key wins; a later one is only logged.
            if (!translations.TryAdd(item.Key, text)) Log.Here.Error($"[LiveOpsLocalization] duplicate key: {item.Key} for language: {language.LangCode}");
        }
    }

    public bool GetTranslation(string key, [NotNullWhen(true)] out string? text) => translations.TryGetValue(key, out text);

    public LiveOpsFontAsset? GetFontAsset(LiveOpsFontStyle fontStyle)
    {
        if (fonts == null) return null;
        var font = fonts.Fonts.FirstOrDefault(font => font.FontStyle == fontStyle);
        if (font == null) Log.Here.Error($"[LiveOpsLocalization] no font for FontStyle: {fontStyle}");
        return font;
    }
}
