using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Dims the background while a popup grows into view, and takes both back again.</summary>
public sealed class LumoPopupAnimation : Component, IShowAnimation, IHideAnimation
{
    const double BackAnimationDuration = 0.3, ShowAnimationDuration = 0.4, HideAnimationDuration = 0.2;
    const float StartScale = 0.785f;

    static readonly Ease ScaleEase = Ease.OutBackBy(2);

    Motion? running;

    /// <summary>Fades what dims the windows below.</summary>
    public required Group Back { get; init; }

    /// <summary>Fades the popup itself.</summary>
    public required Group Content { get; init; }

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        // A popup that is still on its way out comes back from where it is.
        if (running is not { IsActive: true })
        {
            Back.Alpha = 0;
            Content.Alpha = 0;
            Content.Object.Scale = new(StartScale);
        }
        running?.Kill();
        showLogic();
        Play(1, BackAnimationDuration, Ease.InOutCirc, ShowAnimationDuration, ScaleEase, onComplete);
    }

    public void PlayHide(Action hideLogic, Action? onComplete)
    {
        running?.Kill();
        Play(0, HideAnimationDuration, Ease.OutCubic, HideAnimationDuration, Ease.OutCubic, hideLogic + onComplete).OnCompleted(() =>
        {
            // The popup may next be shown without this animation.
            Back.Alpha = 1;
            Content.Alpha = 1;
            Content.Object.Scale = new(1);
        });
    }

    Motion Play(float alpha, double backSeconds, Ease backEase, double seconds, Ease ease, Action? onComplete) =>
        running = new Sequence()
            .Append(Back.FadeTo(alpha, backSeconds).Ease(backEase))
            .Join(Content.FadeTo(alpha, seconds).Ease(ease))
            .Join(Content.Object.ScaleTo(alpha == 1 ? 1 : StartScale, seconds).Ease(ease))
            .RealTime()
            .OnEnded(() => onComplete?.Invoke());
}
