using System.Globalization;

namespace Corvane.Ui;

/// <summary>What can stand between the digits of a number.</summary>
public enum SeparatorType
{
    NumberGroupSeparator,
    NumberDecimalSeparator,
}

/// <summary>How languages separate the digits of a number.</summary>
public sealed record CultureInfoConfig(CultureInfoData[] CulturesInfo)
{
    /// <summary>The first separator that is given for a language, or null.</summary>
    public string? Find(string languageCode, SeparatorType type) => CulturesInfo
        .Where(culture => culture.LanguageCode.Contains(languageCode))
        .SelectMany(culture => culture.Separators)
        .FirstOrDefault(separator => separator.Type == type)?.Separator;
}

/// <summary>The separators of several languages, whose codes stand with commas between.</summary>
public sealed record CultureInfoData(string LanguageCode, SeparatorInfo[] Separators);

public sealed record SeparatorInfo(SeparatorType Type, string Separator);

/// <summary>Writes numbers as the present language does.</summary>
public sealed class CultureNumberFormatter(LocalizationTextFileProvider provider)
{
    NumberFormatInfo format = NumberFormatInfo.InvariantInfo;

    /// <summary>Takes the separators of the present language over.</summary>
    public void ConfigureCultureInfo()
    {
        format = (NumberFormatInfo)NumberFormatInfo.InvariantInfo.Clone();
        if (provider.GetSeparator(SeparatorType.NumberGroupSeparator) is { Length: > 0 } group) format.NumberGroupSeparator = group;
        if (provider.GetSeparator(SeparatorType.NumberDecimalSeparator) is { Length: > 0 } point) format.NumberDecimalSeparator = point;
    }

    /// <summary>Writes a number; "N0" is whole and grouped.</summary>
    public string FormatNumber<T>(T number, string pattern = "N0") where T : IFormattable => number.ToString(pattern, format);
}
