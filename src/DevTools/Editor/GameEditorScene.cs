/*
 * Assembles the editor's scene around one camera, which the table input, the editor camera and the
 * windows' canvas share. The table objects come first, because the controller needs the rules
 * library and the canvas, and the canvas needs the input. The window manager is then given a
 * builder for each of the three windows, and the main editor window is opened last.
 */
using System.Numerics;
using Corvane.Core;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>Builds the scene of the rules and layout editor.</summary>
public static class GameEditorScene
{
    public const string Name = "GameEditor";

    public static void Build(Scene scene)
    {
        var camera = scene.AddTableCamera();

        var library = new RulesLibrary(scene.Stage);
        var table = scene.Root.AddChild("Table");
        var input = table.Add(new GameplayInput(ProjectContext.Require<InputLocker>()) { Camera = camera });
        var canvas = table.Add(new EditorCanvas(input, table.Add(new EditorCamera(camera))));
        var controller = table.Add(new GameEditorController(library, canvas));

        var windows = AddWindows(scene, camera);
        // The builders capture the one controller and the one library made above, so the file
        // dialogs and the editor work on the same state. Initialize must come before Open, which
        // relies on these registrations.
        var templates = new UiSceneSettings()
            .Add(window => GameEditorViewController.Build(window, controller))
            .Add(window => OpenFileViewController.Build(window, library))
            .Add(window => FilenameViewController.Build(window, library));
        windows.Initialize(templates, ProjectContext.Require<IDeviceTypeProvider>(), localizationListener: null);
        windows.Open<GameEditorViewController>();
    }

    /// <summary>The editor has one arrangement: a small or tall window shows it smaller.</summary>
    static WindowsManager AddWindows(Scene scene, Camera camera)
    {
        // Each size serves both portrait and landscape, so turning the window doesn't change the
        // arrangement.
        var least = new Vector2(1024, 700);
        var usual = new Vector2(1280, 800);
        var sheet = scene.Root.AddChild("Windows");
        sheet.Add(new Canvas { Camera = camera, Sorting = new(ModuleWindows.SortingLayer) });
        sheet.Add(new CanvasScalerUtil
        {
            DefaultPhoneReferenceResolution = least,
            DefaultPhoneLandscapeReferenceResolution = least,
            DefaultTabletReferenceResolution = usual,
            DefaultTabletLandscapeReferenceResolution = usual,
        });
        sheet.Add(new DefaultBackButtonListener());
        return sheet.Add(new WindowsManager());
    }
}
