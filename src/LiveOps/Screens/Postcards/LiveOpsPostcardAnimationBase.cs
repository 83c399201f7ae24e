using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>What moves on a finished postcard while it is in view.</summary>
public abstract class LiveOpsPostcardAnimationBase : Component
{
    public abstract void StartAnimation();

    public abstract void StopAnimation();

    protected override void OnDisabled() => StopAnimation();
}

/// <summary>Lets a picture blink.</summary>
public sealed class LiveOpsPostcardAnimationMock(Image picture) : LiveOpsPostcardAnimationBase
{
    Motion? blinking;

    public override void StartAnimation() => blinking ??= picture.FadeTo(0, 0.5).Ease(Ease.InOutBack).Repeat(-1).RealTime();

    public override void StopAnimation()
    {
        blinking?.Kill();
        blinking = null;
        picture.Color = picture.Color.Alpha(1);
    }
}
