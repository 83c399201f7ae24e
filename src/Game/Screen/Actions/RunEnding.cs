using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Leads a lost run to its results, or to its second chance. All input is locked until then. Under another window, this begins when that has closed.</summary>
public sealed class RunEnding(
    CorvaneGame game, GameController table, DealFlow flow, GameScreenProvider screens, HighscoreSecondChanceProvider secondChance, InputLocker inputLocker)
    : Component
{
    InputLocker.InputLock? inputLock;

    /// <summary>Plays the text that says that there are no more moves, and calls when it is over.</summary>
    public required Action<Action> TellNoMoves { get; init; }

    /// <summary>Opens the offer of a second chance; null on a screen that has none.</summary>
    public Action? OfferSecondChance { get; init; }

    protected override void OnStarted() => game.OnGameStateChanged += OnGameStateChanged;

    protected override void OnDestroyed()
    {
        game.OnGameStateChanged -= OnGameStateChanged;
        inputLock?.Unlock();
    }

    void OnGameStateChanged(GameState state)
    {
        if (game is not { State: GameState.Finished, Result: GameResult.Lost, GameMode: GameMode.HighScore } || flow.IsLeft) return;
        screens.BlockGameScreenReopen();
        // The settings can be opened just before the loss, and a hidden screen neither waits nor plays.
        screens.WhenUncovered(Begin);
    }

    void Begin()
    {
        inputLock = inputLocker.LockInput(lockGamePlayInput: true);
        if (secondChance.CanShowSecondChance && OfferSecondChance != null)
        {
            secondChance.SelectedLevelId = game.LevelNumber;
            Deferred.WaitFor(() => !table.AreCardsMoving, () => Finish(OfferSecondChance), this);
            return;
        }
        // The records wait for the answer to an offer that this screen doesn't make.
        if (secondChance.CanShowSecondChance) secondChance.SecondChanceRejected();
        TellNoMoves(() => Finish(flow.CheckRateDialogAndInterstitialAndShowWinScreen));
    }

    void Finish(Action next)
    {
        next();
        inputLock?.Unlock();
    }
}
