using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>
/// Flies a copy of the board picture from the middle of the table into its frame. The picture is hidden from the moment that this is
/// made.
/// </summary>
public sealed class NHSWinScreenAnimation
{
    const float StartScale = 1.4f;

    readonly ResultsLayout layout;
    readonly BoardPicture board;
    readonly NHSWinScreenAnimationConfig config;
    readonly float descriptionAlpha;

    public NHSWinScreenAnimation(ResultsLayout layout, BoardPicture board, NHSWinScreenAnimationConfig config)
    {
        this.layout = layout;
        this.board = board;
        this.config = config;
        var description = layout.Head.Description;
        descriptionAlpha = description.Color.A;
        description.Color = description.Color.Alpha(0);
        board.Group.Alpha = 0;
    }

    /// <param name="playParticles">Called when it is time for the fireworks.</param>
    /// <param name="finished">Called when the picture has landed.</param>
    public void Play(Action playParticles, Action finished)
    {
        var copy = board.AddCopy(layout.Object);
        var flight = Moves.Count(0, 1, config.MoveDuration, share =>
        {
            copy.Group.Alpha = share;
            copy.Approach(board, StartScale, share);
        });
        var naming = layout.Head.Description.FadeTo(descriptionAlpha, config.MoveDuration - config.LevelNumberOffset);
        new Sequence()
            .Append(flight.Ease(config.Ease))
            .Insert(config.LevelNumberOffset, naming.Ease(config.Ease))
            .CallAt(config.ParticlesOffset, playParticles)
            .Delay(config.StartDelay)
            .On(layout)
            .OnCompleted(() =>
            {
                copy.Object.Destroy();
                board.Group.Alpha = 1;
                finished();
            });
    }
}
