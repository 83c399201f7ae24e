using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Ui;

/// <summary>Shows what a camera sees in a rectangle of a window, and keeps both switched off while it isn't needed.</summary>
public class RawImageUtils : Component
{
    const int LeastSide = 4;

    /// <summary>The rectangle.</summary>
    public required SceneObject RawImage { get; init; }

    /// <summary>A camera that is <see cref="Camera.IsAside"/>.</summary>
    public required Camera TargetCamera { get; init; }

    /// <summary>Holds the camera, and what only it sees.</summary>
    public required SceneObject TargetCameraRoot { get; init; }

    /// <summary>Puts the camera's view into the rectangle; false when that is too small to show anything.</summary>
    public virtual bool Initialize()
    {
        if (RawImage.Width < LeastSide || RawImage.Height < LeastSide) return false;

        if (RawImage.Get<CameraView>() == null) RawImage.Add(new CameraView(TargetCamera));
        return true;
    }

    public virtual void StartRender()
    {
        if (Initialize()) SetActive(true);
    }

    public virtual void StopRender() => SetActive(false);

    /// <summary>Shows the view until this frame is drawn.</summary>
    public virtual void RenderOneFrame()
    {
        StartRender();
        this.DelayFrames(StopRender, 1);
    }

    public void RenderForSeconds(float seconds, bool isRealtime)
    {
        StartRender();
        StopRoutines();
        this.InvokeAction(StopRender, seconds, isRealtime);
    }

    void SetActive(bool active)
    {
        RawImage.Active = active;
        TargetCameraRoot.Active = active;
    }
}
