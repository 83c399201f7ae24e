/*
 * Follows the rewards manager's HUD event from creation to destruction: true shows the current
 * game screen's UI instantly, false hides it, and without a current screen the event does nothing.
 */
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>Hides the HUD while a rewarded offer is running.</summary>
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
