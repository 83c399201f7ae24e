using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>Players are offered a video, in a game where nothing is free.</summary>
public sealed class RewardPopupTests : IDisposable
{
    readonly FakePlugins plugins = new();
    readonly HeadlessHost host;
    readonly List<string> steps = [];
    readonly RewardedManager rewards;

    public RewardPopupTests()
    {
        host = new HeadlessHost(start: stage =>
        {
            LumoNativeAndroid.Plugins = plugins;
            CorvaneApp.Create(stage, new PluginAnalytics());
            new SceneObject("Camera").Add(new Camera());
        });
        rewards = host.Do(() =>
        {
            var made = new RewardedManager(host.Get<AdsManagerCorvane>(), host.Get<IConfigController>(), new()
            {
                WaitSeconds = 2,
                RewardedItems =
                [
                    new() { Key = "patient", FreeAfter = 3 },
                    new()
                    {
                        Key = "offer", ShowPopup = true, TitleKey = "common_play", DescriptionLocalizationKey = "no_moves_popup_joker_text",
                        ButtonOkKey = "common_ok", ButtonCancelKey = "common_close",
                    },
                ],
            });
            RewardedPopupVc.AddScene(host.Stage, made, host.Get<ILocalizationListener>());
            return made;
        });
        host.Advance();
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void Whoever_finds_no_video_often_enough_gets_the_reward()
    {
        Ask("patient");
        host.Tap("common_try_again");
        host.Advance(2.2);
        Assert.Equal(["SceneLoaded", "PopupShown"], steps);
        host.Tap("common_try_again");
        host.Advance(3);
        Assert.Equal(["SceneLoaded", "PopupShown", "CompletedAd", "ClosedPopup", "SceneUnloaded", "FinallyDone"], steps);
        Assert.False(host.Stage.Scenes.IsLoaded(RewardedManager.SceneName));
    }

    [Fact]
    public void The_popup_can_look_for_a_video_before_it_is_asked_to()
    {
        host.Do(() => LumoDispatcherAndroid.OnMessage("EConfigReceived", """{"config":"{\"immediate_cash_attempt\":1}"}"""));
        Ask("patient");
        plugins.Calls.Clear();
        plugins.Answers["IsRewardedCached"] = plugins.Answers["ShowRewarded"] = true;
        host.Advance(1);
        Assert.Single(plugins.Calls, "ShowRewarded()");
    }

    [Fact]
    public void A_video_is_shown_when_the_player_wants_it()
    {
        plugins.Answers["IsRewardedCached"] = plugins.Answers["ShowRewarded"] = true;
        Ask("offer");
        host.Tap("common_ok");
        host.Do(() =>
        {
            host.Get<AdsManagerCorvane>().Initialize();
            foreach (var state in new[] { "shown", "completed", "closed" })
                LumoDispatcherAndroid.OnMessage("EARewardedStateChanged", $$"""{"state":"{{state}}"}""");
        });
        host.Advance(1);
        Assert.Equal(["SceneLoaded", "PopupShown", "ShownAd", "CompletedAd", "ClosedAd", "ClosedPopup", "SceneUnloaded", "FinallyDone"], steps);
    }

    [Fact]
    public void Without_a_network_the_popup_waits_for_one_and_can_be_left()
    {
        host.Stage.Get<WebAccess>().IsReachable = false;
        Ask("patient");
        Assert.False(host.Find("common_try_again").GetAbove<Button>()!.IsUsable);
        host.Stage.Get<WebAccess>().IsReachable = true;
        host.Advance(1.1);
        Assert.True(host.Find("common_try_again").GetAbove<Button>()!.IsUsable);
        host.Type(Key.Escape);
        host.Advance(1);
        Assert.Equal(["SceneLoaded", "PopupShown", "ClosedPopup", "SceneUnloaded", "FinallyDone"], steps);
    }

    [Fact]
    public void A_new_request_takes_the_place_of_an_open_popup()
    {
        Ask("patient");
        Ask("offer");
        Assert.Equal(["SceneLoaded", "PopupShown", "FinallyDone", "SceneLoaded", "PopupShown"], steps);
        Assert.Single(host.Stage.Scenes.Loaded, scene => scene.Name == RewardedManager.SceneName);
        Assert.True(host.Find("common_ok").GetAbove<Button>()!.IsUsable);
    }

    [Fact]
    public void A_popup_that_comes_or_goes_leaves_the_next_request_alone()
    {
        var next = new List<string>();
        host.Do(() =>
        {
            rewards.GetReward("patient", (state, _, _, _) => steps.Add($"{state}"));
            rewards.GetReward("offer", (state, _, _, _) =>
            {
                steps.Add($"{state}");
                if (state == RewardedState.ClosedPopup) rewards.GetReward("patient", (state, _, _, _) => next.Add($"{state}"));
            });
        });
        host.Advance(1);
        Assert.Equal(["FinallyDone", "SceneLoaded", "PopupShown"], steps);
        host.Tap("common_close");
        host.Advance(1);
        Assert.Equal(["ClosedPopup", "FinallyDone"], steps[3..]);
        Assert.Equal(["SceneLoaded", "PopupShown"], next);
    }

    [Fact]
    public void Escape_does_not_end_a_video()
    {
        plugins.Answers["IsRewardedCached"] = plugins.Answers["ShowRewarded"] = true;
        Ask("offer");
        host.Tap("common_ok");
        host.Type(Key.Escape);
        host.Advance(1);
        Assert.Equal(["SceneLoaded", "PopupShown"], steps);
    }

    void Ask(string key)
    {
        host.Do(() => rewards.GetReward(key, (state, _, _, _) => steps.Add($"{state}")));
        host.Advance(1);
    }
}
