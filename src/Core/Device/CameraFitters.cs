using System.Numerics;
using Corvane.Stages;

namespace Corvane.Core;

/// <summary>Zooms the camera on its object at the start, so that it shows as much along the long side as on a reference screen.</summary>
public sealed class CameraOrthoSizeFitter : Component
{
    public Vector2 ReferenceResolution { get; init; } = new(1334, 750);

    protected override void OnStarted() => Get<Camera>()!.Height /= GetZoom(ReferenceResolution);

    internal static float GetZoom(Vector2 reference) => ScreenUtils.ScreenAspect / (reference.X / reference.Y);
}

/// <summary>Zooms as <see cref="CameraOrthoSizeFitter"/> does, but on request, and exposes the visible size.</summary>
public sealed class CameraSizeFitter : Component
{
    public Vector2 ReferenceResolution { get; init; } = new(1334, 750);

    /// <summary>Whether all other cameras are zoomed too, and switched off.</summary>
    public bool UseForAllCameras { get; init; }

    public Vector2 SizeInUnits { get; private set; }

    public bool IsInited { get; private set; }

    /// <summary>Fits the camera; only the first call acts.</summary>
    public void Init()
    {
        if (IsInited) return;

        IsInited = true;
        var own = Get<Camera>()!;
        var zoom = CameraOrthoSizeFitter.GetZoom(ReferenceResolution);
        own.Height /= zoom;
        SizeInUnits = new(ScreenUtils.ScreenAspect * own.Height, own.Height);
        if (!UseForAllCameras) return;

        foreach (var other in Stage.Scenes.FindAll<Camera>().Where(camera => camera != own))
        {
            other.Height /= zoom;
            other.Object.Active = false;
        }
    }
}
