/*
 * Picks the score provider and the list of multipliers for one deal. Both methods decide from the
 * deal's modes and keep nothing between calls; the high score mode takes its own branch in each.
 */
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using static Corvane.Core.ProjectContext;

namespace Corvane.Game.App;

/// <summary>Chooses how a deal is scored, by its modes and the player's A/B groups.</summary>
static class ScoreWiring
{
    public static ScoreProvider CreateProvider(CorvaneGame game)
    {
        // A run's score follows each of its deals already.
        if (game.GameMode == GameMode.HighScore) return Require<HighScoreProvider>();
        // This provider is the one bound in the context, so the same object serves deal after
        // deal; the other two results of the switch are created for this deal alone.
        var carried = Require<VegasCumulativeScoreProvider>();
        ScoreProvider score = game.ScoreMode switch
        {
            ETypeScore.Vegas when carried.IsEnabled => carried,
            ETypeScore.Vegas => new VegasScoreProvider(),
            _ => new ScoreProvider(),
        };
        score.SetGame(game);
        return score;
    }

    public static List<IScoreMultiplier> CreateMultipliers(CorvaneGame game)
    {
        var remote = Require<ConfigWrapper>();
        var groups = Require<CorvaneAbTestsController>();
        List<IScoreMultiplier> multipliers = [];
        if (game.GameMode == GameMode.HighScore)
        {
            // The coefficient is looked up for the stage current at this moment, so a new stage
            // needs a new list.
            multipliers.Add(new StageScoreMultiplier(Require<ConfigsHolder>().GetScoreCoefficientForStage(Require<HighScoreProvider>().CurrentStage)));
            if (groups.TimeLowersScore) multipliers.Add(new TimeScoreMultiplier(remote));
            if (groups.MovesLowerScore) multipliers.Add(new MovesScoreMultiplier(remote));
        }
        // Applies in every game mode: a Draw3 high score deal with both groups on gets four
        // multipliers, a plain Draw3 deal one.
        if (game.DrawMode == DrawMode.Draw3) multipliers.Add(new Draw3ScoreMultiplier(remote));
        return multipliers;
    }
}
