using System.Numerics;

namespace Corvane.Game.Screen;

/// <summary>The sizes of a results screen in a window of some shape.</summary>
/// <param name="GameViewWidth">The width of the board picture with its border.</param>
/// <param name="BorderSize">The width of that border.</param>
/// <param name="Spacing">The room between two blocks.</param>
/// <param name="NumberSize">The size of the score's figures.</param>
/// <param name="RaysScale">How far the rays reach, as a share of their full size.</param>
public sealed record ResultsMetrics(float GameViewWidth, float BorderSize, float Spacing, float NumberSize, float RaysScale)
{
    /// <summary>Whether the window is so low that the rows and the sign above the title must be smaller to be seen at once.</summary>
    public bool IsLow { get; private init; }

    /// <summary>A phone narrower than this share of its height is a long one.</summary>
    const float LongPhoneAspect = 0.56f;

    /// <summary>In a wide window the picture takes its half, from this width up to this length of its longer side.</summary>
    const float LeastWideView = 226, MostWideView = 540;

    /// <summary>The picture's longer side in a tall window of a tablet is what the texts leave, between these two.</summary>
    const float LeastTallView = 226, MostTallView = 300;

    /// <summary>A wide window, or a tall one of a tablet, that is lower than this sets the texts as a phone does.</summary>
    const float LowHeight = 574, LowTallHeight = 840;

    /// <summary>The height of the texts and the buttons in a tall window, and in a low one.</summary>
    const float TextsHeight = 591, LowTextsHeight = 450;

    /// <param name="room">The size of the window's safe area.</param>
    /// <param name="pictureAspect">The board picture's height divided by its width.</param>
    /// <param name="isTablet">Whether the device is a tablet or a desktop.</param>
    /// <param name="isCompressed">Whether a phone must make room for the tournament widget.</param>
    public static ResultsMetrics For(Vector2 room, float pictureAspect, bool isTablet, bool isCompressed)
    {
        // In widths of the picture.
        var longerSide = MathF.Max(1, pictureAspect);
        if (room.X > room.Y)
        {
            var isLow = room.Y < LowHeight;
            var fitting = MathF.Min(room.X * (isLow ? 0.48f : 0.44f), (room.Y - (isLow ? 56 : 112)) / pictureAspect);
            return new(MathF.Round(Math.Clamp(fitting, LeastWideView, MostWideView / longerSide)), 10, isLow ? 8 : 20, isLow ? 48 : 80, 0.75f) { IsLow = isLow };
        }
        if (isTablet)
        {
            var isLow = room.Y < LowTallHeight;
            var left = room.Y - (isLow ? LowTextsHeight : TextsHeight);
            var view = Math.Clamp(left / pictureAspect * longerSide, LeastTallView, MostTallView);
            return new(MathF.Round(view / longerSide), 10, isLow ? 12 : 24, isLow ? 48 : 68, 0.85f) { IsLow = isLow };
        }
        var isLong = room.X / room.Y < LongPhoneAspect;
        var raysScale = isLong ? 0.65f : 0.55f;
        return isCompressed ? new(156, 6, isLong ? 12 : 8, 40, raysScale) : new(210, 10, isLong ? 20 : 12, 52, raysScale);
    }
}
