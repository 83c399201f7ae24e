/*
 * Puts together the scene that deals a chosen document on the game's own table. Build makes the
 * camera, the canvas with its windows, the screen and the Test component, which on its start opens
 * the menu or, for a document without problems, calls Deal. Deal prepares a game and hands
 * TestDeal a callback that makes the controller and the table.
 */
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.DevTools;

/// <summary>Builds the scene in which a developer chooses a rules document and plays it.</summary>
public static class TestScene
{
    public const string Name = "TestScene";

    public static void Build(Scene scene)
    {
        var camera = scene.AddTableCamera();

        var library = new RulesLibrary(scene.Stage);
        var sheet = scene.Root.AddChild("Screen");
        sheet.Layer = ModuleWindows.ObjectLayer;
        sheet.Add(new Canvas { Camera = camera, Sorting = new(ModuleWindows.SortingLayer) });
        sheet.Add(new CanvasScalerUtil());
        sheet.Add(new DefaultBackButtonListener());
        var windows = sheet.Add(new WindowsManager());
        // The menu lists from the same library in which Test looks up the chosen name.
        var templates = new UiSceneSettings().Add(window => SelectGameMenu.Build(window, library));
        windows.Initialize(templates, ProjectContext.Require<IDeviceTypeProvider>(), localizationListener: null);
        var screen = new TestSceneScreen(windows);
        scene.Root.AddChild("Test").Add(new Test(library, screen, setup => Deal(scene, camera, screen, setup)));
    }

    /// <summary>
    /// Test calls this only when TestDeal.FindProblem returned null. A document with columns but no
    /// variants has 0 places and is refused there, so the first variant can be taken here.
    /// </summary>
    static TestDeal Deal(Scene scene, Camera camera, TestSceneScreen screen, CorvaneGameSetupData document)
    {
        // The editor shows the first layout only, so no other may be chosen for the window or the hand.
        var setup = new CorvaneGameSetupData { GameRules = document.GameRules, Variants = [document.Variants[0]] };
        var game = new GameBuilder().WithGameStartPlacement(Name).WithSaveKey(Name).Create();
        game.Prepare(setup.GameRules, new ShuffledLevelDataProvider(new(setup.GameRules), scene.Stage.Random));

        // The constructor of TestDeal runs this callback and passes itself as the surroundings,
        // which the controller needs before the deal is complete.
        return new(game, surroundings =>
        {
            var groups = ProjectContext.Require<CorvaneAbTestsController>();
            var scoring = ProjectContext.Require<ConfigsHolder>().GetScoring(game.ScoreMode);
            var score = new ScoreProvider();
            score.SetGame(game);
            var facade = new ScoreFacade(score, scoring, wastePenalty: null, new(0, 0), [], groups);
            var controller = new CoreGameController(game, facade, scoring, groups, surroundings);

            var field = scene.Root.AddChild("Field");
            var hintCards = new HintCards(field);
            var hintProvider = new SpiderHintProvider(controller);
            var hints = new HintController(game, hintProvider, groups, ProjectContext.Require<HighscoreSecondChanceProvider>(), hintCards);
            // The hint cards and the table need each other: the cards go into the hints that the
            // table is made with, so their Table can be set only afterwards.
            hintCards.Table = TableScene.AddTable(scene.Root.AddChild("Table"), camera, field, new(controller, hints, hintProvider), screen, setup);
            return (controller, hintCards.Table);
        });
    }
}
