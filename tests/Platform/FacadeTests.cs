/*
 * Tests the classes that the game itself calls for remote config, advertisements, events and texts
 * with links. Most tests start a host over the shared FakePlugins, act through a controller and
 * then compare the recorded Calls or the value that comes back. Messages sent through plugins.App
 * or the iOS dispatcher are queued, so host.Advance must run before their effect is checked.
 */
using Corvane.Core;
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class FacadeTests
{
    readonly FakePlugins plugins = new();

    [Fact]
    public void After_an_update_remote_config_waits_for_the_plug_ins()
    {
        using var host = plugins.Start();
        var config = new LumoConfig();
        host.Do(config.Initialize);
        // The second call must not lead to a second ConfigInit, which Assert.Single checks once
        // the wait is over.
        host.Do(config.Initialize);
        Assert.DoesNotContain("ConfigInit()", plugins.Calls);

        // Ends the wait: only now is the plug-in asked for its config.
        host.Do(LumoAppInfo.SetModuleInitialized);
        plugins.App!.OnMessage("EConfigReceived", """{"config":"{\"hints\":4}"}""");
        host.Advance();

        Assert.Single(plugins.Calls, "ConfigInit()");
        Assert.Equal(4, config.GetConfigValue("hints", 0));
    }

    /// <summary>
    /// A new config replaces the old one and is not merged with it, so one that names only "undos"
    /// loses "hints" and gives the fallback 0. An empty message clears the values as well, and only
    /// the JSON null leaves the 4 in place.
    /// </summary>
    [Theory]
    [InlineData("null", 4)]
    [InlineData("", 0)]
    [InlineData("""{"config":"{\"undos\":1}"}""", 0)]
    public void Only_a_message_of_null_keeps_the_earlier_remote_config(string second, int hints)
    {
        using var host = plugins.Start();
        var config = new ConfigControllerAndroid_v3_16();
        host.Do(config.Initialize);

        plugins.App!.OnMessage("EConfigReceived", """{"config":"{\"hints\":4}"}""");
        plugins.App!.OnMessage("EConfigReceived", second);
        host.Advance();

        Assert.Equal(hints, config.GetConfigValue("hints", 0));
    }

    [Fact]
    public void Remote_config_that_stays_in_its_plug_in_is_read_from_texts()
    {
        using var host = plugins.Start();
        var dispatcher = new LumoDispatcherIos(host.Stage, plugins.Open("native"), new LibraryJsonProvider());
        var config = new ConfigControllerIos_2019_3_v2_22(dispatcher);
        var updates = 0;
        config.ConfigUpdated += () => updates++;
        plugins.Answers["LumoAds_IsConfigLoaded"] = "True";
        host.Do(config.Initialize);
        dispatcher.OnMessage("LumoCore_ConfigObtained", "");
        host.Advance();

        // The first update comes from Initialize, as the plug-in already reports a loaded config,
        // and the second from the message.
        Assert.Equal(2, updates);
        Assert.Equal(1.5f, Read("1.5", 0f));
        Assert.Equal([1, 2], Read<int[]>("[1,2]", []));
        // An array that is cut off, a word in place of a number and an empty text all lead to the
        // fallback, the last even when a string is wanted.
        Assert.Equal([7], Read<int[]>("[1,", [7]));
        Assert.Equal(7, Read("many", 7));
        Assert.Equal("default", Read("", "default"));

        // The plug-in returns each value as text, and the type of the fallback decides how it is
        // read.
        T Read<T>(string answer, T fallback)
        {
            plugins.Answers["LumoAds_GetParameter"] = answer;
            return config.GetConfigValue("key", fallback);
        }
    }

    [Fact]
    public void The_screen_rotator_hears_of_an_advertisement_before_the_plug_in_and_the_game()
    {
        using var host = plugins.Start();
        // The rotator, the plug-in and the game all write to the same list, which makes their
        // order comparable.
        var ads = new AdsManager(new NotingRotator(plugins.Calls));
        host.Do(ads.Initialize);
        ads.InterstitialStateChanged += state => plugins.Calls.Add($"game: {state}");
        plugins.Answers["ShowInterstitial"] = true;
        // Drops the calls made while starting, so that only the showing is compared.
        plugins.Calls.Clear();

        host.Do(() => ads.ShowInterstitial("start"));
        plugins.App!.OnMessage("EAInterstitialStateChanged", """{"state":"closed"}""");
        host.Advance();

        Assert.Equal(["rotator", "ShowInterstitial(start)", "rotator: showing", "game: showing", "rotator: closed", "game: closed"], plugins.Calls);
    }

    [Theory]
    [InlineData("4.4.9", false)]
    [InlineData("4.5.0", true)]
    public void Only_a_recent_ads_plug_in_is_asked_for_its_debugger(string version, bool isAsked)
    {
        // Must be set before the ads controller is initialised. The debugger is available from a
        // version above 4.4.9 and no later than 4.5.0.
        plugins.Answers["GetModuleVersion"] = version;
        using var host = plugins.Start();
        var ads = new AdsManager();
        host.Do(ads.Initialize);
        host.Do(ads.ShowMaxMediationDebugger);
        Assert.Equal(isAsked, plugins.Calls.Contains("ShowMaxMediationDebugger()"));
    }

    [Fact]
    public void Calls_reach_the_plug_ins_in_their_form()
    {
        using var host = plugins.Start();
        host.Do(() =>
        {
            VantrelAnalytics.SendEvent("a", new Dictionary<string, object?> { ["n"] = 1, ["none"] = null });
            VantrelAnalytics.SendEvent("b", values: null);
            // With consent parameters only the name of the event is passed on, and its values are
            // left out.
            VantrelAnalytics.SendEvent("c", """{"n":1}""", withConsentParams: true);
            // The plug-in takes the placement first and the position second, written in capitals.
            new AdsManager().ShowBanner(LumoBannerPosition.bottom, "game", 120);
        });

        Assert.Equal(
            ["""AnalyticsSendEvent(a, {"n":1,"none":""})""", "AnalyticsSendEvent(b, {})", "SendEventWithConsentParams(c)", "ShowBanner(game, BOTTOM, 120)"],
            plugins.Calls);
    }

    [Fact]
    public void An_advertisement_is_placed_from_the_upper_left_corner()
    {
        using var host = new HeadlessHost(800, 800);
        var place = host.Do(() =>
            AdsManager.GetNativeAdPos(new SceneObject("Slot") { Size = new(4, 2), Y = 3 }, new SceneObject("Camera").Add(new Camera { Height = 8 })));
        // The camera shows 8 by 8 units around the origin. The slot spans x from -2 to 2, which is
        // 2/8 to 6/8 of the width, and y from 2 to 4. As y points up and the result counts from
        // the top, that becomes 0 to 2/8.
        Assert.Equal(new Box(new(0.25f, 0), new(0.75f, 0.25f)), place);
    }

    [Fact]
    public void The_first_occurrence_of_a_links_words_is_marked()
    {
        // The words are trimmed before the search and their brackets are taken literally.
        // "Privacy" does not occur in the message, yet its address stays in Urls.
        var text = new LumoTextWithLinks { message = "Terms (EU) and Terms (EU)", urls = [new("terms", " Terms (EU) "), new("privacy", "Privacy")] };
        Assert.Equal("<a>Terms (EU)</a> and Terms (EU)", text.Message);
        Assert.Equal(["terms", "privacy"], text.Urls);
    }

    sealed class NotingRotator(List<string> calls) : IAdsScreenRotator
    {
        public void BeforeShowCall() => calls.Add("rotator");

        public void OnAdsStateChanged(AdState state) => calls.Add($"rotator: {state}");
    }
}
