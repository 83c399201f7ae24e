/*
 * Connects the developer tools to the services of the game. AddTo first creates the helpers that
 * must work whether or not a tab is open, such as the log listeners and the exception logger, and
 * then registers a builder for each tab. The builders capture those helpers, so a tab shows what
 * its helper has gathered or acts through it.
 */
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Core.ProjectContext;

namespace Corvane.DevTools;

/// <summary>Installs the aids that look into the running game, and gives each a tab on the strip.</summary>
static class DebugPanels
{
    /// <summary>Where analytics is told that a deal or a window was opened from.</summary>
    public const string Placement = "developer_tools";

    /// <summary>Must run before the game begins, when the modules take their services.</summary>
    public static void AddTo(DevStrip strip, ProjectContextCorvane root)
    {
        var stage = root.Stage;
        var device = Require<IDeviceTypeProvider>();
        var texts = Require<ILocalizationController>();
        var motion = Require<CardAnimationSettings>();
        // The Deal and Saves tabs and the hint window share this one unloader.
        var saves = new SaveUnloader(
            stage.Host, Require<GamesManager>(), Require<GameSaveProvider>(), Require<HighScoreProvider>(), Require<CorvaneAbTestsController>());
        var windows = DeveloperWindows.Create(stage, saves, device);
        var checks = new ChecksPanel(AddFrameRate(strip.Overlay), Require<INotificationsScheduleFacade>(), texts, new MenuIteratorAndroid(stage));
        var log = ListenToLog(strip);
        var crash = InitExceptionLogger();
        // Wrapping the provider is what lets the Disk tab's check reach the game: the wrapper
        // reports 0 bytes while the check is on. A service that took the bare provider earlier
        // would not notice it.
        root.Decorate<IStorageInfoProvider>(storage => new DevStorageInfoDecorator(storage));
        strip.Object.Add(new DeveloperKeys(texts));

        strip.AddPanel(new("Deal", column => BuildDeal(column, saves)) { StandsLow = true });
        strip.AddPanel(new("Saves", column => SavesPanel.Build(column, saves, OpenHintSaves)) { Width = 320 });
        strip.AddPanel(new("Card motion", column => CardAnimationDebugPanel.Build(column, motion)) { Width = 320, StandsLow = true });
        // The viewer already listens by now; the tab only gives it a column to show its messages
        // in.
        strip.AddPanel(new("Log", log.OnShowLog) { Width = 560, FillsHeight = true });
        strip.AddPanel(new("Errors", ErrorPanel.Build) { Width = 560, FillsHeight = true });
        strip.AddPanel(new("Crash report", column => CrashReportPanel.Build(column, crash)) { Width = 560 });
        strip.AddPanel(new("Map", column => MapPanel.Build(column, device.IsTablet())) { Width = 560, FillsHeight = true });
        strip.AddPanel(new("Disk", DiskPanel.Build) { Width = 320 });
        strip.AddPanel(new("Checks", checks.Build));
        strip.AddPanel(new("Mocks", column => DeveloperWindows.AddMockButtons(column, windows)) { Width = 280 });

        void OpenHintSaves()
        {
            strip.ClosePanel();
            // The test keeps a second click from opening another copy of the window.
            if (!windows.IsOpened<LoadHintsVc>()) windows.Open<LoadHintsVc>();
        }
    }

    static void BuildDeal(SceneObject column, SaveUnloader saves)
    {
        GameScreenDebug.Build(column, Require<HighScoreProvider>(), Require<DailyGameProvider>(), Require<ILocalizationController>(), saves);
        column.AddDivider();
        DebugLevelPanel.Build(column.AddToolRow("Level")).SetDebugLevelData(Require<DebugLevelData>());
        // The manager is looked up at each click, not when the tab is built.
        column.AddToolButton("Start a random deal", () => Require<GamesManager>().StartNewRandom(Placement));
        column.AddRemark("Only a random deal takes the level. Starting one ends the run's saved deal.");
    }

    static LastCrashReport InitExceptionLogger()
    {
        // The present implementation must be read before the next line replaces it. The new logger
        // receives the report, and the report receives the old implementation.
        var last = new LastCrashReport(LumoCrashlytics.Implementation);
        LumoCrashlytics.Implementation = new CorvaneExceptionLogger(last);
        return last;
    }

    static LogViewer ListenToLog(DevStrip strip)
    {
        var viewer = strip.Object.Add(new LogViewer());
        viewer.Init();
        // The viewer, the popup and the error list each have a feed of their own. The popup acts
        // on exceptions only, while the list also takes errors and fills up before its tab is
        // first built.
        ErrorPopup.Build(strip.Overlay.AddChild("Error popup")).Init();
        strip.Object.Add(new LogFeed(ErrorPanel.ApplicationOnLogMessageReceived));
        return viewer;
    }

    static GuiFpsView AddFrameRate(SceneObject overlay)
    {
        var label = overlay.AddChild("Frame rate");
        label.Add(new Panel(ToolColors.Ink, 8) { TakesClicks = false });
        label.Add(new Caption { Size = 15, Weight = 700, Color = Color.White, Align = new(0.5f), TakesClicks = false });
        // Anchor and pivot share one corner, so the position is a plain inset of 8 from it,
        // whatever the size of the overlay.
        label.Anchor = label.Pivot = new(1, 0);
        label.Position = new(-8, 8);
        label.Size = new(72, ToolLayout.ControlHeight);
        return label.Add(new GuiFpsView());
    }
}
