using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>The new-game button: filled while it stands alone, soft beside the continue button.</summary>
public sealed class MainScreenBigButton(Button filled, Button soft)
{
    public static MainScreenBigButton Build(SceneObject buttons) => new(buttons.AddFilledButton("game_newgame"), buttons.AddSoftButton("game_newgame"));

    /// <summary>Gives the button its work.</summary>
    public void Does(Action clicked)
    {
        filled.Does(clicked);
        soft.Does(clicked);
    }

    public void ApplyColorSettings(bool isSingle)
    {
        filled.Object.Active = isSingle;
        soft.Object.Active = !isSingle;
    }
}
