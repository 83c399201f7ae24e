/*
 * Plays the rewarded-video popup in a headless stage, from a request to its last callback. The
 * constructor starts the app on fake plug-ins, builds a RewardedManager with three offers and
 * registers the popup scene for it. Tests then set the plug-ins' answers, make a request, press
 * buttons or send platform messages, and let time pass on the host. The request's callback writes
 * its states into steps, and the tests compare their exact order.
 */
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
            // Set before the app is created, so that what the start asks of the platform already
            // reaches the fake.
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
                    new() { Key = "for_sale", SpecialButton = "Sample", SpecialCountReward = 5 },
                    new()
                    {
                        Key = "offer", ShowPopup = true, TitleKey = "common_play", DescriptionLocalizationKey = "no_moves_popup_joker_text",
                        ButtonOkKey = "common_ok", ButtonCancelKey = "common_close",
                    },
                ],
            });
            // Registered before any test asks: without this scene a request that needs the popup
            // ends in an Error state.
            RewardedPopupVc.AddScene(host.Stage, made, host.Get<ILocalizationListener>());
            return made;
        });
        host.Advance();
    }

    /// <summary>
    /// xUnit makes a new instance for each test and each row of a theory, so each begins with its
    /// own stage and empty steps.
    /// </summary>
    public void Dispose() => host.Dispose();

    /// <summary>
    /// The request itself counts as the first try and each search in vain as another. With
    /// FreeAfter 3, the request and two searches earn the reward. ShownAd is missing from the
    /// states because no video ran.
    /// </summary>
    [Fact]
    public void Whoever_finds_no_video_often_enough_gets_the_reward()
    {
        Ask("patient");
        host.Tap("noads_tryagain_button");
        host.Advance(2.2);
        // 2.2 seconds outlast the search of 2 seconds, so this shows that two tries don't pay yet.
        Assert.Equal(["SceneLoaded", "PopupShown"], steps);
        host.Tap("noads_tryagain_button");
        host.Advance(3);
        Assert.Equal(["SceneLoaded", "PopupShown", "CompletedAd", "ClosedPopup", "SceneUnloaded", "FinallyDone"], steps);
        Assert.False(host.Stage.Scenes.IsLoaded(RewardedManager.SceneName));
    }

    /// <summary>
    /// Looks at 0, 1.05 and 2.1 seconds find 2, 1 and 0. The extra 0.05 keeps them clear of the
    /// moment when the number changes. At 0 the label is hidden as well.
    /// </summary>
    [Fact]
    public void The_search_counts_its_seconds_down_to_0()
    {
        Ask("patient");
        host.Tap("noads_tryagain_button");
        var label = host.Find("Search").GetBelow<Caption>()!;
        foreach (var left in (string[])["2", "1", "0"])
        {
            Assert.Equal((left, left != "0"), (label.Text, label.IsActive));
            host.Advance(1.05);
        }
    }

    [Fact]
    public void The_popup_can_look_for_a_video_before_it_is_asked_to()
    {
        // The config is JSON inside a JSON string, hence the escaped quotes.
        host.Do(() => LumoDispatcherAndroid.OnMessage("EConfigReceived", """{"config":"{\"immediate_cash_attempt\":1}"}"""));
        Ask("patient");
        plugins.Calls.Clear();
        // A video turns up only now, after the popup has opened without one. Nothing is tapped, so
        // the ShowRewarded call must come from a search that the popup began by itself.
        plugins.Answers["IsRewardedCached"] = plugins.Answers["ShowRewarded"] = true;
        host.Advance(1);
        Assert.Single(plugins.Calls, "ShowRewarded()");
    }

    [Fact]
    public void A_video_is_shown_when_the_player_wants_it()
    {
        // The video is ready from the start, yet the offer has ShowPopup set, so the popup still
        // comes first.
        plugins.Answers["IsRewardedCached"] = plugins.Answers["ShowRewarded"] = true;
        Ask("offer");
        host.Tap("common_ok");
        host.Do(() =>
        {
            host.Get<AdsManagerCorvane>().Initialize();
            // The fake merely answers true to ShowRewarded. How the video goes on has to be told
            // by these messages, in this order.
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
        Assert.False(host.Find("noads_tryagain_button").GetAbove<Button>()!.IsUsable);
        host.Stage.Get<WebAccess>().IsReachable = true;
        // The popup has to notice the network by itself within this time, without a new request.
        host.Advance(1.1);
        Assert.True(host.Find("noads_tryagain_button").GetAbove<Button>()!.IsUsable);
        host.Type(Key.Escape);
        host.Advance(1);
        // Leaving gives no CompletedAd and so no reward, but the caller still hears FinallyDone.
        Assert.Equal(["SceneLoaded", "PopupShown", "ClosedPopup", "SceneUnloaded", "FinallyDone"], steps);
    }

    /// <summary>
    /// The request that is pushed out gets FinallyDone before the new one reports SceneLoaded, and
    /// hears neither ClosedPopup nor SceneUnloaded. Both write into the same steps.
    /// </summary>
    [Fact]
    public void A_new_request_takes_the_place_of_an_open_popup()
    {
        Ask("patient");
        Ask("offer");
        Assert.Equal(["SceneLoaded", "PopupShown", "FinallyDone", "SceneLoaded", "PopupShown"], steps);
        Assert.Single(host.Stage.Scenes.Loaded, scene => scene.Name == RewardedManager.SceneName);
        // common_ok is the button text of the offer, so the popup that is left belongs to the
        // second request.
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
                // Asking from inside this callback, while the old popup is still going, ends the
                // old request: it gets FinallyDone without SceneUnloaded, and the new states go to
                // next.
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

    /// <summary>
    /// The states must be the same whatever the cause and the moment. In the last row two causes
    /// strike together, and FinallyDone still comes once.
    /// </summary>
    [Theory]
    [InlineData("new request", 0.01)]
    [InlineData("new request", 0.2)]
    [InlineData("abort", 0.2)]
    [InlineData("other scene", 0.2)]
    [InlineData("other scene", 1)]
    [InlineData("other scene and abort", 1)]
    public void A_request_that_is_cut_short_ends_once_and_leaves_no_popup_behind(string cause, double after)
    {
        host.Stage.Scenes.Add("Other", _ => { });
        host.Do(() => rewards.GetReward("patient", (state, _, _, _) => steps.Add($"{state}")));
        host.Advance(after);

        host.Do(() =>
        {
            if (cause.Contains("other scene")) host.Stage.Scenes.Load("Other");
            if (cause.Contains("abort")) rewards.Abort();
            // The callback drops its states, so steps holds those of the interrupted request
            // alone.
            if (cause == "new request") rewards.GetReward("offer", (_, _, _, _) => { });
        });
        host.Advance(1);

        Assert.Equal(["SceneLoaded", "PopupShown", "FinallyDone"], steps);
        var popups = host.Stage.Scenes.FindAll<RewardedPopupVc>();
        Assert.Equal(cause == "new request" ? [true] : [], popups.Select(popup => popup.Cancel.IsUsable));
    }

    [Fact]
    public void The_extra_button_gives_its_own_count_without_a_video()
    {
        var given = 0;
        host.Do(() => rewards.GetReward("for_sale", (state, count, _, _) =>
        {
            steps.Add($"{state}");
            // Summed over all states, so a reward paid twice would show as 10.
            given += count;
        }));
        host.Advance(1);

        host.Tap(host.Stage.Scenes.Find<RewardedSpecialButtonSample>()!.Object);
        host.Advance(1);

        Assert.Equal(5, given);
        Assert.Equal(["CompletedAd", "ClosedAd", "ClosedPopup", "SceneUnloaded", "FinallyDone"], steps[2..]);
        Assert.Single(plugins.Calls, call => call.Contains("\"action\":\"custom_button\",\"attempt\":1"));
        // Assert.Single returns the one match, so a status reported twice fails here too.
        Assert.Contains("\"state\":2", Assert.Single(plugins.Calls, call => call.Contains("rewarded_popup_status")));
    }

    [Theory]
    [InlineData(false, true, "video")]
    [InlineData(false, false, "offline")]
    [InlineData(true, false, "")]
    public void The_video_button_shows_what_a_click_needs(bool isFree, bool isOnline, string sign)
    {
        rewards.SetFreeStatus("offer", isFree);
        host.Stage.Get<WebAccess>().IsReachable = isOnline;
        Ask("offer");
        // The names of all images are joined, so a second sign would fail the comparison as well.
        Assert.Equal(sign, string.Concat(host.Find("common_ok").GetAllBelow<Image>().Select(image => image.Object.Name)));
    }

    [Fact]
    public void Escape_does_not_end_a_video()
    {
        // No state message follows, so the video is still running when Escape is pressed. A popup
        // that heeded the key would add ClosedPopup.
        plugins.Answers["IsRewardedCached"] = plugins.Answers["ShowRewarded"] = true;
        Ask("offer");
        host.Tap("common_ok");
        host.Type(Key.Escape);
        host.Advance(1);
        Assert.Equal(["SceneLoaded", "PopupShown"], steps);
    }

    /// <summary>
    /// The second that passes lets the scene load and the popup open, so tests can look for its
    /// buttons right after.
    /// </summary>
    void Ask(string key)
    {
        host.Do(() => rewards.GetReward(key, (state, _, _, _) => steps.Add($"{state}")));
        host.Advance(1);
    }
}
