using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>The texts of a tournament's language bundle. A key that the bundle lacks is shown as it is.</summary>
public sealed class BundledLocalizationController(LocalizationTextFileProvider provider) : LocalizationController(provider)
{
    /// <summary>Changes to the game's language, or to the bundle's default one if it lacks that.</summary>
    public void Follow(string languageCode) => SetLanguage(IsExist(languageCode) ? languageCode : GetDefault());

    protected override string TextOfMissing(string key) => key;
}
