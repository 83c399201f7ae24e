/*
 * Plays the whole game from its main menu and reads the trophy cabinet behind the cup button.
 * Start opens the game at a given time on a folder that all starts within one test share, so a
 * second start shows what was kept. The running host has to be disposed before the next start.
 * Cups for months come from won daily challenges and trophies from completed events, and both are
 * checked through the cells on screen.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Corvane.Awards;
using Corvane.Game.Adapters;
using Corvane.Game.Menus;
using Corvane.LiveOps;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Tests;

/// <summary>The trophy cabinet as a player reaches it from the menu, with what the calendar and the events put into it.</summary>
public sealed class AwardsInGameTests : IDisposable
{
    /// <summary>
    /// The last day of March: every day of the month can be won, and one day later April begins.
    /// </summary>
    static readonly DateTimeOffset Today = new(2027, 3, 31, 12, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// The test framework creates the class anew for each case, so no case sees another's profile.
    /// </summary>
    readonly TempFolder folder = new();

    public static TheoryData<string> Looks => [.. EventProgramme.Shipped.Looks.Select(look => look.Name)];

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData("tablet")]
    [InlineData("phone")]
    public void The_cup_button_opens_it_and_one_escape_leads_back_to_a_working_menu(string device)
    {
        // The block ends the game before its log of analytics events is read below.
        using (var host = Start(Today, device))
        {
            var window = host.Do(() => new SceneObject("Watcher").Add(new WindowWatcher()));
            var menu = host.WaitFor<MainScreenViewController>();
            OpenCabinet(host);
            // On a tablet the menu stays shown behind the cabinet, while on a phone the cabinet
            // replaces it.
            Assert.Equal((device == "tablet", true), (menu.IsShown, host.Get<CorvaneAwardsManager>().IsAwardsOpened));
            Assert.All(Cells(host), cell => Assert.NotNull(cell.Picture.Icon.Picture));

            host.Type(Key.Escape);
            host.Advance(1);

            // A single Escape must close the cabinet and go no further, or the main screen would
            // minimise the window.
            Assert.Equal((true, false, false), (menu.IsShown, host.Get<CorvaneAwardsManager>().IsAwardsOpened, window.WasMinimised));
            host.Tap("settings");
            host.WaitFor<SettingsScreenVc>();
        }

        // Events from the start of the game are skipped, and those of the settings screen fall
        // outside the six taken.
        Assert.Equal(
            [
                "g_screen_action awards main_screen", "g_awards_open", "g_screen trophy_room main_screen",
                "g_awards_action back", "g_screen_action done trophy_room", "g_screen main_screen trophy_room",
            ],
            Reported().SkipWhile(line => !line.Contains("awards")).Take(6));
    }

    [Fact]
    public void A_month_has_a_grey_cup_with_a_bar_until_its_last_day_is_won()
    {
        using (var host = Start(Today))
        {
            // Twelve of 31 days fill the bar to 12 / 31, about 0.39 of its width.
            Win(host, days: 12);
            OpenCabinet(host);
            var march = Cells(host)[0];
            Assert.Equal(("March", "12 of 31", true, 12 / 31f), (march.Title.Text, march.Note.Text, march.Picture.Icon.Grey, march.Bar.Line.AnchorMax.X));
            host.Tap("Done");
            // Reports the first twelve days a second time, which must not disturb the count.
            Win(host, days: 31);
            AssertWon(host);
        }
        // The cup must come back from the profile alone, without any day being won again.
        using var restarted = Start(Today);
        AssertWon(restarted);

        static void Win(HeadlessHost host, int days)
        {
            var calendar = host.Get<CorvaneDailyChallengesAppStateSender>();
            for (var day = 1; day <= days; day++) host.Do(() => calendar.CompleteLevel(new(2027, 3, day)));
        }

        static void AssertWon(HeadlessHost host)
        {
            OpenCabinet(host);
            Assert.True(Cells(host)[0] is { Title.Text: "March", Bar.IsActive: false, Picture.Icon: { Grey: false, Picture: not null } });
        }
    }

    [Fact]
    public void A_month_that_begins_while_the_game_is_open_has_its_cup()
    {
        using var host = Start(Today);
        // The game sleeps from 31 March to 1 April without a restart, so the cabinet has to notice
        // the new month when it opens.
        host.Sleep(TimeSpan.FromDays(1));
        OpenCabinet(host);
        Assert.Equal(("April", "0 of 30"), (Cells(host)[0].Title.Text, Cells(host)[0].Note.Text));
    }

    /// <summary>
    /// Completes every level of an event with the given look, then looks for its one trophy at once
    /// and again five years later. The title is kept from the first run, since the later one has no
    /// need to have that event's texts.
    /// </summary>
    [Theory]
    [MemberData(nameof(Looks))]
    public void The_reward_of_an_event_is_one_dated_trophy_that_keeps_its_picture_for_years(string look)
    {
        var now = EventWeeks.LatestWith(look, Today);
        var hasPostcards = EventWeeks.LookAt(now).HasPostcards;
        string title;
        using (var host = Start(now))
        {
            var events = host.Get<LiveOpsController>();
            // The levels can be listed only after the event has been initialised.
            host.Until(() => events.CurrentEvent?.Implementation is LiveOpsStageBasedEvent { IsInitialized: true });
            var running = events.CurrentEvent!;
            foreach (var level in ((LiveOpsStageBasedEvent)running.Implementation).GetLevels(0)!) host.Do(() => running.SetLevelComplete(level.LevelId));
            title = host.Do(() => events.Localization.GetTranslation("liveops_title"));
            AssertOneTrophy(host, isNew: true);
        }
        // Without this folder the later start must restore the trophy from the rest of the
        // profile.
        Directory.Delete(folder.File("Awards"), recursive: true);
        using var later = Start(now.AddYears(5));
        AssertOneTrophy(later, isNew: false);

        void AssertOneTrophy(HeadlessHost host, bool isNew)
        {
            // The second tab holds the events. Its badge shows only for a new trophy and must be
            // gone once the tab was opened.
            var tab = OpenCabinet(host).Selector.Items.Children[1];
            var badge = tab.Get<Ui.SegmentedControlsItem>()!.CounterText;
            Assert.Equal(isNew, badge.IsActive);
            host.Tap(tab);
            host.Advance(1);
            var trophy = Assert.Single(host.Find<AwardsTabEvents>()!.Object.GetAllBelow<AwardCell>());
            // The date is that of the first run in both cases, written like "31 Mar 2027".
            Assert.Equal((title, string.Create(CultureInfo.InvariantCulture, $"{now:d MMM yyyy}"), false), (trophy.Title.Text, trophy.Note.Text, badge.IsActive));
            Assert.NotNull(trophy.Picture.Icon.Picture);
            Assert.Equal(hasPostcards ? "square-bronze" : null, trophy.Picture.Frame.Picture?.Name);
        }
    }

    /// <summary>
    /// Needs the main menu on screen, because the cup button is there.
    /// </summary>
    static AwardsScreenVc OpenCabinet(HeadlessHost host)
    {
        host.Advance(0.5);
        host.Tap("cup");
        var screen = host.WaitFor<AwardsScreenVc>();
        host.Advance(0.5);
        return screen;
    }

    /// <summary>
    /// The callers rely on the current month being the first cell.
    /// </summary>
    static List<AwardCell> Cells(HeadlessHost host) => host.Stage.Scenes.FindAll<AwardCell>();

    /// <summary>
    /// The clock and the device class are set before the game starts, so that it starts up with
    /// them. The caller disposes the host.
    /// </summary>
    HeadlessHost Start(DateTimeOffset now, string device = "tablet")
    {
        var host = new HeadlessHost(userFolder: folder.Path);
        host.SetNow(now);
        host.Device.Options = new() { DeviceClass = device };
        host.Do(() => QuickStart.AtMenu(host.Stage));
        host.WaitFor<MainScreenViewController>();
        return host;
    }

    /// <summary>Returns each analytics event as its name and its values.</summary>
    IEnumerable<string> Reported() => File.ReadLines(folder.File("events.jsonl")).Select(line => JsonNode.Parse(line)!)
        .Select(sent => string.Join(' ', [sent["event"], .. sent["values"]!.AsObject().Select(value => value.Value)]));

    /// <summary>An Escape that reaches the main screen minimises the window.</summary>
    sealed class WindowWatcher : Component
    {
        public bool WasMinimised { get; private set; }

        /// <summary>
        /// Once true it stays true, even when the window comes back and reports false.
        /// </summary>
        protected override void OnPauseChanged(bool paused) => WasMinimised |= paused;
    }
}
