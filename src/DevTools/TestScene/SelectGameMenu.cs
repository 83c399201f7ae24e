/*
 * Fills a dialog with the games to choose from. A choice goes to Test.Play, which stores the name
 * and loads the test scene again, so the menu itself deals nothing. TestSceneScreen opens it
 * through the WindowsManager, for which TestScene registers Build as the template.
 */
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>Lists the built-in games, and after them the saved documents; choosing one deals it.</summary>
public sealed class SelectGameMenu : AbstractWindowViewController
{
    public override string ScreenId => "select_game";

    public static SelectGameMenu Build(SceneObject window, RulesLibrary library)
    {
        var sheet = window.AddToolDialog();
        var menu = window.Add(new SelectGameMenu());
        var head = sheet.AddToolRow("Head");
        head.AddHeading("Choose a game").Object.Stretched();
        head.AddIconButton("close", menu.Close);
        new GameList(sheet).Show([.. RulePresets.Names, .. library.SavedNames], library, Test.Play);
        sheet.AddDialogButtons().AddToolButton("Open the editor", Test.OpenEditor);
        return menu;
    }

    /// <summary>
    /// Escape does the same as the close button.
    /// </summary>
    protected override void OnSubscribe() => Manager.OnEscape = Close;

    void Close() => Manager.Close<SelectGameMenu>(withOpenPrevious: false);
}
