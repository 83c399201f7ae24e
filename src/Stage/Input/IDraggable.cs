namespace Corvane.Stages;

/// <summary>A component that can be dragged.</summary>
public interface IDraggable
{
    /// <summary>The pointer went down on the object or below it, and may become a drag.</summary>
    void Touched(Pointer pointer) { }

    /// <summary>Whether it accepts a drag in this direction; if not, its parents are asked first.</summary>
    bool Takes(Pointer pointer) => true;

    void DragStarted(Pointer pointer) { }

    void Dragged(Pointer pointer) { }

    void DragEnded(Pointer pointer) { }
}
