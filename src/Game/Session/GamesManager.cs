using System.Globalization;
using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>Starts, continues, restarts and finishes every deal of the game, whatever it is played for.</summary>
public sealed class GamesManager(
    GameSaveProvider saves, SaveValidator saveValidator, HighScoreProvider highScore, GameModeProvider gameMode, TutorialProvider tutorial,
    IDrawModeProvider drawMode, ISuitsModeProvider suitsMode, ScoringModeProvider scoringMode,
    SpiderDailyChallengeConfig dailyLevels, NewLevelAttemptsProvider attempts, EventManagerCorvane events, Action openGameScene)
{
    readonly GameBuilder gameBuilder = new();
    Action<CorvaneGame>? onManagedGameChange;

    /// <summary>Raised with each deal that becomes current, and with a saved one that is closed. A new subscriber is called at once with the current deal.</summary>
    public event Action<CorvaneGame>? OnManagedGameChange
    {
        add
        {
            onManagedGameChange += value;
            if (Game != null) value?.Invoke(Game);
        }
        remove => onManagedGameChange -= value;
    }

    /// <summary>The deal that was started last, even when it is finished.</summary>
    public CorvaneGame? Game { get; private set; }

    public void StartGame(CorvaneGame game)
    {
        gameMode.SetGameMode(game.GameMode);
        Game = game;
        onManagedGameChange.Raise(game);
        attempts.OnNewLevelAttempt(game);
        openGameScene();
    }

    public void StartNewRandom(string placement)
    {
        FinishSaved(GameSaveKeyProvider.GetRandomSaveKey());
        StartGame(gameBuilder.For(GameMode.Random)
            .With(drawMode.SelectedDrawMode)
            .With(suitsMode.SuitsMode)
            .With(scoringMode.SelectedScoringMode)
            .WithGameStartPlacement(placement)
            .WithSaveKey(GameSaveKeyProvider.GetRandomSaveKey())
            .Create());
    }

    /// <summary>Begins a run at its first stage.</summary>
    public void StartNewHighScoreGame(string placement)
    {
        FinishSaved(GameSaveKeyProvider.GetHighScoreSaveKey());
        highScore.Reset();
        StartStage(placement);
    }

    /// <summary>Deals the run's current stage.</summary>
    public void StartHighScoreNextStage() => StartStage("previous_stage");

    /// <summary>Goes on with the run: with the deal that was left, or with the next stage. False when there is no run.</summary>
    public bool ContinueLastHighScoreGame()
    {
        if (!saveValidator.IsNextStageHighscoreSaveExist) return false;
        if (!ContinueGameFromSaveIfPossible(saves.GetSave(GameSaveKeyProvider.GetHighScoreSaveKey()))) StartHighScoreNextStage();
        return true;
    }

    /// <summary>Goes on with the run that was left, or begins one.</summary>
    public void ContinueOrStartHighScoreGame(string placement)
    {
        if (!ContinueLastHighScoreGame()) StartNewHighScoreGame(placement);
    }

    /// <summary>Continues the saved deal, unless it holds no cards.</summary>
    public bool ContinueGameFromSaveIfPossible(GameSave? gameSave)
    {
        if (gameSave?.Cards is not { Length: > 0 }) return false;
        StartGame(gameBuilder.FromSave(gameSave).Create());
        return true;
    }

    /// <summary>Plays the deal of a day, from where the player left it.</summary>
    public void StartDaily(DateTime date, string placement) =>
        PlayLevel(GameMode.DailyChallenge, dailyLevels.GetLevel(date), FindDailySaveKey(date), placement);

    /// <summary>Plays a level of an event, from where the player left it. An id that is no level is reported, and a random one dealt.</summary>
    public void StartLiveOpsGame(int levelPackId, string levelId, int levelNum, string placement)
    {
        const int lastStandIn = 5999;
        if (!int.TryParse(levelId, CultureInfo.InvariantCulture, out var level) || level is <= 0 or > SpiderLevelsConstants.NumOfLevels)
        {
            // The report names the current mode.
            gameMode.SetGameMode(GameMode.LiveOps);
            events.SendGameDataError(ErrorSource.ContentFile, ErrorType.InvalidValue, "level_id", "invalid value for level id = " + levelId);
            level = Stage.Current.Random.Next(1, lastStandIn + 1);
        }
        PlayLevel(GameMode.LiveOps, level, GameSaveKeyProvider.GetLiveOpsSaveKey(levelPackId, levelId, levelNum), placement);
    }

    public void StartTutorial(string placement, bool fromSettings)
    {
        tutorial.StartTutorial(fromSettings);
        StartGame(gameBuilder.For(GameMode.Tutorial)
            .WithGameStartPlacement(placement)
            .WithSaveKey(GameSaveKeyProvider.TutorialSaveKey)
            .Create());
    }

    public void RestartCurrentGame(string placement) => Restart(Game, placement);

    /// <summary>Deals the same cards again, in the draw mode that is now chosen.</summary>
    public void Restart(CorvaneGame? game, string placement)
    {
        if (game == null) return;
        OnGameFinish(game);
        DealLevel(game.GameMode, game.ScoreMode, game.LevelNumber, game.SaveKey!, placement);
    }

    public void RestartGame(GameSave gameSave, string placement) => Restart(gameBuilder.FromSave(gameSave).Create(), placement);

    /// <summary>Finishes a saved deal without playing it; subscribers see it end in its saved state.</summary>
    public void FinishGame(GameSave gameSave) => OnGameFinish(gameBuilder.FromSave(gameSave).Create());

    /// <summary>Ends the deal and deletes its save.</summary>
    public void OnGameFinish(CorvaneGame game)
    {
        if (game != Game) onManagedGameChange.Raise(game);
        game.ChangeState(GameState.Finished);
        saves.DeleteSave(game.SaveKey!);
    }

    /// <summary>Returns the key under which the day's deal was begun, perhaps in another time zone, or else a free one.</summary>
    string FindDailySaveKey(DateTime date)
    {
        var keys = GameSaveKeyProvider.GetDailySaveKeys(date);
        return keys.FirstOrDefault(key => saves.GetSave(key) is { } save && IsOf(date, save))
            // On the other side of the date line, the day before or after has the same key.
            ?? keys.First(key => saves.GetSave(key) is not { } save || !IsOf(date.AddDays(-1), save) && !IsOf(date.AddDays(1), save));

        bool IsOf(DateTime day, GameSave save) => save.LevelNumber == dailyLevels.GetLevel(day);
    }

    void StartStage(string placement) => StartGame(gameBuilder.For(GameMode.HighScore)
        .With(highScore.CurrentDrawMode)
        .With(suitsMode.SuitsMode)
        .With(ETypeScore.SpiderHighScore)
        .WithGameStartPlacement(placement)
        .WithSaveKey(GameSaveKeyProvider.GetHighScoreSaveKey())
        .Create());

    void PlayLevel(GameMode mode, int level, string saveKey, string placement)
    {
        if (ContinueGameFromSaveIfPossible(saves.GetSave(saveKey))) return;
        FinishSaved(saveKey);
        DealLevel(mode, ETypeScore.SpiderHighScore, level, saveKey, placement);
    }

    void DealLevel(GameMode mode, ETypeScore scoreMode, int level, string saveKey, string placement) => StartGame(gameBuilder.For(mode)
        .With(drawMode.SelectedDrawMode)
        .With(scoreMode)
        .With(level)
        .WithGameStartPlacement(placement)
        .WithSaveKey(saveKey)
        .Create());

    void FinishSaved(string saveKey)
    {
        // A deal that is being played may be a few moves ahead of its save.
        if (Game?.SaveKey == saveKey) saves.SaveGame(Game);
        if (saves.GetSave(saveKey) is { } save) FinishGame(save);
    }
}
