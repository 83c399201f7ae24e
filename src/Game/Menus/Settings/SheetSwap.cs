using System.Numerics;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>Puts one sheet in the place of another at once, so that the screen behind them stays dimmed.</summary>
sealed class SheetSwap : IWindowTransition
{
    public void Transition(SceneObject oldWindow, SceneObject newWindow, Action onComplete)
    {
        // The new sheet may have faded out when it was last closed.
        if (newWindow.Get<LumoPopupAnimation>() is { } animation)
        {
            animation.Back.Alpha = animation.Content.Alpha = 1;
            animation.Content.Object.Scale = Vector2.One;
        }
        onComplete();
    }
}
