using Corvane.Stages;

namespace Corvane.Game.Menus;

/// <summary>An area of a bottom bar that clicks one button, and keeps another one disabled while it is pressed.</summary>
public sealed class BottomBarHandler(Button handledButton, Button disabledButton) : Component, IPressable, IClickable
{
    readonly HashSet<int> pointersDown = [];

    void IPressable.Pressed(Pointer pointer)
    {
        pointersDown.Add(pointer.Id);
        disabledButton.Usable = false;
    }

    void IPressable.Released(Pointer pointer)
    {
        pointersDown.Remove(pointer.Id);
        disabledButton.Usable = pointersDown.Count == 0;
    }

    /// <summary>The click goes through even when the handled button is switched off.</summary>
    void IClickable.Clicked(Pointer pointer)
    {
        var wasUsable = handledButton.Usable;
        handledButton.Usable = true;
        handledButton.Click();
        handledButton.Usable = wasUsable;
    }
}
