using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>A piece of a map: the path runs through it, and its decorations lie in the map's background layer.</summary>
public class MapElementWithBackground : Component
{
    public required MapPath Path { get; init; }

    /// <summary>The part that carries the decorations. It is destroyed with the piece.</summary>
    public required SceneObject BackgroundObjectsTransform { get; init; }

    /// <summary>Destroys the piece and its decorations at once, so that their animations end here and without their callbacks.</summary>
    public void Remove()
    {
        BackgroundObjectsTransform.DestroyNow();
        Object.DestroyNow();
    }
}
