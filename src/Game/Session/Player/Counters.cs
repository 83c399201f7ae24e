using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Stages;

namespace Corvane.Game.Session;

/// <summary>A stored counter.</summary>
public abstract class Counter(IDataProvider dataProvider, string key)
{
    /// <summary>Raised with the new number.</summary>
    public event Action<int>? Increased;

    public int Count { get; private set; } = dataProvider.GetValue(key, 0);

    public void Increase()
    {
        dataProvider.SetValue(key, ++Count);
        Increased.Raise(Count);
    }
}

/// <summary>Counts deals started; continuing one doesn't count.</summary>
public sealed class StartCountProvider(IDataProvider dataProvider) : Counter(dataProvider, "game_number_open");

/// <summary>Counts runs begun.</summary>
public sealed class TryCountProvider(IDataProvider dataProvider) : Counter(dataProvider, "endless_mode_try_count");

/// <summary>Counts won deals, as analytics reports them.</summary>
public sealed class FinishedCountProvider(IDataProvider dataProvider) : Counter(dataProvider, "finished_games_count");

/// <summary>Counts won deals.</summary>
public sealed class WinCountProvider(IDataProvider dataProvider) : Counter(dataProvider, "win_count");

/// <summary>Counts deals won or lost.</summary>
public sealed class FinishedDealsProvider(IDataProvider dataProvider) : Counter(dataProvider, "finished_deals_count");

/// <summary>Counts deals, without the tutorial and without the later stages of a run.</summary>
public sealed class NewLevelAttemptsProvider(IDataProvider dataProvider, HighScoreProvider highScore) : Counter(dataProvider, "level_attempts")
{
    public void OnNewLevelAttempt(CorvaneGame game)
    {
        var isLaterStage = game is { GameMode: GameMode.HighScore, IsNewGame: true } && highScore.CurrentStage > 1;
        if (game.GameMode != GameMode.Tutorial && !isLaterStage) Increase();
    }
}
