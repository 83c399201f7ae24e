using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>Plays the animations of a phone on its side one at a time. Of those that were requested, the first in a fixed order goes next.</summary>
public sealed class SpiderLandscapeGameScreenAnimationsHandler : Component
{
    readonly HashSet<SpiderLandscapeUIAnimation> requested = [];

    public required SpiderLandscapeUIAnimation FadeOut { get; init; }

    public required SpiderLandscapeUIAnimation FadeIn { get; init; }

    public required SpiderLandscapeUIAnimation HighscoreBeaten { get; init; }

    public required SpiderLandscapeUIAnimation NoMoreMoves { get; init; }

    /// <summary>The animation that was started last.</summary>
    public SpiderLandscapeUIAnimation? CurrentPlaying { get; private set; }

    /// <summary>Queues one of the four animations, or shows its end at once.</summary>
    public void RequestAnimation(SpiderLandscapeUIAnimation animation, bool instant, Action? onCompleted = null)
    {
        if (instant)
        {
            animation.PlayInstant();
            onCompleted?.Invoke();
            return;
        }
        requested.Add(animation.OnComplete(onCompleted));
        Stage.FrameWithin(0);
    }

    /// <summary>Takes back a request, or aborts the animation if it has begun.</summary>
    public void Cancel(SpiderLandscapeUIAnimation animation)
    {
        requested.Remove(animation);
        animation.Abort();
    }

    /// <summary>Completes the playing animation and drops those that wait, with their callbacks.</summary>
    public void Dispose()
    {
        CurrentPlaying?.Complete();
        foreach (var animation in requested.ToList()) Cancel(animation);
    }

    protected override void OnLateUpdate()
    {
        if (requested.Count == 0 || CurrentPlaying is { IsPlaying: true }) return;
        CurrentPlaying = ((SpiderLandscapeUIAnimation[])[FadeOut, FadeIn, HighscoreBeaten, NoMoreMoves]).First(requested.Contains);
        requested.Remove(CurrentPlaying);
        CurrentPlaying.Play();
    }
}
