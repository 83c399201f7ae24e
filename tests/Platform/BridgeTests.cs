/*
 * Tests the layer between the game and the native plug-ins: the message dispatchers, the test
 * groups, the remote config, the deletion of user data and the form of events. FakePlugins stands
 * on the native side, where it records calls as text in Calls and returns prepared Answers. A
 * message given to plugins.App or to the iOS dispatcher waits for host.Advance, while the tests
 * that call LumoDispatcherAndroid.OnMessage inside host.Do see its effect at once.
 */
using Corvane.Core;
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class BridgeTests
{
    /// <summary>
    /// The version is the run of digits and dots within the answer, so "v3.14 of May" gives 3.14,
    /// and an answer without one is kept whole. The version then picks the call: 4.5.0 gets
    /// EngineInit, 3.14 the spelling with a capital R, and 3.11 or an unreadable version the one
    /// with a small r.
    /// </summary>
    [Theory]
    [InlineData("4.5.0-release", "4.5.0", "EngineInit({\"logs\":False})")]
    [InlineData("v3.14 of May", "3.14", "RegisterMessageHandler()")]
    [InlineData("3.11", "3.11", "registerMessageHandler()")]
    [InlineData("unknown", "unknown", "registerMessageHandler()")]
    public void Messages_are_asked_for_as_the_version_of_the_plugins_wants(string answer, string version, string call)
    {
        var plugins = new FakePlugins(answer);
        using var host = plugins.Start();
        host.Do(() =>
        {
            LumoDispatcherAndroid.RegisterListener((_, _) => { });
            LumoDispatcherAndroid.RegisterListener((_, _) => { });
            Assert.Equal(version, LumoDispatcherAndroid.ModuleVersion);
        });
        // Two listeners and a look at the version still cause just one question and one start.
        Assert.Equal(["GetModuleVersion()", call], plugins.Calls);
    }

    [Fact]
    public void An_old_core_is_found_under_its_old_name_and_is_as_old_as_the_ads()
    {
        var plugins = new FakePlugins("3.14", missing: "com.vantrel.modules.engine.EnginePlugin");
        using var host = plugins.Start();
        host.Do(() => LumoDispatcherAndroid.RegisterListener((_, _) => { }));
        // The ads plug-in is opened first, then the core by its older name. The name that was
        // missing leaves no entry in Opened.
        Assert.Equal(["com.vantrel.ads.engine.AdsPlugin", "com.vantrel.engine.EnginePlugin"], plugins.Opened);
    }

    [Fact]
    public async Task Messages_from_any_thread_reach_every_listener_once_in_order_on_the_games_own()
    {
        var plugins = new FakePlugins();
        using var host = plugins.Start();
        var heard = new List<string>();
        host.Do(() =>
        {
            // Kept in a variable so that the same delegate can be registered a second time. The
            // repeat is ignored, and the listener keeps its first place.
            Action<string, string> first = (message, _) => heard.Add($"1 {message} {Stage.Current == host.Stage}");
            LumoDispatcherAndroid.RegisterListener(first);
            LumoDispatcherAndroid.RegisterListener((message, data) => heard.Add($"2 {message}{data}"));
            LumoDispatcherAndroid.RegisterListener(first);
        });
        // Sent from a pool thread, so nothing may be heard yet. The next frame delivers it with
        // the host's stage as Stage.Current, which the "True" in the first entry proves.
        await Task.Run(() => plugins.App!.OnMessage("Hello", "!"));
        Assert.Empty(heard);
        host.Advance();
        Assert.Equal(["1 Hello True", "2 Hello!"], heard);
    }

    [Fact]
    public void On_iOS_a_message_reaches_those_who_listened_when_its_delivery_began()
    {
        using var host = new HeadlessHost();
        var dispatcher = new LumoDispatcherIos(host.Stage, new FakePlugins().Open("native"), new LibraryJsonProvider());
        var heard = new List<string>();
        // Every mention of Once makes a new delegate, but they are equal because target and method
        // are the same. That is why the second registration adds nothing and one removal is
        // enough.
        dispatcher.RegisterListener(Once);
        dispatcher.RegisterListener(Once);
        dispatcher.OnMessage("a", "");
        dispatcher.OnMessage("b", "");
        Assert.Empty(heard);
        host.Advance();
        // Both messages are delivered in one frame. While "a" is under way, Once removes itself
        // and adds the late listener, which misses "a" because it was not there when that delivery
        // began, but hears "b".
        Assert.Equal(["once a", "late b"], heard);
        Assert.Equal("2.23", dispatcher.ModuleVersion);

        void Once(string message, string data)
        {
            heard.Add($"once {message}");
            dispatcher.UnregisterListener(Once);
            dispatcher.RegisterListener((later, _) => heard.Add($"late {later}"));
        }
    }

    /// <summary>
    /// A slash marks the moment before each late answer. In "B A C" the group of A is known at once
    /// and is heard first, although B was asked for earlier; B and C follow with their answers, and
    /// "started" comes after the last. An empty list has nothing to wait for and starts
    /// immediately.
    /// </summary>
    [Theory]
    [InlineData("", "started")]
    [InlineData("A", "A_on started")]
    [InlineData("A B", "A_on / B_late started")]
    [InlineData("B A C", "A_on / B_late / C_late started")]
    public void Tests_that_arrive_one_by_one_have_started_when_the_last_one_has(string tests, string expected)
    {
        var heard = new List<string>();
        var provider = new KnowsOnlyA { GroupUpdated = (_, group) => heard.Add(group), AllTestsStarted = () => heard.Add("started") };
        provider.StartAbTests(tests.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        // The list is enumerated while answers come in, so an answer must not make another test
        // wait: a changed list would end the loop with an exception.
        foreach (var test in provider.Awaited)
        {
            heard.Add("/");
            provider.Answer(test);
            Assert.Equal(test + "_late", provider.GetGroup(test));
        }
        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void After_an_update_tests_wait_until_the_plugins_have_been_started()
    {
        var plugins = new FakePlugins();
        using var host = plugins.Start();
        host.Do(() =>
        {
            // Initialising the groups first is allowed. The call to the plug-in is held back until
            // the app controller has been initialised.
            new LumoAbController().Initialize();
            Assert.DoesNotContain("AbTestInit()", plugins.Calls);
            new LumoAppController().Initialize();
            Assert.Contains("AbTestInit()", plugins.Calls);
            // A second app controller is refused on the same stage, and the exception's message is
            // the name of the class.
            Assert.Equal("LumoAppController", Assert.Throws<LumoMultipleControllerException>(() => new LumoAppController()).Message);
            Assert.Equal("""{"_entries":[{"Key":3617362,"Value":"1.0.0"},{"Key":-1148631950,"Value":"4.5.0"}]}""",
                host.Stage.Preferences.GetText("InternalAppInfo"));
        });

        // Without saving, the next host would find no InternalAppInfo in the shared user folder
        // and would have to wait again. With it, AbTestInit is called although no app controller
        // exists there.
        host.Do(host.Stage.Preferences.Save);
        var later = new FakePlugins();
        using var next = new HeadlessHost(userFolder: host.UserFolder, start: _ => LumoNativeAndroid.Plugins = later);
        next.Do(() => new LumoAbController().Initialize());
        Assert.Contains("AbTestInit()", later.Calls);
    }

    [Fact]
    public void Groups_can_come_late_but_the_start_comes_once()
    {
        // The plug-in gives this answer for whichever test it is asked about.
        var plugins = new FakePlugins { Answers = { ["GetAbTestGroup"] = "C_on" } };
        using var host = plugins.Start();
        var heard = new List<string>();
        var groups = host.Do(() => new TwoTests());
        groups.GroupUpdated += (test, group) => heard.Add($"{test}:{group}");
        groups.AllTestsStarted += () => heard.Add("started");
        host.Do(() =>
        {
            new LumoAppController().Initialize();
            groups.Initialize();
            // Names only A, yet it completes the start: B is reported with an empty group and
            // "started" follows. The later message for B raises GroupUpdated again but not
            // AllTestsStarted.
            LumoDispatcherAndroid.OnMessage("EABTestUpdated", """{"A":"A_on"}""");
            Assert.False(groups.IsGroup("B"));
            LumoDispatcherAndroid.OnMessage("EABTestUpdated", """{"B":"B_off"}""");
            // C was never added, so its group is fetched from the plug-in on demand. It joins
            // ActualGroups without raising GroupUpdated.
            Assert.Equal("C_on", groups.GetGroup("C"));
            Assert.Equal((true, "B_off"), (groups.TryGetGroup("B", out var group), group));
        });
        Assert.Equal(["A:A_on", "B:", "started", "B:B_off"], heard);
        Assert.Equal(["A_on", "B_off", "C_on"], groups.ActualGroups);
    }

    /// <summary>
    /// One value of a wrong type spoils the whole message: the valid group of A is dropped too, and
    /// the tests do not count as started. A null is readable and means that there is no group, so
    /// the start takes place with an empty list.
    /// </summary>
    [Theory]
    [InlineData("""{"A":"A_on","B":5}""", false)]
    [InlineData("""{"A":null}""", true)]
    public void Groups_that_cannot_be_read_are_none(string data, bool isStarted)
    {
        using var host = new FakePlugins().Start();
        if (!isStarted) host.Expect("JsonException");
        var groups = host.Do(() => new TwoTests());
        host.Do(() =>
        {
            new LumoAppController().Initialize();
            groups.Initialize();
            host.Stage.Guard(() => LumoDispatcherAndroid.OnMessage("EABTestUpdated", data), this);
        });
        Assert.Equal(isStarted, groups.IsAllTestsStarted);
        Assert.Empty(groups.ActualGroups);
    }

    [Fact]
    public void Whoever_wants_their_data_deleted_is_told_so_when_the_last_listener_is_done()
    {
        const string finished = "DeleteUserDataFinished()";
        var plugins = new FakePlugins();
        using var host = plugins.Start();
        host.Do(() =>
        {
            var app = new LumoAppController();
            app.Initialize();
            LumoDispatcherAndroid.OnMessage("EDeleteUserData", "");
            // With nobody subscribed there is nothing to wait for, and the plug-in is told at
            // once.
            Assert.Equal(finished, plugins.Calls[^1]);

            var done = new List<Action>();
            plugins.Calls.Clear();
            // Each subscription gets a callback of its own, even for the same handler. The plug-in
            // is told only after both have been called.
            app.RemoveUserData += done.Add;
            app.RemoveUserData += done.Add;
            LumoDispatcherAndroid.OnMessage("EDeleteUserData", "");
            done[0]();
            Assert.Empty(plugins.Calls);
            done[1]();
            Assert.Equal([finished], plugins.Calls);
        });
    }

    [Fact]
    public void Remote_values_are_read_as_what_is_asked_for_or_not_at_all()
    {
        using var host = new FakePlugins().Start();
        host.Do(() =>
        {
            var config = new ConfigControllerAndroid_v3_16();
            config.Initialize();
            LumoDispatcherAndroid.OnMessage("EConfigReceived",
                """{"config":"{\"number\":12,\"text\":\"12\",\"word\":\"twelve\",\"yes\":true,\"item\":{\"Key\":\"hint\"}}"}""");
            // The fallback 7 shows where reading failed. The text "12" converts to a number and
            // true becomes 1, while a word, an object and the key "Number" with its different case
            // give 7.
            Assert.Equal([12, 12, 7, 1, 7, 7], new[] { "number", "text", "word", "yes", "item", "Number" }.Select(key => config.GetConfigValue(key, 7)));
            Assert.Equal(("12", "hint"), (config.GetConfigValue("number", ""), config.GetConfigValue<RewardedItem>("item", null!).Key));

            // A message that cannot be read clears the earlier values, so "number" falls back to
            // 7, but the config still counts as loaded.
            foreach (var broken in new[] { "", "{", """{"config":5}""", """{"config":"[]"}""" })
            {
                LumoDispatcherAndroid.OnMessage("EConfigReceived", broken);
                Assert.Equal((7, true), (config.GetConfigValue("number", 7), config.IsConfigLoaded()));
            }
        });
    }

    [Fact]
    public void Events_hold_numbers_as_numbers_and_all_else_as_text()
    {
        var plugins = new FakePlugins();
        using var host = plugins.Start();
        host.Do(() => VantrelAnalytics.Create(LumoBannerPosition.top)
            .AddParam("int", -5).AddParam("yes", true).AddParam("float", 0.5f).AddParam<object>("boxed", 7UL)
            .AddParam("name", AdState.closed).AddParam("none", (string?)null).Send());
        // The boxed value is written by its runtime type, hence 7 without quotes. An enum goes out
        // by name, and null becomes an empty text.
        Assert.Equal("""AnalyticsSendEvent(top, {"int":-5,"yes":true,"float":0.5,"boxed":7,"name":"closed","none":""})""", plugins.Calls[^1]);
    }

    sealed class TwoTests : LumoAbController
    {
        protected override void OnInitialize()
        {
            AddTest("A");
            AddTest("B");
        }
    }

    /// <summary>
    /// Returning null from InternalGetGroup makes the base class call WaitForGroup. The test later
    /// supplies the missing group through Answer.
    /// </summary>
    sealed class KnowsOnlyA : LumoAbProviderBase
    {
        public List<string> Awaited { get; } = [];

        public void Answer(string test) => OnTestStarted(test, test + "_late");

        protected override string? InternalGetGroup(string test) => test == "A" ? "A_on" : null;

        protected override void WaitForGroup(string test) => Awaited.Add(test);
    }
}
