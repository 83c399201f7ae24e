using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>The new-game button: filled while it stands alone, soft beside the continue button.</summary>
public sealed class MainScreenBigButton(Button filled, Button soft)
{
    public event Action? Clicked
    {
        add
        {
            filled.Clicked += value;
            soft.Clicked += value;
        }
        remove
        {
            filled.Clicked -= value;
            soft.Clicked -= value;
        }
    }

    public static MainScreenBigButton Build(SceneObject buttons) => new(buttons.AddFilledButton("game_newgame"), buttons.AddSoftButton("game_newgame"));

    public void ApplyColorSettings(bool isSingle)
    {
        filled.Object.Active = isSingle;
        soft.Object.Active = !isSingle;
    }
}
