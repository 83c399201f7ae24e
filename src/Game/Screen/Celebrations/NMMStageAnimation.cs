using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Says that the run has no moves left. On a phone, turning it ends the text at once; nothing else cuts it short.</summary>
public sealed class NMMStageAnimation(NoMoreMovesView view, OrientationProvider orientation, IDeviceTypeProvider device) : GameScreenAnimation
{
    public override AnimationKind Kind => AnimationKind.NMMStage;

    public override void PlayInstant() => Follow(() => view.Pop(instant: true));

    protected override Motion Begin() => view.Pop(instant: false);

    protected override void OnCreated() => orientation.OrientationChanged += OnOrientationChanged;

    protected override void OnDestroyed() => orientation.OrientationChanged -= OnOrientationChanged;

    void OnOrientationChanged(LumoScreenOrientation _)
    {
        if (!device.IsTablet()) Complete();
    }
}
