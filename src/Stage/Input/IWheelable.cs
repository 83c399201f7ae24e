namespace Corvane.Stages;

/// <summary>A component that handles the mouse wheel.</summary>
public interface IWheelable
{
    /// <summary>Returns whether it handled the wheel; if not, its parents are asked.</summary>
    bool Wheeled(Pointer pointer);
}
