/*
 * Checks when an interstitial may interrupt a deal, which moves make an occasion for one, and what
 * the ads manager asks of the plugin. The pacing test moves the host's clock by hand and feeds in
 * wins, deals and remote values. The trigger test builds a move without playing it and changes its
 * target. The last test runs the app on fake plugins and reads their recorded calls.
 */
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class AdTests
{
    /// <summary>
    /// Time away doesn't count: 7199 seconds in front plus 3600 away is still too early, while 7200
    /// in front is enough. The minimum of deals is inclusive, so 3 of 3 passes and 2 of 3 fails.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 7199, 0, false)]
    [InlineData(1, 0, 0, 7200, 0, true)]
    [InlineData(1, 0, 0, 7199, 3600, false)]
    [InlineData(1, 0, 0, 7200, 3600, true)]
    [InlineData(0, 0, 0, 7200, 0, false)]
    [InlineData(1, 2, 3, 7200, 0, false)]
    [InlineData(1, 3, 3, 7200, 0, true)]
    public void An_interstitial_in_a_deal_waits_for_wins_deals_and_time_in_front(int wins, int deals, int minDeals, int secondsInFront, int secondsAway, bool isReady)
    {
        using var host = new HeadlessHost();
        var finished = new FinishedDealsProvider(new MemoryStore());
        for (var i = 0; i < deals; i++) finished.Increase();
        var pacing = new InterstitialPacing(new StageTime(host.Stage), () => wins, finished);
        pacing.ReadConfig(new Remote { ["gsinter_state"] = 1, ["gsinter_min_deals"] = minDeals });
        // Counting starts here, after the configuration is read and before the focus is lost.
        pacing.SetGsInterTimestamp();

        pacing.OnApplicationFocusChanged(false);
        host.SetNow(host.Now.AddSeconds(secondsAway));
        pacing.OnApplicationFocusChanged(true);
        host.SetNow(host.Now.AddSeconds(secondsInFront));
        // Focus is reported a second time with no loss between; the seconds already spent in front
        // must survive that.
        pacing.OnApplicationFocusChanged(true);

        Assert.Equal(isReady, pacing.IsProgressInterstitialReady);
    }

    [Theory]
    [InlineData("7S", 0, true)]
    [InlineData("8S", 0, false)]
    [InlineData("KS", 7, true)]
    [InlineData("KS", 8, false)]
    public void Sevens_and_all_kings_but_the_last_make_a_moment_for_an_ad(string card, int kingsAtHome, bool isMoment)
    {
        var deal = TestTable.Lay(card);
        var foundations = deal.Game.ColumnProvider.GetColumns(ColumnType.Foundation);
        // Puts a king on top of that many foundations. With seven the king still makes a moment,
        // with eight it doesn't.
        foreach (var foundation in foundations.Take(kingsAtHome)) foundation.AddCard(TestTable.Card("KS"));
        var move = deal.Move(0, 1, 1);
        // The target is a tableau here, so even a seven or a king must not trigger.
        Assert.False(InterstitialPlacementFoundation.IsMoveContainsTriggerCards(move, deal.Game));

        move.Target = foundations[0];
        Assert.Equal(isMoment, InterstitialPlacementFoundation.IsMoveContainsTriggerCards(move, deal.Game));
    }

    [Fact]
    public void No_ad_comes_even_if_the_plugin_has_one_and_the_banner_is_asked_for_only_while_allowed()
    {
        var plugins = new FakePlugins { Answers = { ["IsInterstitialCached"] = true, ["ShowInterstitial"] = true } };
        using var host = plugins.Start();
        host.Do(() => CorvaneApp.Create(host.Stage, new PluginAnalytics()));
        var ads = host.Get<AdsManagerCorvane>();
        var finished = 0;
        host.Do(() =>
        {
            ads.IsInterstitialEnable = true;
            // The callback must run although no ad comes, or whatever waits for it would stall.
            host.Get<InterstitialPlacementGameWin>().ShowInterstitial(() => finished++);
            // Drops the calls made so far, leaving just those about the banner.
            plugins.Calls.Clear();
            ads.ShowBanner();
            ads.ShowBanner();
            ads.AllowBanner(false);
            ads.ShowBanner();
        });

        Assert.Equal((1, false), (finished, host.Get<InputLocker>().IsLocked));
        // The second ShowBanner adds no call, AllowBanner(false) hides the banner, and the request
        // after it is ignored.
        Assert.Equal(["ShowBanner(bottom, BOTTOM)", "HideBanner()"], plugins.Calls);
    }

    sealed class Remote : Dictionary<string, int>, IRemoteValues
    {
        /// <summary>
        /// Returns the stored number without running isValid, so tests can pass values unchecked.
        /// </summary>
        public int GetValue(string key, int defaultValue, Func<int, bool> isValid, string errorMessage) => this.GetValueOrDefault(key, defaultValue);
    }
}
