using System.Numerics;

namespace Corvane.Stages;

/// <summary>Hit tests and conversions from and to screen pixels.</summary>
public sealed partial class Screen
{
    /// <summary>From a place on the screen in pixels to the own space of an object.</summary>
    public Vector2 ToLocal(Vector2 screen, SceneObject space) =>
        CameraOf(space) is { } camera ? space.ToLocal(camera.ToWorld(screen)) : Vector2.Zero;

    /// <summary>From the own space of an object to a place on the screen in pixels.</summary>
    public Vector2 FromLocal(Vector2 point, SceneObject space) =>
        CameraOf(space) is { } camera ? camera.ToScreen(space.ToWorld(point)) : Vector2.Zero;

    /// <summary>The foremost object that takes clicks at a place of the screen: what is on a canvas comes before all else. For what a group swallows, it is the group's parent.</summary>
    public SceneObject? Hit(Vector2 screen) => Hit(screen, onCanvas: true) ?? Hit(screen, onCanvas: false);

    internal SceneObject? Hit(Vector2 screen, bool onCanvas)
    {
        if (stage.Changes.OrderChanged) Sort();
        for (var c = cameras.Count - 1; c >= 0; c--)
        {
            if (cameras[c].IsAside) continue;
            var (camera, world) = (cameras[c], cameras[c].ToWorld(screen));
            for (var i = items.Count - 1; i >= 0; i--)
            {
                var (graphic, group, mask) = (items[i].Graphic, items[i].Group, items[i].Mask);
                if (items[i].Canvas != null != onCanvas || !graphic.TakesClicks || !items[i].IsSeenBy(camera)) continue;
                if (group is { AllTakeClicks: false }) continue;
                if (!graphic.Object.TryToLocal(world, out var own) || !graphic.Covers(own)) continue;
                if (mask == null || mask.Shows(world)) return group?.Swallowing?.Object.Parent ?? graphic.Object;
            }
        }
        return null;
    }
}
