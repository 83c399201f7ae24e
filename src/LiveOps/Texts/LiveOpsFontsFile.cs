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

/// <summary>How a language sets a style. The game has one typeface, so a pack chooses only its weight.</summary>
public sealed record LiveOpsFontAsset(LiveOpsFontStyle FontStyle, int Weight);

/// <summary>The fonts of one language of a pack.</summary>
public sealed record LiveOpsFontsFile(IReadOnlyList<LiveOpsFontAsset> Fonts);
