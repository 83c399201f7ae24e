namespace Corvane.Stages;

/// <summary>A component that knows whether a pointer is over its object or something below it.</summary>
public interface IHoverable
{
    void PointerCame(Pointer pointer);

    void PointerLeft(Pointer pointer);

    /// <summary>The cursor over it; null leaves that to its parents.</summary>
    Cursor? Cursor => null;
}
