using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>Takes the HUD away while the player fetches a reward, and brings it back.</summary>
public sealed class RewardCurtain(CorvaneRewardedManager rewards, IGameScreenProvider screens) : Component
{
    protected override void OnCreated() => rewards.HudWantedChanged += Follow;

    protected override void OnDestroyed() => rewards.HudWantedChanged -= Follow;

    void Follow(bool isWanted)
    {
        if (isWanted) screens.CurrentGameScreen?.ShowUI(instant: true, null);
        else screens.CurrentGameScreen?.HideUI(instant: true, null);
    }
}
