namespace Corvane.Ui;

/// <summary>Gives every visible text by its key, in the language of the player.</summary>
public interface ILocalizationController : ITexts
{
    LocalizationTextFileProvider Provider { get; }
    CultureNumberFormatter NumberFormatter { get; }
    bool UseHindu { get; }
    bool UseHijriCalendar { get; }

    void Initialize();
    IReadOnlyList<string> GetLanguagesList();
    string GetActual();
    string GetDefault();
    bool IsExist(string code);
    bool IsArabic();
    void SetLanguage(string code);
}
