namespace Corvane.Stages;

/// <summary>A component that is notified when the pointer goes down on its object, and when that press ends.</summary>
public interface IPressable
{
    void Pressed(Pointer pointer);

    /// <summary>The press has ended: the pointer went up, or a drag took it over.</summary>
    void Released(Pointer pointer) { }
}
