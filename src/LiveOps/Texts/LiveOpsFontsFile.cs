using SkiaSharp;

namespace Corvane.LiveOps;

public enum LiveOpsFontStyle
{
    DisplayBold,
    DisplaySemibold,
    DisplayRegular,
    Bold,
    Semibold,
    Regular,
}

/// <summary>How a language sets a style: in a font file of the pack, in a weight, or both.</summary>
public sealed record LiveOpsFontAsset(LiveOpsFontStyle FontStyle, int? Weight = null, SKTypeface? FontAndroid = null);

/// <summary>The fonts of one language of a pack.</summary>
public sealed record LiveOpsFontsFile(IReadOnlyList<LiveOpsFontAsset> Fonts);
