using Corvane.Stages;

namespace Corvane.Game.Menus;

/// <summary>Closes a sheet when the player clicks beside it. Unlike a button it takes no tint and no focus.</summary>
sealed class Backdrop(Action clicked) : Component, IClickable
{
    void IClickable.Clicked(Pointer pointer)
    {
        if (pointer.Button == MouseButton.Left) clicked();
    }
}
