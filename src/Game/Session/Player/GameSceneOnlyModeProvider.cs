using Corvane.Game.Shell;

namespace Corvane.Game.Session;

/// <summary>Tells whether the game runs without a main menu.</summary>
public sealed class GameSceneOnlyModeProvider
{
    public bool GameSceneOnlyModeEnabled { get; set; }

    public void Init(CorvaneAbTestsController groups) => GameSceneOnlyModeEnabled = groups.LandscapeNewGroup != ab_landscape_new.ab_landscape_new_out;
}
