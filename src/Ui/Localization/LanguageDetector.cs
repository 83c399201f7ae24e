namespace Corvane.Ui;

/// <summary>Provides the device's language code, as the device reports it.</summary>
public interface ILanguageDetector
{
    string GetLocalizationCode();
}

/// <summary>Asks the device for its language. An A/B group may keep players in Asia in English.</summary>
public sealed class LanguageDetector(Func<string> deviceLanguage, ILocalizationFiles files, Func<bool>? isInEnglishGroup = null) : ILanguageDetector
{
    static readonly string[] ForceENCodes = ["zh", "zh-cn", "zh-hk", "zh-mo", "zh-sg", "zh-tw", "ko", "ja", "zhhans", "zhhant", "zhsg", "zhtw", "zhhk"];

    public string GetLocalizationCode()
    {
        var code = deviceLanguage();
        if (isInEnglishGroup?.Invoke() != true) return code;
        var spoken = (files.Find(LocalizationTextFileProvider.FormatLangCode(code, out var parts)) ?? files.Find(parts[0]))?.LanguageCode ?? "en";
        return ForceENCodes.Contains(spoken) ? "en" : spoken;
    }
}
