/*
 * Builds a themed panel over the whole window with the fan picture on it, at most 280 by 180
 * units; nothing here starts or awaits the loading, so the opener has to close it.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>A screen that shows only the game's picture while something loads.</summary>
public sealed class LoadingScreenVc : AbstractWindowViewController
{
    public override string ScreenId => "loading_screen";

    public static LoadingScreenVc Build(SceneObject window)
    {
        window.Fill().Add(new Panel()).Themed(CommonThemeColor.Background);
        var picture = window.AddChild("Picture");
        picture.Size = new(280, 180);
        picture.Add(new Image("pictures/fan") { KeepAspect = true, TakesClicks = false });
        picture.Add(new LocalizedRectTransform());
        return window.Add(new LoadingScreenVc());
    }
}
