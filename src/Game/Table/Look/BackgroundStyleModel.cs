using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>A table top: its picture, those that are laid over it, its name and the colours that go with it.</summary>
public sealed class BackgroundStyleModel
{
    const string Folder = "pictures/backgrounds";

    const int MostElements = 20;

    public BackgroundStyle Style;

    /// <summary>The name of its picture, and of the folder of those that lie over it.</summary>
    public string BackgroundName = "";

    public int AdditionalElementsCount;

    /// <summary>The key of its name.</summary>
    public string LocalizationKey = "";

    /// <summary>Its colour at the window's edges, which the strip behind an ad banner has too.</summary>
    public Color BannerWaferColor;

    /// <summary>Its colour where the light falls.</summary>
    public Color LightColor;

    /// <summary>The colour of panels and dimming over it: a little darker than its edges.</summary>
    public Color Shade => Color.Lerp(BannerWaferColor, Color.Black, 0.25f);

    public string Path => $"{Folder}/{BackgroundName}";

    /// <summary>The pictures that lie over it, the lowest first.</summary>
    public IEnumerable<string> ElementPaths => Enumerable.Range(1, Math.Clamp(AdditionalElementsCount, 0, MostElements))
        .Select(number => $"{Folder}/elements/{BackgroundName}/{number}");
}
