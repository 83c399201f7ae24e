using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.DevTools;

/// <summary>Lists the built-in games, and after them the saved documents; choosing one deals it.</summary>
public sealed class SelectGameMenu
{
    readonly SceneObject menu;

    public SelectGameMenu(SceneObject screen, RulesLibrary library)
    {
        menu = screen.AddChild("Menu");
        var sheet = menu.AddToolDialog();
        var head = sheet.AddToolRow("Head");
        head.AddHeading("Choose a game").Object.Stretched();
        head.AddIconButton("close", () => Show(false));
        new GameList(sheet).Show([.. RulePresets.Names, .. library.SavedNames], library, Test.Play);
        sheet.AddDialogButtons().AddToolButton("Open the editor", Test.OpenEditor);
        Show(false);
    }

    public void Show(bool isShown)
    {
        menu.Active = isShown;
        menu.MoveToFront();
    }
}
