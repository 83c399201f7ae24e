using Corvane.Core;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>What a tournament's language bundle holds: its texts in each language, and the fonts of all.</summary>
public sealed record LocalizationRichFiles(BundledLanguage?[]? FilesList, RichTextFont?[]? Fonts, bool UseHindu = false, bool UseHijriCalendar = false)
    : ILocalizationFiles
{
    /// <summary>Whether there is a language, and nothing in the bundle is missing.</summary>
    public bool IsValid => FilesList is [_, ..] && FilesList.All(language => language is { IsValid: true }) && Fonts is [_, ..] && !Fonts.Contains(null);

    IReadOnlyList<ILocalizationFile> ILocalizationFiles.Files => field ??=
        [.. (FilesList ?? []).OfType<BundledLanguage>().Select(language => language with { Fonts = language.Fonts ?? Fonts })];

    /// <summary>Loads the font files that the fonts name from their bundle; returns false when one is missing or damaged.</summary>
    public bool LoadTypefaces(QZRPackageParser bundle)
    {
        var fonts = ((ILocalizationFiles)this).Files.SelectMany(language => language.ReadFonts());
        foreach (var sharing in fonts.Where(font => font.Asset != null).GroupBy(font => font.Asset!))
        {
            if (DownloadedFont.Read(bundle, sharing.Key) is not { } typeface) return false;
            foreach (var font in sharing) font.Typeface = typeface;
        }
        return true;
    }
}

/// <summary>The texts of one language in a bundle; it may have fonts of its own.</summary>
public sealed record BundledLanguage(
    string LanguageCode, LocalizationItem[] LocalizationList, bool IsArabic = false, bool IsDefault = false, RichTextFont?[]? Fonts = null)
    : ILocalizationFile
{
    public bool IsValid => LanguageCode != null && LocalizationList != null && LocalizationList.All(text => text is { Key: not null, Value: not null });

    public LocalizationData ReadTexts() => new(LocalizationList);

    public IReadOnlyList<RichTextFont> ReadFonts() => [.. (Fonts ?? []).OfType<RichTextFont>()];
}
