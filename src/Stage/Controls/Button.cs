namespace Corvane.Stages;

/// <summary>Does something when it is clicked, or chosen with the keys.</summary>
public sealed class Button : Control, IClickable
{
    /// <summary>Called for each click; an error in one listener doesn't stop the others.</summary>
    public event Action? Clicked;

    /// <summary>Takes all listeners away.</summary>
    public void ClearClicked() => Clicked = null;

    /// <summary>Does what a click does, if the button is usable.</summary>
    public void Click()
    {
        if (!IsUsable) return;
        foreach (var listener in Delegate.EnumerateInvocationList(Clicked)) Stage.Guard(listener, this);
    }

    void IClickable.Clicked(Pointer pointer)
    {
        if (pointer.Button == MouseButton.Left) Click();
    }

    protected internal override bool KeyPressed(Key key, Modifiers modifiers)
    {
        if (key is not (Key.Enter or Key.Space)) return false;
        Click();
        return true;
    }
}
