/*
 * Collects the services for the deal flow of one game scene and joins them in a single call. Two
 * helpers are built first, one for the way to the menu and one for the way to the results, and the
 * DealFlow receives both together with the deal. All services come through Require, so those of
 * the scene, such as the game table, must be bound before Create is called.
 */
using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;
using static Corvane.Core.ProjectContext;

namespace Corvane.Game.App;

/// <summary>Hands the <see cref="DealFlow"/> of a game scene its services.</summary>
static class DealFlowWiring
{
    /// <param name="game">The scene's deal.</param>
    /// <param name="scene">What the flow waits for ends with this component.</param>
    public static DealFlow Create(CorvaneGame game, Component scene)
    {
        var games = Require<GamesManager>();
        var placement = Require<CurrentUIPlacementProvider>();
        var ads = Require<AdsManagerCorvane>();
        // WayToResults and the DealFlow get this same instance, so both work on one pair of screen
        // providers.
        var screens = new DealScreens(Require<GameScreenProvider>(), Require<WinScreenProvider>());
        var wayToMenu = new WayToMenu(
            games, Require<GameSceneOnlyModeProvider>(), Require<GameModeProvider>(), Require<TutorialProvider>(), Require<GameAnalytics>(), placement, ads);
        // The scene component goes only to this helper, so waiting that must end with the scene
        // belongs in here.
        var wayToResults = new WayToResults(
            screens, Require<ILumoUtils>(), ads, Require<InterstitialPlacementGameWin>(), Require<OrientationProvider>(),
            Require<IDeviceTypeProvider>(), placement, Require<InputLocker>(), Require<WhiteUI>(), scene);
        return new DealFlow(
            game, Require<GameLifeCycleController>(), Require<HintController>(), Require<IGameTable>(), screens, games,
            Require<DealReports>(), wayToMenu, wayToResults);
    }
}
