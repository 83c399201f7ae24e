/*
 * Checks how RewardedManager and AdsManager answer their callers on a stage that has no popup
 * scene. Ask makes a request and writes each state it hears into steps as a short text, and Hear
 * plays the platform's part by sending a state message. Whether an advertisement starts depends on
 * what the fake plug-ins answer to ShowRewarded or ShowInterstitial, so tests set that before they
 * ask.
 */
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class RewardTests : IDisposable
{
    readonly FakePlugins plugins = new();
    readonly HeadlessHost host;
    readonly AdsManager ads;
    readonly RewardedManager rewards;
    readonly List<string> steps = [];

    public RewardTests()
    {
        host = plugins.Start();
        (ads, rewards) = host.Do(() =>
        {
            var made = new AdsManager();
            made.Initialize();
            // hint pays after one try, while undo sets no FreeAfter and depends on an
            // advertisement or the popup.
            return (made, new RewardedManager(made, new ConfigControllerAndroid_v3_16(), new()
            {
                RewardedItems = [new() { Key = "hint", CountRewards = 3, FreeAfter = 1 }, new() { Key = "undo", CountRewards = 2 }],
            }));
        });
    }

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_free_reward_is_given_at_once_and_no_advertisement_is_asked_for()
    {
        rewards.SetFreeStatus("undo", true);
        // Cleared after the status is set, so that the single call found below comes from the
        // request.
        plugins.Calls.Clear();
        Ask("undo");
        Assert.Equal(["CompletedAd 2 free", "ClosedAd", "FinallyDone"], steps);
        Assert.StartsWith("AnalyticsSendEvent(rewarded_popup_status", Assert.Single(plugins.Calls), StringComparison.Ordinal);
    }

    [Fact]
    public void Without_an_advertisement_the_reward_is_given_after_the_tries_that_the_offer_wants()
    {
        Ask("hint");
        // The request is already the one try that FreeAfter 1 wants, so it pays 3 without any
        // popup.
        Assert.Equal(["CompletedAd 3 tried", "FinallyDone"], steps);
        Ask("undo");
        Ask("joker");
        // For undo the popup scene is missing, for joker the offer. In both cases Error is the
        // last state, and no FinallyDone follows it.
        Assert.Equal(["Error [Rewarded] Scene Rewarded not exists in build list", "Error [Rewarded] reward key \"joker\" not exist in settings"],
            steps[2..]);
    }

    [Theory]
    [InlineData(true, "ShownAd", "CompletedAd 2", "ClosedAd", "FinallyDone")]
    [InlineData(false, "ShownAd", "ClosedAd", "FinallyDone")]
    public void Only_an_advertisement_that_was_seen_to_its_end_is_rewarded(bool isSeen, params string[] expected)
    {
        plugins.Answers["ShowRewarded"] = true;
        Ask("undo");
        // States are matched by exact case: "Completed" is passed over, so the second row closes
        // without a reward.
        foreach (var state in isSeen ? new[] { "shown", "completed", "closed" } : ["shown", "Completed", "closed"])
            Hear("EARewardedStateChanged", state);
        Assert.Equal(expected, steps);
    }

    [Fact]
    public void A_request_that_is_ended_early_still_tells_its_caller_that_it_is_over()
    {
        plugins.Answers["ShowRewarded"] = true;
        Ask("undo");
        host.Do(rewards.Abort);
        // The advertisement ends after the request was aborted, and must no longer pay.
        Hear("EARewardedStateChanged", "completed");
        Assert.Equal(["FinallyDone"], steps);

        Ask("undo");
        Ask("undo");
        // The second entry belongs to the first of the two new requests, which the other pushed
        // out. The last one is still open.
        Assert.Equal(["FinallyDone", "FinallyDone"], steps);
    }

    [Fact]
    public void Whoever_waits_for_an_advertisement_that_does_not_come_is_told_at_once()
    {
        plugins.Answers["ShowInterstitial"] = true;
        host.Do(() =>
        {
            // Interstitials are off until IsInterstitialEnable is set, so this caller hears noads.
            ads.ShowInterstitial("start", Follow("off"));
            ads.IsInterstitialEnable = true;
            ads.ShowInterstitial("start", Follow("on"));
            // One is already showing, so this caller is turned away at once, and the later
            // "closed" goes to "on" alone.
            ads.ShowInterstitial("start", Follow("second"));
            Assert.True(ads.IsInterstitialShown);
            ads.ShowCrossPromo(state => steps.Add($"promo {state}"));
        });
        Hear("EAInterstitialStateChanged", "closed");
        host.Do(() => ads.ShowInterstitial("start", Follow("third")));
        Assert.Equal(["off noads", "on showing", "second noads", "promo noAds", "on closed", "third showing"], steps);

        Action<AdState> Follow(string who) => state => steps.Add($"{who} {state}");
    }

    /// <summary>
    /// Leaves out what is absent: a count of 0 isn't written, and a null why or another kind of
    /// reason adds nothing. A paid try reads "CompletedAd 3 tried".
    /// </summary>
    void Ask(string key) => host.Do(() => rewards.GetReward(key, (state, count, reason, why) => steps.Add(
        $"{state}{(count > 0 ? $" {count}" : "")}{(why?.IsFreeKey == true ? " free" : "")}{(why?.IsFreeAfter == true ? " tried" : "")}"
            + (reason is Core.MessageFallbackData { Message: var text } ? " " + text : ""))));

    void Hear(string message, string state) => host.Do(() => LumoDispatcherAndroid.OnMessage(message, $$"""{"state":"{{state}}"}"""));
}
