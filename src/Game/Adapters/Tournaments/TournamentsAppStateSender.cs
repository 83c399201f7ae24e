using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Tournaments;

namespace Corvane.Game.Adapters;

/// <summary>Names the player to the tournaments, reports the games that count, and starts a run when they ask for one.</summary>
public sealed class TournamentsAppStateSender(
    ILumoAppController app, TournamentsUiAdapter ui, Func<IMenuScene?> menu, HighScoreProvider run, HighscoreSecondChanceProvider secondChance)
    : ITournamentsAppStateSender
{
    CorvaneGame? followed;

    /// <summary>Never raised: the player's id is known before the module starts.</summary>
    public event Action? OnAuthenticated { add { } remove { } }

    public event Action<int, IReadOnlyDictionary<string, string>?>? OnLevelCompleted;

    public bool IsAuthenticated => !string.IsNullOrEmpty(app.Euid);

    public AuthUserInfo AuthUserInfo => new(app.Euid);

    public void PlayLevelRequested(SceneObject button)
    {
        ui.CloseTournamentsUi();
        ui.LeaveScreen(TournamentsWrapper.TournamentsScreenId, "new_game");
        CorvaneSceneManager.DefaultScreenType = ScreenType.Tournaments;
        // In game-scene-only mode there is no menu, and a run is open already.
        menu()?.StartNewDefaultModeGame("tournaments_new");
    }

    /// <summary>Reports the score of a game that counts.</summary>
    public void LevelCompleted(int score) => OnLevelCompleted?.Invoke(score, null);

    /// <summary>Follows the games from now on: a run counts when it is lost for good, a daily or event deal when it is won.</summary>
    public void Follow(GamesManager games)
    {
        games.OnManagedGameChange += OnGameChanged;
        secondChance.Rejected += () => LevelCompleted(run.TotalScore);
    }

    void OnGameChanged(CorvaneGame game)
    {
        followed?.OnGameStateChanged -= OnGameStateChanged;
        followed = game;
        game.OnGameStateChanged += OnGameStateChanged;
    }

    void OnGameStateChanged(GameState state)
    {
        if (state != GameState.Finished) return;
        if (followed is { GameMode: GameMode.HighScore, Result: GameResult.Lost } && !secondChance.CanShowSecondChance) LevelCompleted(run.TotalScore);
        else if (followed is { GameMode: GameMode.DailyChallenge or GameMode.LiveOps, Result: GameResult.Won }) LevelCompleted(followed.Stats.Score);
    }
}
