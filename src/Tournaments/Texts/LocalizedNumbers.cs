using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tournaments;

/// <summary>Numbers that stand alone in a caption.</summary>
static class LocalizedNumbers
{
    /// <summary>Returns a number with the separators and digits of the texts that hold for an object.</summary>
    public static string Number(this SceneObject at, int number)
    {
        if (ModuleTexts.Of(at) is not ILocalizationController texts) return $"{number}";
        return texts.FixArabic(texts.NumberFormatter.FormatNumber(number));
    }
}
