namespace Corvane.Ui;

/// <summary>Tells which language the device asks for, in the device's own words.</summary>
public interface ILanguageDetector
{
    string GetLocalizationCode();
}

/// <summary>Asks the device for its language. A test group may keep players in Asia in English.</summary>
public sealed class LanguageDetector(Func<string> deviceLanguage, ILocalizationFiles files) : ILanguageDetector
{
    static readonly string[] ForceENCodes = ["zh", "zh-cn", "zh-hk", "zh-mo", "zh-sg", "zh-tw", "ko", "ja", "zhhant", "zhsg", "zhtw", "zhhk"];

    /// <summary>Whether the player is in that group; until the groups are known, nobody is.</summary>
    public Func<bool> IsInEnglishGroup { get; set; } = () => false;

    public string GetLocalizationCode()
    {
        var code = deviceLanguage();
        if (!IsInEnglishGroup()) return code;
        var spoken = (files.Find(LocalizationTextFileProvider.FormatLangCode(code, out var parts)) ?? files.Find(parts[0]))?.LanguageCode ?? "en";
        return ForceENCodes.Contains(spoken) ? "en" : spoken;
    }
}
