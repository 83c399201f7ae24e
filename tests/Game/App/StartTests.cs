using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Session;
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class StartTests
{
    /// <summary>Players see the first deal no later for all the questions that are asked before it.</summary>
    [Fact]
    public void A_newcomer_without_a_network_plays_at_once()
    {
        using var host = new HeadlessHost(start: stage =>
        {
            stage.Get<WebAccess>().IsReachable = false;
            CorvaneApp.Start(stage);
        });
        host.Advance();
        host.Do(() =>
        {
            Assert.True(ProjectContext.GetInstance<CorvaneAbTestsController>()!.IsAllTestsStarted);
            Assert.True(ProjectContext.GetInstance<AdsManagerCorvane>()!.IsInitialized);
            Assert.Equal(1, ProjectContext.GetInstance<IDataProvider>()!.GetValue("number_session", 0));
            Assert.Equal("first_launch", ProjectContext.GetInstance<GamesManager>()!.Game!.GameStartPlacement);
            Assert.Equal((10, 10), (ProjectContext.GetInstance<HintCountProvider>()!.Count, ProjectContext.GetInstance<UndoCountProvider>()!.Count));
        });
        host.Until(() => ProjectContext.GetInstance<GamesManager>()!.Game!.State == GameState.Start, seconds: 2);
    }

    [Fact]
    public void Nobody_outside_is_asked_for_anything()
    {
        using var server = new LocalServer(_ => new());
        using var game = new WholeGame();
        var answers = new List<string>();
        game.Host.Do(() =>
        {
            ProjectContext.GetInstance<EngineWebRequestProvider>()!.Get(server.Url, 5, null, response => answers.Add(response.Headers!["responseCode"]));
            ProjectContext.GetInstance<ResourcesProvider>()!.GetResourcePath("nothing", answers.Add, () => answers.Add("failed"));
        });
        game.Host.Until(() => answers.Count == 2, seconds: 1);
        Assert.Equal(["404", "failed"], answers);
        Assert.Equal(0, server.Waiting);
    }

    [Fact]
    public void The_game_waits_for_the_players_consent()
    {
        var plugins = new FakePlugins();
        using var host = new HeadlessHost(start: stage =>
        {
            LumoNativeAndroid.Plugins = plugins;
            CorvaneApp.Start(stage);
        });
        Tell("EConsent", """{"consent":false}""");
        Assert.DoesNotContain("AbTestInit()", plugins.Calls);
        Tell("EConsent", """{"consent":true}""");
        Tell("EConsent", """{"consent":true}""");
        Assert.Single(plugins.Calls, "AbTestInit()");
        Assert.Null(host.Do(() => ProjectContext.GetInstance<GamesManager>()!.Game));
        Tell("EABTestUpdated", "{}");
        Assert.NotNull(host.Do(() => ProjectContext.GetInstance<GamesManager>()!.Game));

        void Tell(string message, string data)
        {
            plugins.App!.OnMessage(message, data);
            host.Advance();
        }
    }
}
