/*
 * Passes reward requests to a RewardedManager in which hints, undos and jokers are marked free,
 * and turns its states into changes of the HUD, the banner and the status bar. GetReward first
 * asks for the HUD to go; each callback then adds its count and rearranges the screen, and the
 * last one hands the total to the caller.
 */
using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>Grants hints, undos and jokers on request. All of them are free.</summary>
public sealed class CorvaneRewardedManager : IRewards
{
    readonly AdsManagerCorvane ads;
    readonly StatusBarProvider statusBar;

    public CorvaneRewardedManager(
        AdsManagerCorvane ads, IConfigController config, ILocalizationListener localization, AudioManager audio, StatusBarProvider statusBar)
    {
        this.ads = ads;
        this.statusBar = statusBar;
        Manager = new(ads, config, ResourcesLoader.LoadAsset<RewardedManagerSettings>("Configs/RewardedManagerSettings") ?? new());
        foreach (var key in new[] { "game_hint", "game_undo", "game_joker" })
            Manager.SetFreeStatus(key, isFree: true);
        Manager.SoundRequested += () => audio.PlaySound(SoundType.ButtonClick);
        RewardedPopupVc.AddScene(Stage.Current, Manager, localization);
    }

    /// <summary>Raised with false when the HUD must make room for a video, and with true when it may come back.</summary>
    public event Action<bool>? HudWantedChanged;

    public RewardedManager Manager { get; }

    public void GetReward(string rewardKey, Action<int> onDone)
    {
        var given = 0;
        HudWantedChanged?.Invoke(false);
        Manager.GetReward(rewardKey, (state, count, _, _) =>
        {
            given += count;
            ArrangeScreenFor(state);
            // Comes after the screen is restored, so onDone can already use the HUD. Counts of 1
            // and then 0 give 1, and an error still passes on what was granted before it.
            if (state is RewardedState.FinallyDone or RewardedState.Error) onDone(given);
        });
    }

    void ArrangeScreenFor(RewardedState state)
    {
        switch (state)
        {
            case RewardedState.PopupShown:
                // Forbidding also hides the banner, and keeps other callers from showing it while
                // the popup is open.
                ads.AllowBanner(false);
                HudWantedChanged?.Invoke(true);
                break;
            case RewardedState.ShownAd:
                HudWantedChanged?.Invoke(false);
                ads.HideBanner();
                statusBar.HideStatusBar();
                break;
            case RewardedState.FinallyDone or RewardedState.Error:
                HudWantedChanged?.Invoke(true);
                // The ban must be lifted first, since ShowBanner returns at once while it holds.
                ads.AllowBanner(true);
                ads.ShowBanner();
                statusBar.ShowStatusBar();
                break;
        }
    }
}
