namespace Corvane.Game.Table;

/// <summary>Gives the picture of a table top the shape of the place where it is shown.</summary>
public static class BackgroundPicture
{
    /// <summary>The picture as SVG text in another size: its light follows the shape, its grain stays as fine as it was drawn.</summary>
    public static string Of(string svg, int width, int height) =>
        svg.Replace("width=\"1600\" height=\"1000\"", $"width=\"{width}\" height=\"{height}\"");
}
