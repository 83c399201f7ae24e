using Corvane.Core;

namespace Corvane.Game.Table;

/// <summary>The table tops that a player can choose from.</summary>
public sealed class BackgroundStylesConfig
{
    const string Path = ResourcesLoader.ConfigsFolderName + "BackgroundStyles";

    /// <summary>What is shown for a style that the list lacks.</summary>
    public BackgroundStyleModel DefaultBackgroundStyle = new();

    public List<BackgroundStyleModel> BackgroundStylesModels = [];

    public static BackgroundStylesConfig Load() =>
        ResourcesLoader.LoadAsset<BackgroundStylesConfig>(Path) ?? throw new FileNotFoundException($"{Path} is missing in the assets.");

    /// <summary>Allocates nothing, since the table asks in every frame.</summary>
    public BackgroundStyleModel Get(BackgroundStyle style)
    {
        foreach (var model in BackgroundStylesModels)
            if (model.Style == style) return model;
        return DefaultBackgroundStyle;
    }
}
