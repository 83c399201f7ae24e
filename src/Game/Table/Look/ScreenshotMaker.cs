using System.Numerics;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>Takes a picture of the board without buttons and messages, for the results of a deal.</summary>
public sealed class ScreenshotMaker : Component
{
    const float MostMargin = 100, RoomAbove = 50;

    /// <summary>The camera that shows the table.</summary>
    public required Camera TableCamera { get; init; }

    /// <summary>A camera aside that sees the table and its cards only.</summary>
    public required Camera Camera { get; init; }

    /// <summary>The board as it was when the deal was won.</summary>
    public Picture? BeforeWinAnimationTexture { get; private set; }

    /// <summary>Takes the picture around the piles, as high as it is wide if the window has the room.</summary>
    public void CaptureGameView(Box piles)
    {
        Camera.Object.WorldPosition = TableCamera.Object.WorldPosition;
        Camera.Height = TableCamera.Height;
        var (screen, left, right) = (Stage.Screen.Size, TableCamera.ToScreen(new(piles.Min.X, piles.Max.Y)), TableCamera.ToScreen(piles.Max));
        var margin = Math.Clamp((screen.X - (right.X - left.X)) / 2, 0, MostMargin);
        var width = right.X - left.X + margin;
        var lower = new Vector2(left.X - margin / 2, left.Y + RoomAbove - width);
        var part = new Box(Vector2.Max(lower, Vector2.Zero), Vector2.Min(lower + new Vector2(width), screen));
        BeforeWinAnimationTexture = Camera.TakePicture(part);
    }
}
