using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>A piece of a map: the path runs through it, and its decorations lie in the map's background layer.</summary>
public class MapElementWithBackground : Component
{
    public required MapPath Path { get; init; }

    /// <summary>The part that carries the decorations. It is destroyed with the piece.</summary>
    public required SceneObject BackgroundObjectsTransform { get; init; }

    /// <summary>Destroys the piece and its decorations.</summary>
    public void Remove()
    {
        BackgroundObjectsTransform.Destroy();
        Object.Destroy();
    }
}
