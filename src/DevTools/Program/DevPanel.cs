using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>A sheet that the <see cref="DevStrip"/> opens over the running game. It is built each time it opens, and destroyed when it closes.</summary>
/// <param name="Name">The label of its tab in the strip, and its title.</param>
/// <param name="Build">Adds its content to a column.</param>
public sealed record DevPanel(string Name, Action<SceneObject> Build)
{
    public float Width { get; init; } = 360;

    /// <summary>
    /// Whether the column fills the window's height and leaves scrolling to its content.
    /// Otherwise the sheet is as tall as its content, and scrolls when that is too long.
    /// </summary>
    public bool FillsHeight { get; init; }

    /// <summary>Whether it stands in the lower left corner, clear of the stock and of the buttons on the results screens.</summary>
    public bool StandsLow { get; init; }
}
