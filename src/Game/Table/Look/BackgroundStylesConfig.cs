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

    public BackgroundStyleModel Get(BackgroundStyle style) => BackgroundStylesModels.Find(model => model.Style == style) ?? DefaultBackgroundStyle;
}
