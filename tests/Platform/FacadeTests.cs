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
        host.Do(config.Initialize);
        Assert.DoesNotContain("ConfigInit()", plugins.Calls);

        host.Do(LumoAppInfo.SetModuleInitialized);
        plugins.App!.OnMessage("EConfigReceived", """{"config":"{\"hints\":4}"}""");
        host.Advance();

        Assert.Single(plugins.Calls, "ConfigInit()");
        Assert.Equal(4, config.GetConfigValue("hints", 0));
    }

    [Fact]
    public void Calls_reach_the_plug_ins_in_their_form()
    {
        using var host = plugins.Start();
        host.Do(() =>
        {
            VantrelAnalytics.SendEvent("a", new Dictionary<string, object?> { ["n"] = 1, ["none"] = null });
            VantrelAnalytics.SendEvent("b", values: null);
            VantrelAnalytics.SendEvent("c", """{"n":1}""", withConsentParams: true);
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
        Assert.Equal(new Box(new(0.25f, 0), new(0.75f, 0.25f)), place);
    }

    [Fact]
    public void The_first_occurrence_of_a_links_words_is_marked()
    {
        var text = new LumoTextWithLinks { message = "Terms (EU) and Terms (EU)", urls = [new("terms", " Terms (EU) "), new("privacy", "Privacy")] };
        Assert.Equal("<a>Terms (EU)</a> and Terms (EU)", text.Message);
        Assert.Equal(["terms", "privacy"], text.Urls);
    }
}
