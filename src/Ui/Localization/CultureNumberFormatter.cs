using System.Globalization;
using System.Numerics;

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

    /// <summary>The smallest number that a language groups.</summary>
    public int GroupsFrom(string languageCode) =>
        CulturesInfo.FirstOrDefault(culture => culture.LanguageCode.Contains(languageCode))?.GroupsFrom ?? 0;
}

/// <summary>The separators of several languages, whose codes stand with commas between, and the smallest number that they group.</summary>
public sealed record CultureInfoData(string LanguageCode, SeparatorInfo[] Separators, int GroupsFrom = 0);

public sealed record SeparatorInfo(SeparatorType Type, string Separator);

/// <summary>Writes numbers as the current language does.</summary>
public sealed class CultureNumberFormatter(LocalizationTextFileProvider provider)
{
    NumberFormatInfo grouped = NumberFormatInfo.InvariantInfo, plain = NumberFormatInfo.InvariantInfo;
    int groupsFrom;

    /// <summary>Takes over how the current language does it.</summary>
    public void ConfigureCultureInfo()
    {
        grouped = (NumberFormatInfo)NumberFormatInfo.InvariantInfo.Clone();
        if (provider.GetSeparator(SeparatorType.NumberGroupSeparator) is { Length: > 0 } group) grouped.NumberGroupSeparator = group;
        if (provider.GetSeparator(SeparatorType.NumberDecimalSeparator) is { Length: > 0 } point) grouped.NumberDecimalSeparator = point;
        plain = (NumberFormatInfo)grouped.Clone();
        plain.NumberGroupSeparator = "";
        groupsFrom = provider.GroupsFrom;
    }

    /// <summary>Writes a number; "N0" is whole and grouped.</summary>
    public string FormatNumber<T>(T number, string pattern = "N0") where T : INumber<T> =>
        number.ToString(pattern, T.Abs(number) < T.CreateSaturating(groupsFrom) ? plain : grouped);
}
