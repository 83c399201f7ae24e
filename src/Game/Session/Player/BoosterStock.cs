using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>Grants rewards.</summary>
public interface IRewards
{
    /// <summary>Asks for a reward and tells how much of it was given, 0 when none was.</summary>
    void GetReward(string rewardKey, Action<int> onDone);
}

/// <summary>A stored count of hints or undos that the player uses up and can refill.</summary>
public abstract class BoosterStock(
    string name, string storeKey, string rewardCountKey, IDataProvider dataProvider, ConfigWrapper config, IRewards rewards, InputLocker inputLocker)
{
    const int DefaultReward = 3;

    public event Action<int>? CountChanged;

    public int Count
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            dataProvider.SetValue(storeKey, value);
            CountChanged?.Invoke(value);
        }
    } = dataProvider.GetValue(storeKey, 0);

    /// <summary>Takes one; false when there is none.</summary>
    public bool Use()
    {
        if (Count <= 0) return false;
        Count--;
        return true;
    }

    /// <summary>Refills the stock. Meanwhile input is locked and the deal's clock is paused.</summary>
    public void GetMore(CoreGameController? deal, Action? onCompleted)
    {
        var inputLock = inputLocker.LockInput(lockGamePlayInput: true);
        deal?.PauseTimer();
        rewards.GetReward("game_" + name, amount =>
        {
            if (amount > 0) Count += ReadReward(amount);
            inputLock.Unlock();
            deal?.UnPauseTimer();
            onCompleted?.Invoke();
        });
    }

    /// <summary>Reports an invalid reward in the remote config without waiting for a refill.</summary>
    public void CheckReward() => ReadReward(DefaultReward);

    int ReadReward(int defaultValue) => config.GetValue(rewardCountKey, defaultValue, value => value > 0, name + " reward <= 0");
}
