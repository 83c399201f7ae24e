namespace Corvane.Ui;

/// <summary>Texts whose Arabic is ready for display, by rules of their own. Only the values for their placeholders still need fixing.</summary>
public interface IFixedTexts : ITexts
{
    /// <summary>Returns a value in the digits of these texts.</summary>
    string FixValue(string value);
}
