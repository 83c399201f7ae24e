namespace Corvane.Ui;

/// <summary>Tells windows the current language.</summary>
public interface ILocalizationListener
{
    /// <summary>Raised with the code of the new language.</summary>
    event Action<string>? LocalizationChanged;

    string GetLanguageCode();

    string GetDefaultLanguageCode();

    /// <summary>Whether the language is written from right to left, so that windows are mirrored.</summary>
    bool IsArabic();
}
