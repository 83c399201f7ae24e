using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>Puts a joker on the table, with which a lost deal can go on.</summary>
public sealed class JokerProvider(
    CoreGameController controller, GameLifeCycleController lifeCycle, IGameTable table, InputLocker inputLocker, Component scene)
{
    /// <summary>How many jokers a deal may be given. None, at present: a lost deal is lost.</summary>
    const int MaxJokers = 0;

    const float DefaultDelay = 0.5f;

    InputLocker.InputLock? inputLock;

    public event Action? OnJokerCreated;

    public static bool CanSpawnJoker(CorvaneGame game) => game.Stats.JokersCount < MaxJokers;

    public void CreateJokerWithDefaultDelay() => CreateJokerWithDelay(DefaultDelay);

    /// <summary>Creates the joker after a delay. Input is locked until then, or until the scene ends.</summary>
    public void CreateJokerWithDelay(float delay)
    {
        inputLock?.Unlock();
        inputLock = inputLocker.LockInput(lockGamePlayInput: true);
        Moves.Later(delay, CreateJoker).On(scene).OnEnded(inputLock.Unlock);
    }

    public void CreateJoker()
    {
        inputLock?.Unlock();
        inputLock = null;
        if (controller.CreateJoker() is not { } joker) return;
        controller.Game.Stats.JokersCount++;
        table.BringJoker(joker);
        lifeCycle.OnJokerUsed();
        OnJokerCreated?.Invoke();
    }
}
