using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>
/// Opens the plain results of a run: the board picture shrinks into its frame, then the score comes from above and the buttons from
/// below.
/// </summary>
public sealed class EndlessModeWinScreenAnimation
{
    /// <summary>How far from their places the score and the buttons begin.</summary>
    const float BlockOffset = 64;

    readonly ResultsLayout layout;
    readonly HighscoreWinScreenAnimationConfig config;
    readonly BoardPicture board, copy;
    readonly float startScale;

    public EndlessModeWinScreenAnimation(ResultsLayout layout, HighscoreWinScreenAnimationConfig config, bool isTablet)
    {
        this.layout = layout;
        this.config = config;
        startScale = isTablet ? config.TabletGameViewFakeScale : 1;
        board = layout.Board ?? throw new ArgumentException("The screen shows no board.", nameof(layout));
        copy = board.AddCopy(layout.Object);
        layout.WinLayer.Alpha = 0;
        layout.Head.Block.Hide();
        layout.Buttons.Hide();
        // The frame has its size once the window was laid out.
        Deferred.DoNextFrame(() => copy.Approach(board, startScale, 0), copy);
    }

    /// <summary>Fades the copy of the picture, which is seen first.</summary>
    public Group Copy => copy.Group;

    /// <param name="onComplete">Called when the buttons begin to come.</param>
    public Sequence Run(Action onComplete) => new Sequence()
        .Append(Moves.Count(0, 1, config.ScaleDuration, share => copy.Approach(board, startScale, share)).Ease(config.ShowSequenceEase))
        .Append(layout.WinLayer.FadeTo(1, config.FadeDuration).Ease(config.ShowSequenceEase))
        .Call(copy.Object.Destroy)
        .Append(layout.Head.Block.SlideIn(BlockOffset, config.TopNodeMoveDuration).Ease(config.MoveEase))
        .Call(onComplete)
        .Append(layout.Buttons.SlideIn(-BlockOffset, config.BottomNodeMoveDuration).Ease(config.MoveEase))
        .On(layout);
}
