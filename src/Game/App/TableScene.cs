/*
 * Assembles the scene in which a deal is played and, later, the table itself. BuildWith adds
 * camera, ground, windows, field and table objects in that order, because the later ones take the
 * earlier ones as arguments. It creates no GameController: it hands GameSceneContext a callback
 * that runs AddTable once a deal and its screens are supplied. The result is kept in
 * hintCards.Table, where the ground's callbacks look it up, so they have to cope with a null
 * table. Services come through Require and must be bound beforehand.
 */
using Corvane.Core;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Core.ProjectContext;

namespace Corvane.Game.App;

/// <summary>The scene in which a deal is played.</summary>
public static class TableScene
{
    public static void Build(Scene scene) => BuildWith(scene, null);

    /// <summary>Builds the scene for other rules and layouts than the game's own. Its deals are shuffled decks.</summary>
    public static void BuildWith(Scene scene, CorvaneGameSetupData? setup)
    {
        var camera = scene.Root.AddChild("Camera").Add(new Camera { Sees = ~WhiteUI.Layer });
        var ground = scene.Root.AddChild("Ground").Add(new GameBackground(Require<StyleProvider>()) { Camera = camera });
        ground.Object.Layer = TableLayers.GroundObjects;
        WindowsManager? windows = null;
        // The local windows is filled inside this callback, and the GameSceneContext initializer
        // below copies its value, so this object has to be added before the Table object.
        scene.Root.AddChild("Windows", o =>
        {
            o.Layer = TableLayers.InterfaceObjects;
            o.Add(new Canvas { Camera = camera, Sorting = new(TableLayers.Interface) });
            o.Add(new CanvasScalerUtil());
            o.Add(new BackBtnListener());
            windows = o.Add(new WindowsManager());
        });
        var field = scene.Root.AddChild("Field");
        var hintCards = new HintCards(field);
        scene.Root.AddChild("Table", o => o.Add(new GameSceneContext
        {
            AddTable = (deal, screens) => hintCards.Table = AddTable(o, camera, field, deal, screens, setup),
            OtherRules = setup?.GameRules,
            Highlights = hintCards,
            HintCards = hintCards,
            Windows = windows,
        }));
        // Yields a point only when the camera has fitted the table and the current screen has an
        // image anchor: x is the table's minimum, y the anchor's height in the world. In all other
        // cases, such as before a deal exists, it yields null.
        ground.GetElementsAnchor = () => hintCards.Table is { Camera.IsFitted: true, Screens.CurrentGameScreen.MedievalImageAnchor: { } anchor } table
            ? new(table.Camera.Table.Min.X, anchor.WorldPosition.Y)
            : null;
        // A background may be applied while there is no table or no screen; the colour is then
        // dropped here, and a screen built later takes it from the style provider.
        ground.BackgroundApplied += color => hintCards.Table?.Screens?.CurrentGameScreen?.SetBannerWaferColor(color);
    }

    /// <summary>Adds to <paramref name="o"/> the table of a prepared deal, in the layouts of <paramref name="setup"/> or else the game's own.</summary>
    public static GameController AddTable(
        SceneObject o, Camera camera, SceneObject field, TableDeal deal, IGameScreenProvider screens, CorvaneGameSetupData? setup)
    {
        var hand = Require<HandModeProvider>();
        var layouts = setup == null ? Require<GameViewDataProvider>() : new(setup, hand);
        var services = new TableServices(
            Require<CardAnimationSettings>(), layouts, Require<StyleProvider>(),
            hand, Require<ITableFeedback>(), Require<InputLocker>(), Require<CorvaneAbTestsController>());
        var isPhone = !Require<IDeviceTypeProvider>().IsTablet();
        // The mask is the complement of three layers joined together, so this camera leaves out
        // the white cover, the interface and the ground. ScreenshotMaker gets it instead of the
        // scene's own camera.
        var aside = o.AddChild("Picture camera").Add(new Camera { IsAside = true, Sees = ~(WhiteUI.Layer | TableLayers.InterfaceObjects | TableLayers.GroundObjects) });
        var table = o.Add(new GameController(deal, services, field)
        {
            Input = o.Add(new GameplayInput(services.InputLocker) { Camera = camera }),
            Camera = o.Add(new TableCamera(deal.Controller.Game, services.Layouts, screens, isPhone) { Camera = camera }),
            Screenshots = o.Add(new ScreenshotMaker(services.Styles, isPhone) { Camera = aside }),
            Screens = screens,
        });
        var haptics = Require<HapticsController>();
        haptics.OnGameStart();
        table.AutoSolveStarted += haptics.OnAutoSolveStarted;
        return table;
    }
}
