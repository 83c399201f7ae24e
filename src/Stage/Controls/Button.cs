namespace Corvane.Stages;

/// <summary>Raises <see cref="Clicked"/> when it is clicked or activated with the keyboard.</summary>
public sealed class Button : Control
{
    /// <summary>Raised for each click; an error in one listener doesn't stop the others.</summary>
    public event Action? Clicked;

    /// <summary>Removes all listeners.</summary>
    public void ClearClicked() => Clicked = null;

    protected override void Choose() => Clicked.Raise(this);
}
