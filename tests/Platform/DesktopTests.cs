/*
 * Runs the platform controllers on a HeadlessHost without fake plug-ins, so that the desktop's own
 * replacements answer. The tests follow the start from settings to advertisements, the limits of a
 * session, what is remembered between two starts and the file of events. The fields host and heard
 * are shared by a test and its handlers, and a second host on the same user folder plays the next
 * start of the program.
 */
using System.Text.Json;
using Corvane.Core;
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>The app and its plug-ins on a desktop that has no network, no account and no files yet.</summary>
public sealed class DesktopTests : IDisposable
{
    readonly HeadlessHost host = new();
    readonly List<string> heard = [];

    /// <summary>
    /// Runs before each test, since xUnit makes a new instance for every one, so the network is
    /// already gone when a controller is created.
    /// </summary>
    public DesktopTests() => host.Do(() => host.Stage.Get<WebAccess>().IsReachable = false);

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_game_gets_its_settings_consent_and_test_groups_in_this_order()
    {
        // Only ab_second_new is given a group here; ab_untold is left out on purpose.
        host.Stage.Device.Options = new() { TestGroups = new Dictionary<string, string> { ["ab_second_new"] = "ab_second_new_on" } };
        var (config, app, groups, ads) = host.Do(() =>
        {
            var made = (new ConfigControllerAndroid_v3_16(), new LumoAppController(), new Groups(), new AdsManager());
            made.Item1.ConfigUpdated += () => heard.Add("settings");
            made.Item2.SessionStateChanged += state => heard.Add($"session {state}");
            // The start is a chain: consent initialises the groups, and the groups initialise the
            // advertisements. The handlers are attached before the first Initialize, so no step
            // can be missed.
            made.Item2.ConsentAccepted += accepted =>
            {
                heard.Add($"consent {accepted}");
                made.Item3.Initialize();
            };
            made.Item3.AllTestsStarted += () =>
            {
                heard.Add("groups " + string.Join(" ", made.Item3.ActualGroups));
                made.Item4.Initialize();
            };
            made.Item4.Initialized += () => heard.Add("advertisements");
            made.Item1.Initialize();
            made.Item2.Initialize();
            // Before the settings arrive a value is simply its fallback, whereas asking for a
            // group before Initialize throws.
            Assert.Equal(7, made.Item1.GetConfigValue("no such value", 7));
            Assert.Throws<LumoAbInitializationException>(() => made.Item3.GetGroup("ab_second_new"));
            return made;
        });
        // Initialize only prepares the events. They are raised in the next frame, so handlers
        // attached right after it would still hear them.
        Assert.Empty(heard);
        host.Advance();

        Assert.Equal(["settings", "session started", "consent True", "groups ab_landscape_new_out ab_second_new_on", "advertisements"], heard);
        host.Do(() =>
        {
            Assert.Equal("80;90", config.GetConfigValue("winrate1_stage1", ""));
            Assert.Equal((true, false, 1), (app.IsConsentAccepted(), app.IsAgeRestrictedUser(), app.SessionNumber));
            Assert.Equal(host.Now.Date, app.InstallDate.Date);
            Assert.Equal((36, app.Euid), (app.Euid.Length, app.Euid));
            Assert.NotEqual(app.Euid, app.Eaid);
            // ab_untold does not appear among the ActualGroups above, yet the typed GetGroup
            // returns the enum's first member for it.
            Assert.Equal((ab_second_new.ab_second_new_on, ab_untold.ab_untold_out), (groups.GetGroup<ab_second_new>(), groups.GetGroup<ab_untold>()));
            Assert.Equal((true, false, 0), (ads.IsInitialized, ads.IsRewardedReady("anywhere"), ads.GetBannerHeight()));
        });
    }

    [Fact]
    public void A_session_begins_when_the_program_starts_and_when_the_player_comes_back_after_half_an_hour()
    {
        var app = host.Do(() => new LumoAppController());
        app.SessionStateChanged += state => heard.Add($"{state}");
        app.AppStateChanged += state => heard.Add($"{state}");
        host.Do(app.Initialize);
        AssertHeard("started");
        // Losing the focus alone is not a move to the background.
        host.Focus(false);
        AssertHeard("");

        // Five minutes away are merged into the running session, while forty end it and begin
        // another.
        Minimise(minutes: 5);
        AssertHeard("background may_stop foreground merged");
        Minimise(minutes: 40);
        AssertHeard("background may_stop foreground stopped started");

        // Forty minutes pass in total, but the mouse moves after twenty, so no single pause
        // reaches half an hour.
        Leave(minutes: 20);
        Leave(minutes: 20);
        AssertHeard("");
        // A long pause in an open window changes nothing by itself. The old session stops and the
        // new one starts only when the player moves again.
        host.Sleep(TimeSpan.FromMinutes(40));
        host.Rest(60);
        AssertHeard("");
        Leave(minutes: 0);
        AssertHeard("stopped started");

        void Minimise(int minutes)
        {
            host.Minimise();
            host.Advance();
            host.Sleep(TimeSpan.FromMinutes(minutes));
            host.Restore();
        }

        void Leave(int minutes)
        {
            host.Sleep(TimeSpan.FromMinutes(minutes));
            host.Move(new(9, 9));
            host.Advance();
        }

        // Lets a short time pass so that waiting events are raised, then empties the list so that
        // each check covers only what came since the last one.
        void AssertHeard(string states)
        {
            host.Advance(0.1);
            Assert.Equal(states, string.Join(' ', heard));
            heard.Clear();
        }
    }

