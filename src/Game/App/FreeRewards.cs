using Corvane.Game.Session;

namespace Corvane.Game.App;

/// <summary>Every player has a right to every reward: it is given at once.</summary>
public sealed class FreeRewards : IRewards
{
    const int Amount = 3;

    public void GetReward(string rewardKey, Action<int> onDone) => onDone(Amount);
}
