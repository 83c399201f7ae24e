using System.Text.RegularExpressions;

namespace Corvane.Game.Table;

/// <summary>Makes the picture of any card out of the one file that draws its face style.</summary>
/// <remarks>The file shows the ace of spades, and holds the other ranks and suits and the red ink beside it.</remarks>
public static partial class FacePicture
{
    /// <summary>The card as SVG text: rank "A", "2" to "10", "J", "Q" or "K"; suit 'S', 'H', 'D' or 'C'.</summary>
    /// <remarks>A compact card has a smaller rank and small suit, which stay in sight in a long pile.</remarks>
    public static string Of(string aceOfSpades, string rank, char suit, bool isCompact = false) =>
        (isCompact ? CompactTransform().Replace(aceOfSpades, "transform=") : aceOfSpades)
            .Replace("href=\"#A", $"href=\"#{rank}")
            .Replace("href=\"#S", $"href=\"#{suit}")
            .Replace("url(#black)", suit is 'H' or 'D' ? "url(#red)" : "url(#black)");

    /// <summary>The name of a part's compact transform, with the usual one that it replaces.</summary>
    [GeneratedRegex("""transform="[^"]*" data-compact=""")]
    private static partial Regex CompactTransform();
}
