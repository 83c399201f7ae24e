/*
 * Checks how the game starts, saves and deals with its surroundings: the network, the player's
 * files, the display and the consent messages. Most tests run a HeadlessHost or a WholeGame, which
 * share no state between tests. Code that touches the game goes through host.Do, and Advance or
 * Until lets frames pass before a result is read. The file tests write or block preferences.json
 * in the host's user folder and then start a second game on it, or save again, to see what
 * survived.
 */
using System.Text.Json;
using Corvane.Core;
using Corvane.Game.App;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class StartTests
{
    /// <summary>Players see the first deal no later for all the questions that are asked before it.</summary>
    [Fact]
    public void A_newcomer_without_a_network_plays_at_once()
    {
        using var host = new HeadlessHost(start: stage =>
        {
            // The network is cut before the run begins, so that no step of the start sees a
            // reachable one.
            stage.Get<WebAccess>().IsReachable = false;
            QuickStart.InRun(stage);
        });
        // A single Advance has to be enough for the tests, the ads and the first game to be there;
        // the dealing itself may take longer and is waited for below.
        host.Advance();
        host.Do(() =>
        {
            Assert.True(host.Get<CorvaneAbTestsController>().IsAllTestsStarted);
            Assert.True(host.Get<AdsManagerCorvane>().IsInitialized);
            Assert.Equal(1, host.Get<IDataProvider>().GetValue("number_session", 0));
            Assert.Equal("first_launch", host.Get<GamesManager>().Game!.GameStartPlacement);
            Assert.Equal((10, 10), (host.Get<HintCountProvider>().Count, host.Get<UndoCountProvider>().Count));
        });
        host.Until(() => host.Get<GamesManager>().Game!.State == GameState.Start, seconds: 2);
    }

    /// <summary>
    /// The server's address is a real one on this machine, so a request that did go out would have
    /// somewhere to arrive. The 404 has to come back while no connection waits at the server, and
    /// an unknown resource has to take its failure callback.
    /// </summary>
    [Fact]
    public void Nobody_outside_is_asked_for_anything()
    {
        using var server = new LoopbackServer(_ => new());
        using var game = new WholeGame();
        var answers = new List<string>();
        game.Host.Do(() =>
        {
            game.Get<EngineWebRequestProvider>().Get(server.Url, 5, null, response => answers.Add(response.Headers!["responseCode"]));
            game.Get<ResourcesProvider>().GetResourcePath("nothing", answers.Add, () => answers.Add("failed"));
        });
        game.Host.Until(() => answers.Count == 2, seconds: 1);
        Assert.Equal(["404", "failed"], answers);
        Assert.Equal(0, server.Waiting);
    }

    /// <summary>
    /// A first game runs long enough to write its file, so the keys under test are those that the
    /// game itself stores. For each kind of nonsense, all of these keys get the same value and a
    /// new game starts on a copy of the folder.
    /// </summary>
    [Fact]
    public void Whatever_somebody_wrote_into_the_players_file_the_game_starts()
    {
        using var first = new WholeGame();
        first.Host.Do(() => QuickStart.InRun(first.Root));
        first.Host.Advance(2);
        var file = Path.Combine(first.Host.UserFolder, "preferences.json");
        var values = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(file))!;
        // The long text is above the largest 64-bit integer, about 9.2e18, so parsing it as a
        // number overflows instead of merely giving a strange value.
        foreach (var nonsense in new object?[] { "xx", "-7", "99999999999999999999", 0.5, false, null, new[] { 1 } })
        {
            File.WriteAllText(file, JsonSerializer.Serialize(values.Keys.ToDictionary(key => key, _ => nonsense)));
            // Kill copies the folder as it is now, nonsense included, so the file must be written
            // before this call.
            using var next = first.Kill();
            // The bad file is reported in the log with "Json" in the text; Expect announces that
            // entry beforehand.
            next.Host.Expect("Json");
            next.Host.Do(() => QuickStart.InRun(next.Root));
            next.Host.Until(() => next.Deal is { State: GameState.Start });
            next.Host.Advance(1);
        }
    }

    /// <summary>
    /// The second name covers a folder that holds only the .old file: it too must stop the start
    /// while it is locked, and be read once it is free.
    /// </summary>
    [Theory]
    [InlineData("preferences.json")]
    [InlineData("preferences.json.old")]
    public void A_players_file_that_cannot_be_opened_ends_the_start_with_its_name_and_stays_as_it_is(string name)
    {
        using var folder = new TempFolder();
        var file = folder.File(name);
        File.WriteAllText(file, """{ "is_tutorial_completed": "True" }""");
        // The open handle refuses other readers. On Windows it still permits renaming and
        // deleting, so a start that moved the file aside would succeed in that and be caught by
        // the folder check below. The host is the inner using and is closed before the lock is
        // released.
        using (File.Open(file, FileMode.Open, FileAccess.Read, OperatingSystem.IsWindows() ? FileShare.Delete : FileShare.None))
        using (var host = new HeadlessHost(start: CorvaneApp.Start, userFolder: folder.Path))
        {
            host.Expect(file);
            host.Until(() => host.IsClosed);
            Assert.Contains(file, host.Failure);
            // Three blanks and "at" begin a line of a .NET stack trace, which the player should
            // not get to read.
            Assert.DoesNotContain("   at ", host.Failure);
        }
        Assert.Equal([file], Directory.GetFiles(folder.Path));
        // With the lock gone the same folder starts normally, and the stored tutorial flag shows
        // that the content was kept.
        using var next = new HeadlessHost(start: CorvaneApp.Start, userFolder: folder.Path);
        Assert.True(next.Get<TutorialProvider>().IsTutorialCompleted);
    }

    /// <summary>
    /// Two spells of failing saves, each ended by one that works. Within a spell only the first
    /// failure opens the notice; the successful save in between is what lets the second spell open
    /// it again.
    /// </summary>
    [Fact]
    public void A_player_whose_files_cannot_be_written_is_told_each_time_that_saving_stops_working_and_loses_no_time()
    {
        using var deal = new SeenDeal(SeenDeal.Continuing(SeenDeal.NearlyWon, GameMode.Random));
        var host = deal.Host;
        host.Expect("Preferences can't be written");
        for (var spell = 1; spell <= 2; spell++)
        {
            // A directory with the name of the file to be written makes the write fail, whatever
            // rights the user has.
            var blocker = Directory.CreateDirectory(Path.Combine(host.UserFolder, "preferences.json.new"));
            Change(spell);
            host.Until(() => host.Find<LumoPopupView>() != null);
            // The deal's clock has to stand still while the notice is open, so the 60 seconds
            // below must not change this value.
            var time = deal.Game.Stats.TimeInSeconds;
            // A notice that is still opening can't be closed yet.
            host.Type(Key.Escape);
            host.Advance(60);
            Assert.Equal(time, deal.Game.Stats.TimeInSeconds);
            host.Tap("SaveFailureNotice/LumoPopupView/Frame/Room/Sheet/Button");

            // Saving is still blocked here, but the player has been told: no window may open, and
            // the clock must run on. The values go 1, -1, 2, -2, so each call is a real change.
            Change(-spell);
            host.Advance(2);
            Assert.False(host.Find("SaveFailureNotice").Get<WindowsManager>()!.ShowsWindow);
            Assert.True(deal.Game.Stats.TimeInSeconds > time);

            blocker.Delete();
            // Saves at once, now that the way is free, which ends the spell; the file must hold
            // the last value, -1 in the first round.
            host.Do(host.Stage.Preferences.Save);
            Assert.Contains($"\"change\": {-spell}", File.ReadAllText(Path.Combine(host.UserFolder, "preferences.json")));
        }

        void Change(int value) => host.Do(() => host.Stage.Preferences.SetNumber("change", value));
    }

    /// <summary>
    /// Without a device class even a window of 625 by 390 counts as a tablet; only the option
    /// "phone" changes that.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("phone", false)]
    public void A_desktop_is_a_tablet_however_small_its_window(string device, bool expected)
    {
        using var host = new HeadlessHost(625, 390);
        host.Device.Options = new() { DeviceClass = device };
        host.Do(() => CorvaneApp.Create(host.Stage, new HeardAnalytics()));
        Assert.Equal(expected, host.Do(() => ScreenUtils.IsTablet));
    }

    [Fact]
    public void The_display_stays_on_while_the_player_thinks()
    {
        using var game = new WholeGame();
        Assert.True(game.Host.KeepsDisplayOn);
        // A change of focus is followed by a frame before the display is checked, whereas
        // SetAutolock below has to work without one.
        game.Host.Focus(false);
        game.Host.Advance();
        Assert.False(game.Host.KeepsDisplayOn);
        game.Host.Focus(true);
        game.Host.Advance();
        Assert.True(game.Host.KeepsDisplayOn);
        game.Host.Do(() => game.Get<AutolockController>().SetAutolock(true));
        Assert.False(game.Host.KeepsDisplayOn);
    }

    [Fact]
    public void The_game_waits_for_the_players_consent()
    {
        var plugins = new FakePlugins { Answers = { ["GetEuid"] = "player" } };
        using var host = new HeadlessHost(start: stage =>
        {
            // The plugins have to be in place before Start, which already talks to them.
            LumoNativeAndroid.Plugins = plugins;
            CorvaneApp.Start(stage);
        });
        Tell("EConsent", """{"consent":false}""");
        Assert.DoesNotContain("AbTestInit()", plugins.Calls);
        // Consent arrives twice on purpose: the tests may be set up only once. No game exists
        // until EABTestUpdated has come as well.
        Tell("EConsent", """{"consent":true}""");
        Tell("EConsent", """{"consent":true}""");
        Assert.Single(plugins.Calls, "AbTestInit()");
        Assert.Null(host.Get<GamesManager>().Game);
        Tell("EABTestUpdated", "{}");
        Assert.NotNull(host.Get<GamesManager>().Game);
        host.Do(() => host.Get<GamesManager>().StartNewRandom("test"));
        // The first game reports attempt 0 and the random deal started after it attempt 1.
        Assert.Equal(["SetLevelAttempt(0)", "SetLevelAttempt(1)"], plugins.Calls.Where(call => call.StartsWith("SetLevelAttempt")));
        Tell("EContactSupport", "");
        Assert.Contains("""ShowHelpCenter({"360009076018":"","360012974318":"player"})""", plugins.Calls);

        // Hands a message to the app as the platform side would, then lets one frame pass so that
        // its effects can be checked.
        void Tell(string message, string data)
        {
            plugins.App!.OnMessage(message, data);
            host.Advance();
        }
    }
}
