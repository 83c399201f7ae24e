/*
 * Opens the developer's panels over a run by clicking through them by name, as a user would.
 * Clicking starts the tools and sets a timed click for each name, and Logging wraps it to put some
 * entries in the log. The host must be a HeadlessHost, which is told to expect "Test" before
 * anything else happens.
 */
using Corvane.Core;
using Corvane.DevTools;
using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Sheets;

/// <summary>The debug panels and the developer's windows, over a run.</summary>
static class PanelSheets
{
    /// <summary>
    /// The names are a path: each click opens or changes something in which the next name is looked
    /// up. The order therefore matters, as in "Throw a test exception", "OK", "Errors".
    /// </summary>
    public static readonly (string Name, Action<Stage> Open)[] All =
    [
        ("panel-deal", Clicking("Deal", "Dump the save")),
        ("panel-saves", Clicking("Saves", "Dump the save")),
        ("panel-hint-saves", Clicking("Saves", "Hint saves")),
        ("panel-card-motion", Clicking("Card motion")),
        ("panel-log", Logging(Clicking("Log"))),
        ("panel-errors", Logging(Clicking("Crash report", "Throw a test exception", "OK", "Errors"))),
        ("panel-error-popup", Clicking("Crash report", "Throw a test exception")),
        ("panel-crash-report", Clicking("Crash report", "Throw a test exception", "OK")),
        ("panel-map", Clicking("Map")),
        ("panel-disk", Clicking("Disk")),
        ("panel-checks", Clicking("Checks", "Show the frame rate", "Schedule test notifications")),
        ("panel-mocks", Clicking("Mocks")),
        ("mock-calendar", Clicking("Mocks", "Calendar")),
        ("mock-daily-info", Clicking("Mocks", "Daily info")),
        ("mock-congratulations", Clicking("Mocks", "Congratulations")),
        ("mock-trophy-room", Clicking("Mocks", "Trophy room")),
    ];

    /// <summary>Starts the tools in a run and clicks the controls of these names, one after the other.</summary>
    static Action<Stage> Clicking(params string[] names) => stage =>
    {
        ((HeadlessHost)stage.Host).Expect("Test");
        QuickStart.InRun(DevToolsApp.Create(stage));
        // The clicks come at 2.5, 2.7, 2.9 seconds and so on, so eight names fit into the 4
        // seconds before the picture. The control is searched for when its click is due, since an
        // earlier click may have created it. Of several with the same name the last one found is
        // taken, and if there is none, Last throws.
        foreach (var (index, name) in names.Index())
            Deferred.InvokeWithDelay(2.5f + 0.2f * index, () => stage.Scenes.FindAll<Control>().Last(control => control.Object.Name == name).Click());
    };

    static Action<Stage> Logging(Action<Stage> open) => stage =>
    {
        // Opening first creates the tools and announces "Test" to the host before the test error
        // is logged. The entries are still written before the first click at 2.5 seconds, so the
        // panel opens with them.
        open(stage);
        stage.Log.Info("The window is drawn by the processor.");
        stage.Log.Warning("The saved game \"Random\" was set aside: Its moves can't be taken back.");
        stage.Log.Error("Test error");
    };
}
