namespace Corvane.Ui;

/// <summary>Gives texts by their keys.</summary>
public interface ITexts
{
    /// <summary>Raised when all texts must be read again.</summary>
    event Action? OnLanguageChange;

    string GetValueByKey(string key);
}
