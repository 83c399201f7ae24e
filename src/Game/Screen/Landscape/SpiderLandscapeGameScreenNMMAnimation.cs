using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Says on a phone on its side that the run has no moves left. Turning the phone ends it at once.</summary>
public sealed class SpiderLandscapeGameScreenNMMAnimation(NoMoreMovesView view, OrientationProvider orientation) : SpiderLandscapeUIAnimation
{
    protected override Motion PlayInternal() => view.Pop(instant: false);

    protected override void PlayInstantInternal() { }

    protected override void OnCreated() => orientation.OrientationChanged += OnOrientationChanged;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        orientation.OrientationChanged -= OnOrientationChanged;
    }

    void OnOrientationChanged(LumoScreenOrientation _)
    {
        if (IsPlaying) Complete();
    }
}
