using Corvane.Core;

namespace Corvane.Ui;

/// <summary>One language: its texts and how they are written.</summary>
public interface ILocalizationFile
{
    /// <summary>The language's name in the game, like "de"; several codes for one language stand with commas between.</summary>
    string LanguageCode { get; }

    /// <summary>Whether it is written from right to left, so that windows are mirrored.</summary>
    bool IsArabic { get; }

    /// <summary>Whether its texts stand in where another language lacks one.</summary>
    bool IsDefault { get; }

    /// <summary>Whether captions take its fonts; if not, they keep those that they have.</summary>
    bool IsNeedUpdateFont => true;

    /// <summary>Reads the texts again; null when they can't be read.</summary>
    LocalizationData? ReadTexts();

    /// <summary>Reads how its letters are set in each style.</summary>
    IReadOnlyList<RichTextFont> ReadFonts();
}

/// <summary>The languages of the game, or of a module with texts of its own.</summary>
public interface ILocalizationFiles
{
    IReadOnlyList<ILocalizationFile> Files { get; }

    /// <summary>Whether Arabic texts show their numbers in Eastern Arabic digits.</summary>
    bool UseHindu { get; }

    /// <summary>Whether Arabic texts date by the Hijri calendar.</summary>
    bool UseHijriCalendar { get; }
}

/// <summary>A language whose texts and fonts are files that ship with the game.</summary>
public sealed record LocalizationRichTextFile(
    string LanguageCode,
    string File,
    string FontFile = "Configs/RichTextFonts",
    bool IsArabic = false,
    bool IsDefault = false,
    bool IsNeedUpdateFont = true) : ILocalizationFile
{
    public LocalizationData? ReadTexts() => ResourcesLoader.LoadAsset<LocalizationData>(File);

    public IReadOnlyList<RichTextFont> ReadFonts() => ResourcesLoader.LoadAsset<RichTextFontFile>(FontFile)?.Fonts ?? [];
}

/// <summary>The languages that ship with the game.</summary>
public sealed record LocalizationRichTextFiles(LocalizationRichTextFile[] FilesList, bool UseHindu = false, bool UseHijriCalendar = false) : ILocalizationFiles
{
    IReadOnlyList<ILocalizationFile> ILocalizationFiles.Files => FilesList;
}

/// <summary>The texts of one language, as its file holds them.</summary>
public sealed record LocalizationData(LocalizationItem[] LocalizationList);

/// <summary>One text of a language.</summary>
public readonly record struct LocalizationItem(string Key, string Value);

/// <summary>Finds a language by its code.</summary>
public static class LocalizationFileExtensions
{
    /// <summary>The language with this code, or else the first one with a code that begins so.</summary>
    public static ILocalizationFile? Find(this ILocalizationFiles files, string code) =>
        files.Files.FirstOrDefault(file => file.EqualsCode(code)) ?? files.Files.FirstOrDefault(file => file.EqualsStartOfCode(code));

    public static bool EqualsCode(this ILocalizationFile file, string code) => file.Codes().Contains(code);

    public static bool EqualsStartOfCode(this ILocalizationFile file, string code) =>
        file.Codes().Any(own => own.StartsWith(code, StringComparison.Ordinal));

    static string[] Codes(this ILocalizationFile file) => file.LanguageCode.ToLowerInvariant().Split(',', StringSplitOptions.TrimEntries);
}
