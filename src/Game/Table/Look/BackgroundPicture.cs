namespace Corvane.Game.Table;

/// <summary>Gives the picture of a table top the shape of the place where it is shown.</summary>
public static class BackgroundPicture
{
    /// <summary>The picture as SVG text in another size: its light follows the shape, its grain stays as fine as it was drawn.</summary>
    public static string Of(string svg, int width, int height) =>
        svg.Replace("width=\"1600\" height=\"1000\"", $"width=\"{width}\" height=\"{height}\"");

    /// <summary>The whole picture made small: its grain shrinks with it.</summary>
    public static string InSmall(string svg)
    {
        const int width = 600, height = 400;
        return Of(svg, width, height).Replace("xmlns=", $"viewBox=\"0 0 {width} {height}\" xmlns=");
    }
}
