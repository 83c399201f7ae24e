/*
 * Answers the settings' requests while a deal is open: it passes placements to the current game
 * screen, goes back through the deal flow, and starts a tutorial or a new random game by way of
 * the games manager. The current mode decides whether suits can be chosen and what starting over
 * means.
 */
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>The settings over a deal.</summary>
public sealed class DealSettingsHost(
    DealFlow flow, IGameScreenProvider screens, GamesManager games, GameModeProvider gameMode, GameAnalytics analytics,
    GameLifeCycleController lifeCycle, CurrentUIPlacementProvider placements) : ISettingsHost
{
    const string GameScreenId = "game_screen";

    public bool CanChooseSuits => gameMode.CurrentGameMode == GameMode.HighScore;

    public void SetPlacement(string placement) => screens.CurrentGameScreen?.SetPlacement(placement);

    public void ReturnToScreen(IWindowTransition? transition) => flow.BackToGameScreen(transition);

    public void StartTutorial()
    {
        placements.CurrentUIPlacement = GameScreenId;

        // The last save may be a few seconds old.
        lifeCycle.OnGameQuit();
        analytics.OnGameQuit();
        games.StartTutorial("settings_suits", fromSettings: true);
    }

    public void StartOver(string placement)
    {
        // Random and high-score games are followed by a new random one on the spot, while daily
        // and live-ops deals leave for their own menu screen; in another mode, such as the
        // tutorial, nothing happens.
        switch (gameMode.CurrentGameMode)
        {
            case GameMode.Random or GameMode.HighScore:
                games.StartNewRandom(placement);
                break;
            case GameMode.DailyChallenge:
                flow.GoToMenu(ScreenType.Daily, GameScreenId);
                break;
            case GameMode.LiveOps:
                flow.GoToMenu(ScreenType.LiveOpsGame, GameScreenId);
                break;
        }
    }
}
