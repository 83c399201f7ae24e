/*
 * Sends messages and exceptions through the log and follows them to the error popup, the log
 * viewer, the list of errors and the crash report. An unexpected error in the log fails a test, so
 * each test that causes one announces a part of its text with Expect first. Log calls can come
 * from any thread, and the panels show them after the next Advance. The filter and the unreadable
 * state are tested on a bare HeadlessHost, the rest over the whole game.
 */
using Corvane.Core;
using Corvane.DevTools;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;

namespace Corvane.Tests;

public class LogPanelsTests
{
    [Fact]
    public void An_exception_from_any_thread_reaches_the_popup_the_viewer_and_the_errors()
    {
        using var tools = PlayedTools.AtMenu();
        var host = tools.Host;
        host.Expect("on purpose");
        host.Stage.Log.Error("A plain error, on purpose");
        host.Stage.Log.Warning("Foo");
        host.Advance();
        // A plain error and a warning are only logged. The popup is for exceptions.
        Assert.Empty(tools.Texts("Error popup"));

        // The exception is really thrown because it has no stack trace until then, and the trace
        // is compared below. The explicit void return type makes the lambda an Action, as one that
        // only throws would fit other overloads of Throws too.
        var error = Assert.Throws<FormatException>(void () => throw new FormatException("on purpose"));
        var worker = new Thread(() => host.Stage.Log.Error(error, "A worker"));
        worker.Start();
        // Join makes sure that the worker has logged its error, and Advance then gives the host's
        // own thread a step in which to show it.
        worker.Join();
        host.Advance();
        Assert.Contains("FormatException: on purpose", tools.Texts("Error popup"));
        tools.Click("Copy", "OK");
        Assert.Equal($"FormatException: on purpose \n {error.StackTrace}", host.Clipboard);

        tools.Click("Tabs/Log");
        // The panel holds older lines as well, so only the last three are taken, oldest first.
        // Their three colours must differ, which keeps an error, a warning and an exception apart.
        var lines = host.Find("Log panel").GetAllBelow<Caption>().TakeLast(3).ToList();
        Assert.Equal(["---A plain error, on purpose", "---Foo", "---FormatException: on purpose"], lines.Select(line => line.Text));
        Assert.Equal(3, lines.DistinctBy(line => line.Color).Count());

        tools.Click("Tabs/Errors");
        // The warning "Foo" is missing here, as this list takes only errors, marked Er, and
        // exceptions, marked Ex.
        Assert.Equal(["Er A plain error, on purpose ", $"Ex FormatException: on purpose {error.StackTrace}"], tools.Texts("Body/Scroll"));
        tools.Click("Clear");
        host.Stage.Log.Error("Again on purpose");
        host.Advance();
        Assert.Equal(["Er Again on purpose "], tools.Texts("Body/Scroll"));
    }

    [Fact]
    public void Only_messages_that_pass_the_filter_count_towards_the_limit()
    {
        using var host = new HeadlessHost();
        var column = host.Do(() => new SceneObject("Column"));
        var viewer = host.Do(() => column.Add(new LogViewer(maxMessages: 2)));
        host.Do(() => viewer.OnShowLog(column));

        // With a limit of 2, three lines stand: 1 and 2 have gone while 3, 4 and a5 remain. Under
        // the filter "A", which ignores case, 6 and 8 do not push a5 out. They are still kept, as
        // the next two calls show by bringing them back.
        Assert.Equal("---3 ---4 ---a5", Show("", "1", "2", "3", "4", "a5"));
        Assert.Equal("---a5 ---a7", Show("A", "6", "a7", "8"));
        Assert.Equal("---6", Show("6"));
        Assert.Equal("---6 ---a7 ---8", Show(""));

        // The filter is set before the messages arrive, so they are received under it. Without
        // messages the call only shows what the viewer has kept.
        string Show(string filter, params string[] messages) => host.Do(() =>
        {
            viewer.OnFilterValueChanged(filter);
            foreach (var message in messages) viewer.OnLogReceived(message, "", LogType.Log);
            return string.Join(' ', column.Find("Scroll")!.GetAllBelow<Caption>().Select(label => label.Text));
        });
    }

    [Fact]
    public void The_viewer_stays_at_the_newest_message_until_the_reader_scrolls_away()
    {
        using var tools = PlayedTools.AtMenu();
        // Fifty lines are written before the panel opens, so that there is more than fits and the
        // view can scroll. Position 0 is the end with the newest message.
        Write();
        tools.Click("Tabs/Log");
        var scroll = tools.Host.Find("Log panel").GetBelow<ScrollView>()!;
        Write();
        Assert.Equal(0, scroll.Position.Y, 0.001f);

        tools.Host.Wheel(tools.Host.PlaceOf(scroll.Object), 3);
        tools.Host.Advance(1);
        // The place of the content is compared, because that is what the reader sees move. New
        // lines may make the content longer but must not shift it.
        var place = scroll.Content.Y;
        Write();
        Assert.Equal(place, scroll.Content.Y, 0.5f);

        void Write()
        {
            for (var i = 0; i < 50; i++) tools.Host.Stage.Log.Info($"Line {i}");
            tools.Host.Advance(0.1);
        }
    }

