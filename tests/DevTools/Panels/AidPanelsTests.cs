/*
 * Opens the panels of the developer tools over the running game and checks that what they set off
 * reaches the game and can be undone or left again. The tests go through PlayedTools, which clicks
 * objects by their path and lets a little time pass after each click. Only the test of screenshot
 * names uses a bare HeadlessHost, since the classes it checks need no more than a stage. Work that
 * takes several frames is awaited with Until, WaitFor or Advance before the result is read.
 */
using Corvane.Core;
using Corvane.DevTools;
using Corvane.Game.Menus;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Ui;
using SkiaSharp;

namespace Corvane.Tests;

public class AidPanelsTests
{
    /// <summary>An error in the log fails the test.</summary>
    [Theory]
    [InlineData("Test scene")]
    [InlineData("Editor")]
    public void Every_panel_opens_in_the_scenes_of_the_tools_and_leads_back_into_a_deal(string scene)
    {
        using var tools = new PlayedTools();
        tools.Click("Tabs/Deal", "Scenes/" + scene);
        Assert.Contains("No deal on the table", tools.Texts("Deal panel"));

        // The walk goes backwards and so ends on the first tab. The click after the loop needs
        // "Start a random deal" to be on the panel that is open then.
        foreach (var tab in tools.Host.Find("Strip/Content/Tabs").Children.Reverse())
        {
            tools.Host.Tap(tab);
            Assert.True(tools.Texts(tab.Name + " panel").Count > 1);
        }
        tools.Click("Start a random deal");
        tools.WaitForDeal();
    }

    [Fact]
    public void With_a_full_disk_the_banner_shows_the_storage_alert_and_afterwards_the_event_goes_on()
    {
        using var tools = PlayedTools.AtMenu();
        var host = tools.Host;
        var events = host.Get<LiveOpsController>();
        // The event has to be initialized before its id and levels can be read. One level is then
        // completed, so that the end of the test can tell an event that goes on from one that
        // starts afresh.
        host.Until(() => events.CurrentEvent is { IsInitialized: true });
        var id = events.CurrentEventId;
        host.Do(() => events.CurrentEvent!.SetLevelComplete(events.GetAllLevels()![0].LevelId));

        // The second click on the tab folds the panel away, so that the banner can be tapped. That
        // is also why the tab is clicked again before the disk is given its space back.
        tools.Click("Tabs/Disk", "Disk full", "Tabs/Disk");
        host.Until(() => events.ResourceManager.IsNoDiskSpace);
        host.Advance(1);
        host.Tap(host.Find<LiveOpsBannerView>()!.Object);
        Assert.Equal("storage_full_popup", host.WaitFor<LumoPopupController>().ScreenId);

        tools.Click("Tabs/Disk", "Disk full");
        host.Until(() => events.CurrentEvent is { IsInitialized: true }, 5);
        Assert.Equal((id, 1), (events.CurrentEventId, events.GetLevelsCount(LiveOpsLevelState.Complete)));
    }

    [Fact]
    public void On_the_test_map_only_the_last_level_of_an_earlier_stage_opens_a_bridge()
    {
        using var tools = PlayedTools.AtMenu();
        tools.Click("Tabs/Map");
        var map = tools.Host.Find<MapController>()!;
        var builder = tools.Host.Find<DebugMapsBuilder>()!;
        // Each number is the index of the last level of a stage, so the first stage has levels 0
        // to 9 and the second 10 to 24.
        Assert.Equal([9, 24], builder.IndexesByStage);

        tools.Host.Tap(map.Levels[0].Object);
        Assert.Equal([MapLevelStateType.Done, MapLevelStateType.Current], map.Levels.Take(2).Select(level => level.State));

        tools.Click("Do all");
        Assert.True(map.ScrollRect.Object.BoundsIn().Contains(map.StageBridges[0].Locker.Object.BoundsIn()));
        // The field counts levels from 1 and the list from 0, so 50 brings Levels[49] into view
        // for the tap. Finishing that level must open no bridge, as it does not end one of the
        // earlier stages.
        tools.Write("Scrolling/Field", "50");
        tools.Click("Go to level");
        tools.Host.Advance(0.5);
        tools.Host.Tap(map.Levels[49].Object);
        tools.Host.Advance(3);
        Assert.All(map.Levels, level => Assert.Equal(MapLevelStateType.Done, level.State));
        Assert.DoesNotContain(map.StageBridges, bridge => bridge.IsUnlocked);

        // The handler is called directly, so level 24 need not be scrolled into view. It ends the
        // second stage, and therefore only the second of the first two bridges opens.
        tools.Host.Do(() => builder.OnCellClick(24, map.Levels[24].Object));
        tools.Host.Advance(3);
        Assert.Equal([false, true], map.StageBridges.Take(2).Select(bridge => bridge.IsUnlocked));
    }

