/*
 * Pairs sheet names with actions that start the developer tools and open the rules editor, the
 * test menu or a test deal. Editor sheets reach their page as a user would, through a routine that
 * works down a list of names, selecting columns and clicking controls.
 */
using Corvane.Core;
using Corvane.DevTools;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Workshop.Sheets;

/// <summary>The rules editor with each of its pages and dialogs, and the test scene.</summary>
static class EditorSheets
{
    public static (string Name, Action<Stage> Open)[] All =>
    [
        ("editor-deck", InEditor()),
        ("editor-tableau", InEditor("Tableau 3")),
        ("editor-ranks", InEditor("Foundation 8", "Drop-down")),
        ("editor-waste", InEditor("Waste 1")),
        ("editor-stacking", InEditor("Stacking")),
        ("editor-moving", InEditor("Moving")),
        ("editor-matrix", InEditor("One card")),
        ("editor-card-places", InEditor("Card places", "Waste", "Cards 10..19")),
        ("editor-camera", InEditor("Camera")),
        ("editor-open", InEditor("Open")),
        ("editor-name", InEditor("New", "OK")),
        ("test-menu", stage => DevToolsApp.Start(stage)),
        ("test-deal", stage => DevToolsApp.Create(stage).Begin(() => Test.Play(RulePresets.Klondike))),
        ("test-problem", stage => DevToolsApp.Create(stage).Begin(() =>
        {
            // The rules must be saved under this name first, because the deal is then started by
            // name.
            new RulesLibrary(stage).Save("empty", new());
            Test.Play("empty");
        })),
    ];

    /// <summary>Opens the editor, and clicks the controls and columns of these names one after the other.</summary>
    static Action<Stage> InEditor(params string[] clicks) => stage => DevToolsApp.Create(stage).Begin(() =>
    {
        Test.OpenEditor();
        ProjectContext.Instance.Run(Click(stage, clicks));
    });

    /// <summary>
    /// The pause comes before each name, the first included, so that what the last click opened can
    /// appear before it is searched. A column of that name is preferred to a control. A name that
    /// matches neither makes First throw.
    /// </summary>
    static IEnumerator<Wait> Click(Stage stage, string[] names)
    {
        foreach (var name in names)
        {
            yield return Wait.Seconds(0.6);
            var canvas = stage.Scenes.Find<EditorCanvas>()!;
            if (canvas.Columns.FirstOrDefault(view => view.Object.Name == name) is { } column) canvas.Selected = column;
            else stage.Scenes.Active.Root.GetAllBelow<Control>().First(control => control.Object.Name == name).Click();
        }
    }
}
