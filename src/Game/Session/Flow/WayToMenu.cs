using Corvane.Game.Engine;
using Corvane.Game.Shell;

namespace Corvane.Game.Session;

/// <summary>Takes the player from a deal to the menu, or to the endless run where the game has no menu.</summary>
public sealed class WayToMenu(
    GamesManager games, GameSceneOnlyModeProvider gameSceneOnly, GameModeProvider gameMode, TutorialProvider tutorial,
    GameAnalytics analytics, CurrentUIPlacementProvider placement, AdsManagerCorvane ads)
{
    /// <inheritdoc cref="DealFlow.GoToMenu"/>
    public void Leave(CorvaneGame game, ScreenType? defaultScreen, string uiPlacement)
    {
        if (uiPlacement != "") placement.CurrentUIPlacement = uiPlacement;
        if (gameSceneOnly.GameSceneOnlyModeEnabled)
        {
            games.ContinueOrStartHighScoreGame(placement.CurrentUIPlacement);
            return;
        }
        if (defaultScreen is { } screen) CorvaneSceneManager.DefaultScreenType = screen;
        if (game.GameMode == GameMode.Tutorial) tutorial.FinishTutorial();
        analytics.OnGameQuit();
        ads.HideBanner();
        gameMode.SetGameMode(gameMode.DefaultGameMode);
        CorvaneSceneManager.FadeToScene(CorvaneSceneManager.MenuScene);
    }
}
