using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>
/// Opens the results on a phone that lies on its side: a copy of the board picture appears, and shrinks into its frame while the rest
/// fades in.
/// </summary>
public sealed class SpiderLandscapeWinScreenOpenAnimation(ResultsLayout layout, BoardPicture board, bool isRecord) : SpiderLandscapeUIAnimation
{
    const double StartDelay = 0.1, FadeInSeconds = 0.25, ScaleSeconds = 0.4;
    const float StartScale = 1.8f;

    readonly BoardPicture copy = board.AddCopy(layout.Object);

    protected override Motion PlayInternal()
    {
        layout.Background.Group.Alpha = layout.WinLayer.Alpha = board.Group.Alpha = 0;
        layout.WinLayer.TakesClicks = false;
        var sequence = new Sequence()
            .Pause(StartDelay)
            .Call(() => copy.Approach(board, StartScale, 0))
            .Append(copy.Group.FadeTo(1, FadeInSeconds))
            .Join(layout.Background.Group.FadeTo(1, FadeInSeconds))
            .Append(Moves.Count(0, 1, ScaleSeconds, share => copy.Approach(board, StartScale, share)).Ease(Ease.InOutCubic))
            .Join(layout.WinLayer.FadeTo(1, ScaleSeconds))
            .Call(PlayInstantInternal);
        return isRecord ? sequence.Call(layout.Celebrate) : sequence;
    }

    protected override void PlayInstantInternal()
    {
        layout.Background.Group.Alpha = layout.WinLayer.Alpha = board.Group.Alpha = 1;
        layout.WinLayer.TakesClicks = true;
        copy.Object.Active = false;
    }
}
