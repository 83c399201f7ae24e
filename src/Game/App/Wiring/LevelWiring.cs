using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Stages;
using static Corvane.Core.ProjectContext;

namespace Corvane.Game.App;

/// <summary>Chooses where the cards of a deal come from.</summary>
static class LevelWiring
{
    /// <summary>Returns shuffled decks for other rules than the game's own, the script for the tutorial, and otherwise the shipped levels.</summary>
    public static ILevelDataProvider CreateProvider(Stage stage, GameMode mode, GameRules? otherRules)
    {
        if (otherRules != null) return new ShuffledLevelDataProvider(new(otherRules), stage.Random);
        if (mode == GameMode.Tutorial) return new SpiderTutorialLevelDataProvider();
        var database = new DBSpiderRandomLevels(GetFile(stage.Host.AssetsFolder));
        return new LevelDataProvider(database, () => ChooseLevel(mode, stage.Random), stage.Random, Require<EventManagerCorvane>());
    }

    public static string GetFile(string assetsFolder) => Path.Combine(assetsFolder, "levels", "game_spider_data.db");

    static int ChooseLevel(GameMode mode, Random random)
    {
        if (mode == GameMode.HighScore) return Require<HighScoreLevelProvider>().ChooseLevel(random);
        return Require<DebugLevelData>() is { Enabled: true, SelectedLevel: var chosen }
            ? chosen
            : SpiderLevelsConstants.GetRandomLevel(Require<ISuitsModeProvider>().SuitsMode, random);
    }
}
