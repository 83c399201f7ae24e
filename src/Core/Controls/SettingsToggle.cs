using System.Numerics;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>A switch whose thumb slides to the right when it is on, and to the left when it is off.</summary>
public sealed class SettingsToggle : Control
{
    const double SlideSeconds = 0.3;

    bool isOn, isSliding;

    /// <summary>The sliding knob; its position is relative to the middle of the switch.</summary>
    public required SceneObject Thumb { get; init; }

    /// <summary>The object that shrinks away while the switch is on.</summary>
    public SceneObject? CheckMark { get; init; }

    /// <summary>Raised with the value each time that it is set, and when the switch comes into view.</summary>
    public event Action<bool>? OnSet;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn != value) SetIsOn(value);
        }
    }

    /// <summary>Sets the value without animation, optionally without raising <see cref="OnSet"/>.</summary>
    public void SetIsOn(bool value, bool dontInvokeCallback = false)
    {
        isOn = value;
        if (!dontInvokeCallback) OnSet?.Invoke(value);
        if (isSliding) return;
        Thumb.X = ThumbX;
        CheckMark?.Scale = MarkScale;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetIsOn(isOn);
    }

    protected override void Choose()
    {
        if (isSliding) return;
        isSliding = true;
        IsOn = !isOn;
        CheckMark?.ScaleTo(MarkScale, SlideSeconds).RealTime();
        Thumb.MoveXTo(ThumbX, SlideSeconds).RealTime().OnEnded(() => isSliding = false);
    }

    float ThumbX => isOn ? MathF.Abs(Thumb.X) : -MathF.Abs(Thumb.X);

    Vector2 MarkScale => isOn ? Vector2.Zero : Vector2.One;
}
