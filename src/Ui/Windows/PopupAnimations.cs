/*
 * Plays a popup's fade and scale around callbacks that do the actual showing and hiding. PlayShow
 * sets the start values, runs the show callback and then animates; PlayHide animates first and
 * runs the hide callback at the end. Background and content are both optional, and the callbacks
 * run without them too.
 */
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Fades a popup in and lets it grow, for an owner that plays it itself. Windows use <see cref="LumoPopupAnimation"/>.</summary>
public sealed class PopupShowAnimation : Component
{
    public Group? Background { get; init; }

    public Group? Content { get; init; }

    public double DurationShowingBack { get; init; } = 0.3;

    public double DurationShowingContent { get; init; } = 0.3;

    public double ContentAnimationStart { get; init; } = 0.1;

    public float ContentScale { get; init; } = 0.7f;

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        // The start values are set before showLogic, so the popup doesn't appear at full size and
        // opacity first.
        Background?.Alpha = 0;
        Content?.Alpha = 0;
        Content?.Object.Scale = new(ContentScale);
        showLogic();
        Background?.FadeTo(1, DurationShowingBack).RealTime();
        Content?.FadeTo(1, DurationShowingContent / 2).Delay(ContentAnimationStart).RealTime();
        Content?.Object.ScaleTo(1, DurationShowingContent).Ease(Ease.OutBack).Delay(ContentAnimationStart).RealTime();
        // With the defaults, the content's fade ends at 0.1 + 0.15 = 0.25 s and its growth at 0.4
        // s, when this fires. DurationShowingBack isn't counted.
        Moves.Later(ContentAnimationStart + DurationShowingContent, () => onComplete?.Invoke()).RealTime();
    }
}

/// <summary>Fades a popup out and lets it shrink, and leaves it ready to be shown again.</summary>
public sealed class PopupHideAnimation : Component
{
    public Group? Background { get; init; }

    public Group? Content { get; init; }

    public double Duration { get; init; } = 0.2;

    public float ContentScale { get; init; } = 0.7f;

    public void PlayHide(Action hideLogic, Action? onComplete)
    {
        Background?.FadeTo(0, Duration).RealTime();
        Content?.FadeTo(0, Duration).RealTime();
        Content?.Object.ScaleTo(ContentScale, Duration).RealTime();
        Moves.Later(Duration, () =>
        {
            hideLogic();
            onComplete?.Invoke();
            // Restored only after hideLogic, or the popup would flash back at full opacity before
            // it is hidden.
            Background?.Alpha = 1;
            Content?.Alpha = 1;
            Content?.Object.Scale = new(1);
        }).RealTime();
    }
}
