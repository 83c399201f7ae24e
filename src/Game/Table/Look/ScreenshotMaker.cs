using System.Numerics;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>Takes a picture of the board without buttons and messages, for the results of a deal.</summary>
public sealed class ScreenshotMaker(StyleProvider styles, bool isPhone) : Component
{
    /// <summary>The felt around the cards, in table units.</summary>
    const float Margin = 1;

    /// <summary>The picture's height by its width on a phone that lies on its side; on an upright one it is square.</summary>
    const float LandscapeAspect = 0.509f;

    /// <summary>Elsewhere the picture has the board's proportions, between these.</summary>
    const float LeastAspect = 0.6f, MostAspect = 1.4f;

    /// <summary>The table tops that are plain enough to be darkened towards the picture's edges.</summary>
    static readonly BackgroundStyle[] BackgroundStylesWithShadows = [BackgroundStyle.Background1];

    /// <summary>An off-screen camera that sees only the piles and the cards.</summary>
    public required Camera Camera { get; init; }

    /// <summary>The board as it was when a random or an event deal was won.</summary>
    public Picture? BeforeWinAnimationTexture { get; set; }

    /// <summary>Takes the picture. The whole board is on it, whatever the window shows.</summary>
    /// <param name="board">The rectangle around all cards and piles.</param>
    /// <param name="withVignette">Whether a plain table top is darkened towards the edges.</param>
    /// <param name="isCentred">Whether the board lies in the middle, rather than at the top as on the table.</param>
    public Picture CaptureGameViewAsTexture(Box board, bool withVignette, bool isCentred)
    {
        var screen = Stage.Screen.Size;
        var needed = board.Size + new Vector2(2 * Margin);
        var phoneAspect = Stage.Screen.IsWide ? LandscapeAspect : 1;
        var shape = new Vector2(1, isPhone ? phoneAspect : Math.Clamp(needed.Y / needed.X, LeastAspect, MostAspect));
        var size = shape * MathF.Max(needed.X, needed.Y / shape.Y);
        // A phone shows it almost as large as its window. Elsewhere more than this would only delay the results.
        var width = isPhone ? MathF.Min(screen.X, screen.Y / shape.Y) : MathF.Min(screen.X, screen.Y) / MathF.Max(1, shape.Y);
        var pixels = Vector2.Truncate(shape * width);

        Camera.Object.WorldPosition = isCentred ? board.Center : new(board.Center.X, board.Max.Y + Margin - size.Y / 2);
        Camera.Height = screen.Y * size.X / pixels.X;
        var ground = AddGround(size, withVignette && BackgroundStylesWithShadows.Contains(styles.BackgroundStyle));
        var picture = Camera.TakePicture(Box.At(screen / 2, pixels));
        ground.DestroyNow();
        return picture;
    }

    /// <summary>The picture may reach beyond the window, and so beyond the table top that is on screen.</summary>
    SceneObject AddGround(Vector2 size, bool withVignette) => Camera.Object.AddChild("Ground", ground =>
    {
        ground.Size = size * 1.01f;
        // In the window's proportions, the picture that the table is drawn with serves here too.
        var top = ground.AddChild("Top");
        top.Size = Stage.Screen.Size * MathF.Max(ground.Width / Stage.Screen.Size.X, ground.Height / Stage.Screen.Size.Y);
        top.Add(new Image(styles.Background.Path));
        if (withVignette) ground.AddChild("Vignette").Fill().Add(new Panel { Gradient = Gradient.Radial(Color.Black.Alpha(0), Color.Black.Alpha(0.2f)) });
    });
}