    [Fact]
    public void The_popup_lets_a_change_of_scene_go_on_behind_it()
    {
        using var tools = PlayedTools.AtMenu();
        tools.Host.Expect("on purpose");
        tools.Host.Do(() => tools.Host.Get<GamesManager>().StartNewRandom("test"));
        // The exception is logged right after the new deal was asked for, while the change of
        // scene is still under way. The deal must then finish loading although nobody closes the
        // popup.
        tools.Host.Stage.Log.Error(new FormatException("on purpose"), "A test");

        tools.WaitForDeal();
        Assert.NotEmpty(tools.Texts("Error popup"));
    }

    [Fact]
    public void Escape_closes_the_popup_and_not_the_deal_behind_it()
    {
        using var tools = new PlayedTools();
        tools.Host.Expect("Test exception");
        tools.Click("Tabs/Crash report", "Throw a test exception");

        tools.Host.Type(Key.Escape);
        // Escape on the table would lead to the menu. The second gives such a change of scene time
        // to happen, so that the check of the active scene would notice it.
        tools.Host.Advance(1);

        Assert.Empty(tools.Texts("Error popup"));
        Assert.Equal(CorvaneSceneManager.GameScene, tools.Host.Stage.Scenes.Active.Name);
    }

    [Fact]
    public void A_crash_report_carries_the_state_of_the_app_and_of_the_deal()
    {
        using var tools = new PlayedTools();
        tools.Host.Expect("Test exception");
        // One move is made first, since the LastMove lines of the report need one.
        tools.DealFromStock();
        tools.Host.Do(() => tools.Host.Get<UndoCountProvider>().Count = 0);
        tools.Click("Tabs/Crash report", "Throw a test exception", "OK");

        var (game, ads) = (tools.Game, tools.Host.Get<AdsManagerCorvane>());
        var lines = tools.Texts("Crash report panel")[^1].Split('\n');
        Assert.StartsWith("Date Time: 2026-03-14 09:30:", lines[2]);
        Assert.Matches(@"^game\.TimeInSeconds: \d+$", lines[28]);
        Assert.Equal(
            [
                "InvalidOperationException: Test exception 1", "---Corvane Info---", lines[2], "Scene: GameScene", "Screen: GameScreenVc", "Orientation: Landscape",
                "IsInputLocked: False", "Current Game Mode: HighScore", "Draw Mode: Draw1", "Score Mode: SpiderHighScore",
                "AB.TournamentsGroup: ab_tournaments_out", "AB.VariablesGroup: ab_variables_out", "AB.WinscreenNewGroup: ab_winscreen_new_out",
                "AB.GsuiTitleGroup: ab_gsui_title_out", "AB.NewLoopGroup: ab_newloop_on", "AB.VariablesOldGroup: ab_variables_old_out",
                "AB.GsuiTitleOldGroup: ab_gsui_title_old_out", "AB.WinscreenOldGroup: ab_winscreen_old_out", "HS.NHS enabled: True",
                $"Ads.CurrentAdState: {ads.CurrentAdState}", "Ads.MinDeals: 0", "Ads.MinSolved: 1", "HintCount: 10", $"||| Cards: {string.Join(", ", game.Cards)}, |||",
                $"game.LevelNumber: {game.LevelNumber}", "game.GameStartPlacement: test", "game.JokersCount: 0", "game.MovesCount: 1", lines[28],
                "LastMove.MoveType: Distribute", "LastMove.SourceId: 18", "LastMove.TargetId: 18", "",
            ],
            lines[..33]);
        // After the 33 lines of state comes the stack trace, which names the panel that threw.
        Assert.Contains(nameof(CrashReportPanel), lines[33]);

        tools.DealFromStock();
        // The part about the move before the last appears only now that a second move has been
        // made.
        Assert.Contains("\nBeforeLastMove.SourceId: 18\n", Report(tools));
        tools.Host.Do(() => CorvaneSceneManager.LoadScene(CorvaneSceneManager.MenuScene));
        tools.Host.Advance();
        // At the menu there is no deal to describe, so the report ends with the lines about the
        // ads.
        Assert.EndsWith("Ads.MinSolved: 1\n", Report(tools));
    }

    [Fact]
    public void A_report_whose_state_cannot_be_read_still_goes_out()
    {
        using var host = new HeadlessHost();
        // The bare host has no ProjectContext, so reading the state fails and logs an error with
        // that name. The report must still begin with the text it was given, followed by a note on
        // the failure.
        host.Expect(nameof(ProjectContext));
        var report = host.Do(() => new CorvaneExceptionLogger(LumoCrashlytics.Implementation).AddCorvaneInfo("Boom"));

        Assert.StartsWith("Boom\n no info, error on gathering Info: ", report);
    }

    /// <summary>
    /// The cast holds only while a CorvaneExceptionLogger is the installed implementation, as it is
    /// in the tests that start the tools.
    /// </summary>
    static string Report(PlayedTools tools) => tools.Host.Do(() => ((CorvaneExceptionLogger)LumoCrashlytics.Implementation).AddCorvaneInfo("Boom"));
}