    [Fact]
    public void The_player_is_known_again_at_the_next_start()
    {
        var app = host.Do(() => new LumoAppController());
        host.Do(app.Initialize);
        var (euid, installed) = host.Do(() => (app.Euid, app.InstallDate));
        // The second host reads the preferences from the folder, so they must have been written
        // before it starts.
        host.Do(host.Stage.Preferences.Save);
        using var next = new HeadlessHost(userFolder: host.UserFolder);
        // Three days later a newly made install date would differ, so equality proves that the
        // stored one was read.
        next.SetNow(host.Now.AddDays(3));
        var again = next.Do(() => new LumoAppController());
        next.Do(again.Initialize);
        Assert.Equal((2, euid, installed), next.Do(() => (again.SessionNumber, again.Euid, again.InstallDate)));

        // A stored date that cannot be parsed is passed over in favour of the device's own.
        next.Do(() => next.Stage.Preferences.SetText("Plugins.GetInstallDate", "long ago"));
        Assert.Equal(next.Stage.Device.InstalledAt, next.Do(() => again.InstallDate));
    }

    [Fact]
    public void Every_event_is_kept_as_one_line_of_JSON_and_the_oldest_are_forgotten()
    {
        // Holds what could break a line of JSON: quotes, a line break, a backslash, a control
        // character and half a surrogate pair. The last has no UTF-8 form and is read back as
        // U+FFFD.
        const string nasty = "a \"quote\",\n a \\ and \u0001 \ud800";
        host.Do(() =>
        {
            VantrelAnalytics.Create("plain").Send();
            VantrelAnalytics.Create(nasty).AddParam(nasty, nasty).AddParam("bad", float.NaN).AddParam("missing", (int?)null).Send();
            VantrelAnalytics.Create("consent").AddParam("left", "out").Send(withConsentParams: true);
            // Goes past the builder with values that are cut off and contain a line break. The
            // event must still fill exactly one line that parses.
            LumoNativeAndroid.CallStatic(AndroidModule.Analytics, "AnalyticsSendEvent", "broken", "{\"a\":\n");
        });
        var file = Path.Combine(host.UserFolder, "events.jsonl");
        var events = File.ReadAllLines(file).Select(line => JsonDocument.Parse(line).RootElement).ToList();
        Assert.Equal(["plain", nasty.Replace('\ud800', '\ufffd'), "consent", "broken"], events.Select(e => e.GetProperty("event").GetString()));
        Assert.Equal(nasty.Replace('\ud800', '\ufffd'), events[1].GetProperty("values").EnumerateObject().First().Value.GetString());

        host.Do(() =>
        {
            // Twelve events of 300,000 characters make 3.6 million bytes, more than the upper
            // limit of 3,145,728, so old ones must have been dropped. The lower limit of 1,048,576
            // makes sure that not everything went.
            var large = new string('x', 300_000);
            for (var i = 0; i < 12; i++) VantrelAnalytics.Create("large").AddParam("text", large).Send();
        });
        Assert.InRange(Directory.GetFiles(host.UserFolder, "events*").Sum(f => new FileInfo(f).Length), 1 << 20, 3 << 20);
    }

    [Fact]
    public void A_window_writes_its_events_beside_the_frames_and_waits_for_them_at_the_end()
    {
        var names = Enumerable.Range(0, 300).Select(number => $"event {number}").ToList();
        // Leaving the using block has to wait for the writing to end, or the check below could
        // find fewer than 300 events.
        using (var window = new HeadlessHost(userFolder: host.UserFolder) { IsRealTime = true })
            window.Do(() => names.ForEach(name => VantrelAnalytics.Create(name).Send()));

        Assert.Equal(names, host.SentEvents().Select(sent => sent.Name));
    }

    enum ab_second_new
    {
        ab_second_new_out,
        ab_second_new_on,
    }

    enum ab_untold
    {
        ab_untold_out,
    }

    sealed class Groups : LumoAbController
    {
        protected override void OnInitialize()
        {
            AddTest<ab_second_new>();
            AddTest<ab_untold>();
        }
    }
}
