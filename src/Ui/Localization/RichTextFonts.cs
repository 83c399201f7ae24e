using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>The styles of text in windows, from the smallest print to the largest title.</summary>
public enum ProjectFontStyle
{
    BodyDefault = 0,
    BodyBold = 1,
    BodyItalic = 2,
    BodyBoldItalic = 3,
    BodyBlack = 4,
    CalloutDefault = 5,
    CalloutBold = 6,
    CalloutItalic = 7,
    CalloutBoldItalic = 8,
    CalloutBlack = 9,
    Caption1Default = 10,
    Caption1Bold = 11,
    Caption1Italic = 12,
    Caption1BoldItalic = 13,
    Caption2Default = 14,
    Caption2Bold = 15,
    Caption2Italic = 16,
    Caption2BoldItalic = 17,
    Caption3Medium = 18,
    FootnoteDefault = 19,
    FootnoteBold = 20,
    FootnoteItalic = 21,
    FootnoteBoldItalic = 22,
    FootnoteMedium = 23,
    LargeTitleDefault = 24,
    LargeTitleBold = 25,
    ExtraTitleBold = 26,
    HeadlineBold = 27,
    HeadlineBoldItalic = 28,
    SubheadlineDefault = 29,
    SubheadlineBold = 30,
    SubheadlineItalic = 31,
    SubheadlineBoldItalic = 32,
    Title1Default = 33,
    Title1Bold = 34,
    Title2Default = 35,
    Title2Bold = 36,
    Title3Default = 37,
    Title3Bold = 38,
}

/// <summary>How a language sets the letters of a style.</summary>
public sealed record RichTextFont(ProjectFontStyle Style, float FontSize, int Weight = 500, bool Italic = false, float LineSpace = 1.1f, float CharSpace = 0);

/// <summary>The fonts of one or more languages, as their file holds them.</summary>
public sealed record RichTextFontFile(RichTextFont[] Fonts);

/// <summary>Gives the font for a style in the current language.</summary>
public sealed class RichTextFontsController(ILocalizationFiles settings)
{
    IReadOnlyList<RichTextFont> fonts = [];

    public ILocalizationFiles Settings => settings;

    /// <summary>Takes the fonts of a language.</summary>
    public void Initialize(string actualCode)
    {
        var found = settings.Files.FirstOrDefault(file => file.LanguageCode == actualCode)?.ReadFonts() ?? [];
        if (found.Count > 0) fonts = found;
        else Log.Here.Error($"[Localization] - {nameof(RichTextFontsController)} - Missing configuration for language: {actualCode}");
    }

    /// <summary>The font for a style, or else the first one; null when there is none at all.</summary>
    public RichTextFont? GetFont(ProjectFontStyle style) => fonts.FirstOrDefault(font => font.Style == style) ?? fonts.FirstOrDefault();
}