    [Fact]
    public void The_small_checks_measure_schedule_capture_and_encipher()
    {
        using var tools = PlayedTools.AtMenu();
        Assert.False(tools.Host.Find("Frame rate").Get<Caption>()!.Enabled);
        tools.Click("Tabs/Checks", "Show the frame rate", "Schedule test notifications", "Take a screenshot");
        tools.Host.Rest(1);

        Assert.Equal(["60.00"], tools.Texts("Frame rate"));
        Assert.Equal(10, tools.Host.Reminders.Scheduled.Count);
        // The folder is named after the clock of the host, not that of the machine, so the path is
        // known in advance.
        using var picture = SKBitmap.Decode(Path.Combine(tools.Host.UserFolder, "Screen Cast 14-03-2026 09-30", "main_screen", "main_screen en.jpg"));
        // The pixel lies in the middle of the top edge. A bright red value there shows that the
        // strip of the tools was left out of the picture.
        Assert.True(picture.GetPixel(640, 4).Red > 200, "The dark strip is in the picture.");

        tools.Write("Encipher/Field", "a0,20");
        tools.Write("Decipher/Field", "no cipher");
        Assert.Contains("This is no text of the cipher.", tools.Texts("Checks panel"));
        // The cipher is read back from the game after a wrong text was refused, so this also shows
        // that the refusal left it alone. Deciphering it must return the text typed first.
        tools.Write("Decipher/Field", tools.Host.Find<EncryptTest>()!.TextEncryptable);
        Assert.Equal(["a0,20"], tools.Texts("Encipher/Field"));
    }

    [Fact]
    public void Screenshots_get_safe_names_and_are_only_counted_while_saving_is_off()
    {
        using var host = new HeadlessHost(64, 64);
        var saving = new MenuIteratorAndroid(host.Stage);
        saving.SetGroupByLocale(true);
        Capture(saving);
        // The slashes of "../win/lose" become underscores, so the name cannot lead out of the
        // folder of its language.
        Assert.True(File.Exists(Path.Combine(host.UserFolder, "Screen Cast 14-03-2026 09-30", "de", ".._win_lose.jpg")));

        var said = "";
        host.Stage.Log.Written += entry => said = entry.Text;
        var counting = new MenuIteratorMock(host.Stage);
        counting.SetSaveScreens(false);
        Capture(counting);
        // The screen is counted as (1) although saving is off. The handler above keeps only the
        // last message, which is the summary written by OnFinished.
        Assert.Equal("All screens was captured: Screen Cast 14-03-2026 09-30 (1)  (But not saved)", said);
        Assert.False(Directory.Exists("Screen Cast 14-03-2026 09-30"));

        // Both iterators get the same calls in the same order: the set, then the language, then
        // the screen, then the end. OnFinished has to come last because it reports the count.
        void Capture(IMenuIteratorProvider screens) => host.Do(() =>
        {
            screens.PrepareFullScreenSet();
            screens.OnStartLocale("de");
            screens.OnScreenChanged("../win/lose");
            screens.OnFinished();
        });
    }

    [Fact]
    public void Mock_windows_stack_over_the_game_and_give_it_back()
    {
        using var tools = PlayedTools.AtMenu();
        // Calendar is asked for twice, yet one Escape and one Back are enough to leave no
        // MockWindow. A window that is already open is therefore not stacked a second time.
        tools.Click("Tabs/Mocks", "Calendar", "Trophy room", "Calendar", "Tabs/Mocks");
        tools.Host.WaitFor<TrophyVC>();
        tools.Host.Type(Key.Escape);
        tools.Host.WaitFor<DCModuleVC>();
        tools.Click("Left/Back");

        Assert.Null(tools.Host.Find<MockWindow>());
        tools.Host.WaitFor<MainScreenViewController>();
    }
}
