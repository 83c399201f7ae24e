using System.Globalization;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Updates the caption on its object when the language changes.</summary>
public abstract class LocalizedRichTextComponent : Component
{
    /// <summary>Where texts and fonts come from; unless set, those of the module above the caption, or else the game's.</summary>
    public ITexts? Localization { get; set; }

    protected Caption Caption => Get<Caption>()!;

    /// <summary>Whether the caption is there and filled, so that changes must be shown.</summary>
    protected bool IsFollowing { get; private set; }

    /// <summary>Brings the caption up to date.</summary>
    public abstract void Apply();

    protected override void OnCreated()
    {
        Localization ??= ModuleTexts.Of(Object);
        if (Localization != null) Localization.OnLanguageChange += Apply;
        IsFollowing = true;
        Apply();
    }

    protected override void OnDestroyed()
    {
        if (Localization != null) Localization.OnLanguageChange -= Apply;
    }
}

/// <summary>Writes the text of a key into the caption on its object.</summary>
public sealed class LocalizedRichTextField : LocalizedRichTextComponent
{
    string key = "";
    object[] values = [];

    /// <summary>Whether an Arabic text loses its vowel marks and gets uniform digits; if not, it is shown as it is written.</summary>
    public bool NeedArabicFix { get; init; } = true;

    /// <summary>Whether those digits are Eastern Arabic where the language settings ask for them; if not, they are always Western.</summary>
    public bool UseHinduIfPossible { get; init; } = true;

    public string Key
    {
        get => key;
        set => Write(value);
    }

    /// <summary>Shows the text of a key, with values for its placeholders {0}, {1}, …</summary>
    public void Write(string newKey, params object[] newValues)
    {
        (key, values) = (newKey, newValues);
        if (IsFollowing) Apply();
    }

    public override void Apply()
    {
        // Without localization, the key itself is shown.
        var text = Localization?.GetUnfixedText(key, values) ?? key;
        Caption.Text = NeedArabicFix && Localization != null ? Localization.Fix(text, UseHinduIfPossible) : text;
    }
}

/// <summary>Sets the caption on its object in a style of the current language.</summary>
public sealed class LocalizedRichTextFont : LocalizedRichTextComponent
{
    ProjectFontStyle style;

    /// <summary>Whether the caption also takes the style's size and spacings; if not, only its typeface, weight and slant.</summary>
    public bool NeedUpdateFontStyleSettings { get; set; } = true;

    public ProjectFontStyle FontStyle
    {
        get => style;
        set
        {
            style = value;
            if (IsFollowing) Apply();
        }
    }

    public override void Apply()
    {
        if (Fonts is not { ActualFile.IsNeedUpdateFont: true } fonts || fonts.GetFont(style) is not { } font) return;
        Caption.Typeface = font.Typeface;
        Caption.Weight = font.Weight;
        Caption.Italic = font.Italic;
        if (!NeedUpdateFontStyleSettings) return;
        Caption.Size = font.FontSize;
        Caption.LineSpacing = font.LineSpace;
        Caption.LetterSpacing = font.CharSpace;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Fonts?.OnFontsUpdated += Apply;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Fonts?.OnFontsUpdated -= Apply;
    }

    RichTextFontsController? Fonts => Localization?.Language()?.Provider.FontsController;
}

/// <summary>Extension methods for localized texts.</summary>
public static class LocalizedTexts
{
    /// <summary>Has a caption show the text of a key in every language: <c>o.Add(new Caption()).Says("settings_title")</c>.</summary>
    public static Caption Says(this Caption caption, string key, params object[] values)
    {
        var field = caption.Get<LocalizedRichTextField>() ?? new();
        field.Write(key, values);
        if (field.Object == null) caption.Object.Add(field);
        return caption;
    }

    /// <summary>Sets a caption in one of the game's styles.</summary>
    public static Caption In(this Caption caption, ProjectFontStyle style)
    {
        if (caption.Get<LocalizedRichTextFont>() is { } font) font.FontStyle = style;
        else caption.Object.Add(new LocalizedRichTextFont { FontStyle = style });
        return caption;
    }

    /// <summary>Returns the text of a key with values for its placeholders {0}, {1}, …; integers are grouped as in the language.</summary>
    public static string GetText(this ITexts texts, string key, params object[] values) => texts.Fix(texts.GetUnfixedText(key, values));

    /// <summary>As <see cref="GetText"/>, but leaves the vowel marks and digits of Arabic as they are written.</summary>
    internal static string GetUnfixedText(this ITexts texts, string key, object[] values)
    {
        var language = texts.Language();
        var text = texts.GetValueByKey(key);
        return values.Length > 0 ? string.Format(CultureInfo.InvariantCulture, text, [.. values.Select(Written).Select(Fixed)]) : text;

        object Fixed(object value) => texts is IFixedTexts own ? own.FixValue($"{value}") : value;

        object Written(object value) => value switch
        {
            int number when language != null => language.NumberFormatter.FormatNumber(number),
            long number when language != null => language.NumberFormatter.FormatNumber(number),
            _ => value,
        };
    }

    /// <summary>Fixes the Arabic of one of some texts as their language does, unless they come fixed.</summary>
    internal static string Fix(this ITexts texts, string text, bool useHinduIfPossible = true) =>
        texts is IFixedTexts ? text : texts.Language()?.FixArabic(text, useHinduIfPossible) ?? text;

    /// <summary>Returns the fonts and number formats that go with some texts: their own, or else the game's.</summary>
    internal static ILocalizationController? Language(this ITexts texts) => texts as ILocalizationController ?? LocalizationController.Instance;
}
