namespace Corvane.Stages;

/// <summary>Does something when it is clicked, or chosen with the keys.</summary>
public sealed class Button : Control
{
    /// <summary>Called for each click; an error in one listener doesn't stop the others.</summary>
    public event Action? Clicked;

    /// <summary>Takes all listeners away.</summary>
    public void ClearClicked() => Clicked = null;

    protected override void Choose() => Stage.Raise(Clicked, this);
}
