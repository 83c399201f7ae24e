namespace Corvane.Stages;

/// <summary>A component that is notified when the pointer goes down and up on its object without a drag.</summary>
public interface IClickable
{
    void Clicked(Pointer pointer);
}
