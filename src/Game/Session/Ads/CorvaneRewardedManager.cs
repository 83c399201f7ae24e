using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>Gives hints, undos and jokers to whoever asks. All of them are free.</summary>
public sealed class CorvaneRewardedManager : IRewards
{
    public CorvaneRewardedManager(AdsManagerCorvane ads, IConfigController config, ILocalizationListener localization, AudioManager audio)
    {
        Manager = new(ads, config, ResourcesLoader.LoadAsset<RewardedManagerSettings>("Configs/RewardedManagerSettings") ?? new());
        foreach (var key in new[] { "game_hint", "game_undo", "game_joker" })
            Manager.SetFreeStatus(key, isFree: true);
        Manager.SoundRequested += () => audio.PlaySound(SoundType.ButtonClick);
        RewardedPopupVc.AddScene(Stage.Current, Manager, localization);
    }

    public RewardedManager Manager { get; }

    public void GetReward(string rewardKey, Action<int> onDone)
    {
        var given = 0;
        Manager.GetReward(rewardKey, (state, count, _, _) =>
        {
            given += count;
            if (state is RewardedState.FinallyDone or RewardedState.Error)
                onDone(given);
        });
    }
}
