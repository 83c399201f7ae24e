/*
 * Shows the game table with the rules of a preset, Klondike or FreeCell. Deal creates the app,
 * loads the preset, puts its own builder behind the game scene and starts a random game. When the
 * cards lie still, it plays one move from the stock.
 */
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Sheets;

/// <summary>The table under other rules than Spider's, after a click on the stock.</summary>
static class OtherGameSheets
{
    public static (string Name, Action<Stage> Open)[] All => [("table-klondike", Deal(RulePresets.Klondike)), ("table-free-cell", Deal(RulePresets.FreeCell))];

    static Action<Stage> Deal(string preset) => stage =>
    {
        var root = CorvaneApp.Create(stage, new PluginAnalytics());
        var setup = RulePresets.Load(preset, ProjectContext.Require<IJsonProvider>());
        // Must come before the start below, which loads the game scene.
        stage.Scenes.Add(CorvaneSceneManager.GameScene, scene => TableScene.BuildWith(scene, setup));
        QuickStart.With(root, games => games.StartNewRandom(""));
        Deferred.WaitFor(() => ProjectContext.GetInstance<GameController>() is { AreCardsMoving: false }, () =>
        {
            var table = ProjectContext.Require<GameController>();
            // A table may have no stock, or the stock no move; the cards then stay as dealt.
            if (table.Stock?.Column.GetMove(null) is { } move) table.CardsMover.ApplyMove(move);
        });
    };
}
