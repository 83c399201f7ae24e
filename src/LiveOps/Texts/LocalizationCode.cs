using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>A language code in the form that packs use: "pt-BR" is "ptbr".</summary>
public readonly struct LocalizationCode(string code)
{
    public string FullCode { get; } = LocalizationTextFileProvider.FormatLangCode(code, out _);

    public string LanguageCode => FullCode.Length > 2 ? FullCode[..2] : FullCode;

    public string? CountryCode => FullCode.Length > 2 ? FullCode[2..] : null;
}
