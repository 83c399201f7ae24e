using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Has the captions made below its object take a module's texts in place of the game's.</summary>
public sealed class ModuleTexts(ITexts? texts) : Component
{
    public ITexts? Texts { get; set; } = texts;

    /// <summary>Returns the texts of the module above an object, or else the game's; null before any are set up.</summary>
    public static ITexts? Of(SceneObject at) => at.GetAbove<ModuleTexts>()?.Texts ?? LocalizationController.Instance;
}
