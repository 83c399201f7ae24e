using System.Text.Json.Serialization;
using Corvane.Stages;
using SkiaSharp;

namespace Corvane.Ui;

/// <summary>How a language sets the letters of a style. <paramref name="Asset"/> is the font file that they come from, where a bundle brings one.</summary>
public sealed record RichTextFont(
    ProjectFontStyle Style, float FontSize, int Weight = 500, bool Italic = false, float LineSpace = 1.1f, float CharSpace = 0, string? Asset = null)
{
    /// <summary>The typeface in the <see cref="Asset"/>, once its bundle is open.</summary>
    [JsonIgnore]
    public SKTypeface? Typeface { get; set; }
}

/// <summary>The fonts of one or more languages, as their file holds them.</summary>
public sealed record RichTextFontFile(RichTextFont[] Fonts);

/// <summary>Gives the font for a style in the current language.</summary>
public sealed class RichTextFontsController(ILocalizationFiles settings)
{
    IReadOnlyList<RichTextFont> fonts = [];

    /// <summary>Raised when captions are to take their fonts again, though the language is the same.</summary>
    public event Action? OnFontsUpdated;

    public ILocalizationFiles Settings => settings;

    /// <summary>The language whose fonts were asked for last; null before that, or when there is no such language.</summary>
    public ILocalizationFile? ActualFile { get; private set; }

    /// <summary>Takes the fonts of a language.</summary>
    public void Initialize(string actualCode)
    {
        ActualFile = settings.Files.FirstOrDefault(file => file.LanguageCode == actualCode);
        var found = ActualFile?.ReadFonts() ?? [];
        if (found.Count > 0) fonts = found;
        else Log.Here.Error($"[Localization] - {nameof(RichTextFontsController)} - Missing configuration for language: {actualCode}");
    }

    /// <summary>Raises <see cref="OnFontsUpdated"/>.</summary>
    public void OnFontsChanged() => OnFontsUpdated?.Invoke();

    /// <summary>The font for a style, or else the first one; null when there is none at all.</summary>
    public RichTextFont? GetFont(ProjectFontStyle style) => fonts.FirstOrDefault(font => font.Style == style) ?? fonts.FirstOrDefault();
}
