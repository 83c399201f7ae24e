/*
 * Turns the controller's bare language-change signal into an event that carries the language code,
 * and answers language queries straight from the controller.
 */
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Tells windows and modules of the game's language.</summary>
public sealed class LocalizationListener : ILocalizationListener
{
    readonly ILocalizationController localization;

    public LocalizationListener(ILocalizationController localization)
    {
        this.localization = localization;
        // Reads the code only on raising; LocalizationController has switched by then, so
        // subscribers get the new language.
        localization.OnLanguageChange += () => LocalizationChanged.Raise(GetLanguageCode());
    }

    public event Action<string>? LocalizationChanged;

    /// <summary>
    /// From LocalizationController this is "" until Initialize has taken a language.
    /// </summary>
    public string GetLanguageCode() => localization.GetActual();

    public string GetDefaultLanguageCode() => localization.GetDefault();

    public bool IsArabic() => localization.IsArabic();
}
