/*
 * Starts the workshop's window as a separate process and checks it from outside, by the lines it
 * prints, the pixels on the screen, its exit code and the files it saves. A test switches the
 * virtual screen on, starts the program with StartWindow, sends it input through the screen's
 * commands and waits with Hear for the line that answers. Hear uses up the lines it reads, so the
 * expected lines must be asked for in the order in which the program prints them. The data folder
 * decides who is meant: a second start with the same folder wakes the running program, one with
 * another folder is a program of its own.
 */
using System.Diagnostics;
using Corvane.Workshop.Windows;
using static Corvane.Tests.VirtualScreen;

namespace Corvane.Tests;

/// <summary>The real window, in a process of its own: under a virtual screen with a window manager, or without any.</summary>
public sealed class WindowTests : IDisposable
{
    /// <summary>
    /// The colours are looked for at fixed points: red in the middle of the window, which is
    /// 300,200 at 600x400 and 450,250 at 900x500, and felt near the corners.
    /// </summary>
    const uint Felt = 0x1C7A63, Red = 0xFF0000;

    readonly VirtualScreen screen = new();

    TempFolder Folder => screen.Folder;

    public void Dispose() => screen.Dispose();

    [ScreenFact]
    public async Task A_window_draws_sounds_takes_clicks_is_resized_hidden_shown_and_closed()
    {
        await screen.SwitchOn();
        var window = StartWindow();

        await Hear(window, "drawn 600x400");
        var id = await screen.FindWindow(WindowCommand.Title);
        // The window must be found by its title and by its class, and both must lead to the same
        // one.
        Assert.Equal(id, await screen.FindWindow("--class", WindowCommand.Title));
        await screen.See(id, 300, 200, Red);
        await screen.See(id, 10, 10, Felt);

        await screen.Command("mousemove", "--window", id, "290", "150", "click", "1");
        // The screen counts y from the top and the program from the bottom, so 150 in a window 400
        // high becomes 400 - 150 = 250.
        await Hear(window, "clicked 290,250");

        // The first key has the window manager read the keyboard again, and while it does that it hears no other.
        await screen.Command("key", "shift");

        await screen.Command("windowsize", "--sync", id, "900", "500");
        await Hear(window, "drawn 900x500");
        // This point lies outside the former 600x400, so felt here shows that the drawing has
        // grown with the window.
        await screen.See(id, 890, 490, Felt);

        await screen.Command("windowminimize", "--sync", id);
        await Hear(window, "paused");
        await screen.Command("windowmap", "--sync", id, "windowactivate", "--sync", id);
        await Hear(window, "back");
        await screen.See(id, 450, 250, Red);

        await screen.Command("windowminimize", "--sync", id);
        await Hear(window, "paused");
        // The second start finds the folder in use, hands its link to the running window and ends
        // with 0. The window is minimized before, so that "back" can only come from this start.
        Assert.Equal(0, await Exit(StartWindow(null, "game://event/7")));
        await Hear(window, "back");
        await Hear(window, "opened game://event/7");
        Assert.Equal(id, await screen.FindWindow(WindowCommand.Title));

        await screen.Command("key", "alt+F4");
        await Hear(window, "quit");
        // With these options ^ and $ match at each line and the dot also matches line breaks, so
        // other lines may stand between the two that are asked for.
        Assert.Matches(@"(?ms)^Window check \d+\.\d+\.\d+ on [^\n]+, with SDL \d+\.\d+\.\d+\.$.*^The window is drawn by [^\n]+\.$", await screen.ReadLog(window));
        var saved = File.ReadAllText(Folder.File("preferences.json"));
        Assert.Contains("\"clicks\": 1", saved);
        Assert.Contains("\"end\": \"closed\"", saved);
        // A silent recording would hold nothing but zeros, so a single other byte proves that a
        // sound was played.
        Assert.Contains(File.ReadAllBytes(screen.Recording), b => b != 0);
    }

    [ScreenFact("dbus-daemon", "dbus-monitor", "dunst")]
    public async Task A_reminder_has_a_picture_brings_the_window_back_when_clicked_and_is_taken_back_when_it_returns()
    {
        await screen.SwitchOn();
        // The bus prints its address when it is up. The address must be among the variables before
        // dunst, the monitor and the window start, since they learn it from their environment.
        screen.Variables["DBUS_SESSION_BUS_ADDRESS"] = await screen.Read(screen.Start("dbus-daemon", "--session", "--nofork", "--print-address"));
        screen.Start("dunst");
        var calls = screen.Start("dbus-monitor", "interface='org.freedesktop.Notifications'");
        // Waiting for the monitor's first line makes sure that it runs before the window can send
        // a reminder.
        await screen.Read(calls);
        var window = StartWindow();
        var id = await screen.FindWindow(WindowCommand.Title);
        await screen.See(id, 300, 200, Red);

        await screen.Command("windowminimize", "--sync", id);
        await HearCall("member=Notify");
        await screen.Command("windowmap", "--sync", id, "windowactivate", "--sync", id);
        // The monitor prints a call's arguments below the line that names it. The picture of
        // Notify is therefore in the lines read on the way to CloseNotification, not in those that
        // the first HearCall returned.
        Assert.Contains("image-data", await HearCall("member=CloseNotification"));
        await Hear(window, "back");

        await screen.Command("windowminimize", "--sync", id);
        var reminder = await screen.FindWindow("--class", "Dunst");
        // Dunst's left button only closes the message.
        await screen.Command("mousemove", "--window", reminder, "20", "20", "click", "2");
        await Hear(window, "back");
        await Hear(window, "focus");

        // Returns all the lines read up to and including the one with the name, so that arguments
        // printed in between can be searched too.
        async Task<string> HearCall(string name)
        {
            var heard = new List<string>();
            do heard.Add(await screen.Read(calls));
            while (!heard[^1].Contains(name));
            return string.Concat(heard);
        }
    }

    [ScreenFact("weston")]
    public async Task On_Wayland_a_key_a_click_the_focus_or_a_second_start_brings_the_window_back_and_it_ends_with_the_compositor()
    {
        await screen.SwitchOn();
        var (compositor, id) = await screen.StartWayland(600, 400);
        // StayOpen makes the program refuse a request to close, which the kill further down relies
        // on: it brings the window back instead of ending it.
        var window = StartWindow(null, WindowCommand.StayOpen);
        await Hear(window, "focus");
        await screen.See(id, 300, 200, Red);

        // The release of Escape is no return: the next thing heard is that another window takes the focus.
        await screen.Command("keydown", "Escape");
        await Hear(window, "paused");
        await screen.Command("keyup", "Escape");
        // A data folder of its own keeps this start from waking the first window, so it opens a
        // second one that takes the focus.
        var other = StartWindow(Folder.File("other"));
        // Reads exactly one line. Hear would skip a wrong "back" caused by the key's release and
        // still find "no focus" after it.
        Assert.Equal("no focus", await screen.Read(window));
        other.Kill();
        await Hear(window, "back");

        await screen.Command("key", "Escape");
        await Hear(window, "paused");
        await screen.Command("key", "space");
        await Hear(window, "back");

        await screen.Command("key", "Escape");
        await Hear(window, "paused");
        await screen.Command("mousemove", "--window", id, "290", "150", "click", "1");
        await Hear(window, "back");
        // The click that wakes the window is not swallowed: it also arrives as a click, again with
        // y counted from the bottom.
        await Hear(window, "clicked 290,250");

        await screen.Command("key", "Escape");
        await Hear(window, "paused");
        Assert.Equal(0, await Exit(StartWindow()));
        await Hear(window, "back");
        await screen.See(id, 300, 200, Red);

        // A program that refuses to close has a question.
        await screen.Command("key", "Escape");
        await Hear(window, "paused");
        screen.Start("sh", "-c", $"kill {window.Id}");
        await Hear(window, "back");

        StartWindow(Folder.File("other"));
        await Hear(window, "no focus");
        // The window has only lost the focus and was not paused, so the second start must give it
        // "focus".
        Assert.Equal(0, await Exit(StartWindow()));
        await Hear(window, "focus");

        compositor.Kill();
        // With its compositor gone, the program has to end in an orderly way, even though it was
        // started with StayOpen.
        Assert.Equal(0, await Exit(window));
    }

    [ScreenFact]
    public async Task The_week_begins_as_in_the_region_that_the_system_names()
    {
        await screen.SwitchOn();
        // LC_ALL outranks LC_TIME, and LC_TIME outranks LANG. A value of LC_ALL from the test
        // machine must not reach the window, or each region below would give the same day.
        screen.Variables["LC_ALL"] = "";
        screen.Variables["LANG"] = "en_US.UTF-8";
        foreach (var (region, day) in ((string, string)[])[("de_DE.UTF-8", "Monday"), ("ar_EG", "Saturday"), ("C", "Sunday"), ("xx_YY", "Sunday"), ("", "Sunday")])
        {
            screen.Variables["LC_TIME"] = region;
            // The windows of earlier regions may still be running, so each region gets a folder of
            // its own. With a shared one, the next start would only wake the first window.
            await Hear(StartWindow(Folder.File("region " + region)), $"week begins on {day}");
        }
    }

    [ScreenFact]
    public async Task Without_a_display_one_line_says_so()
    {
        // The screen has not been switched on, so the program starts without a display.
        var window = StartWindow();
        var errors = await screen.ReadErrors(window);
        Assert.Single(errors.Split('\n'), line => line.Contains("needs a display"));
        // This is how the lines of a .NET stack trace begin: the user is to get a message, not an
        // unhandled exception.
        Assert.DoesNotContain("   at ", errors);
        Assert.Equal(1, await Exit(window));
    }

    [ScreenFact]
    public async Task A_start_that_gets_no_window_does_not_keep_OpenGL_away()
    {
        await screen.SwitchOn();
        screen.Variables["CORVANE_GPU_DEVICE"] = "/dev/null";
        // No screen has pixels of this kind.
        screen.Variables["SDL_VIDEO_X11_WINDOW_VISUALID"] = "0xdead";
        Assert.Contains("can't open a window", await screen.ReadErrors(StartWindow()));
        Assert.False(File.Exists(Folder.File("opengl-trial")));
    }

    [ScreenFact("dbus-daemon")]
    public async Task A_closed_terminal_a_destroyed_window_and_a_lost_screen_end_the_program_with_everything_saved()
    {
        // Without it, SDL doesn't ask the server to keep the display on.
        screen.Variables["DBUS_SESSION_BUS_ADDRESS"] = await screen.Read(screen.Start("dbus-daemon", "--session", "--nofork", "--print-address"));
        // A program without OpenGL has never stayed behind its server.
        screen.Variables["CORVANE_GPU_DEVICE"] = "/dev/null";
        screen.Variables["force_gl_renderer"] = "A make-believe card";
        // The server ends under a program that sleeps, and to wake it, SDL writes to the server.
        const string loseServer = "sleep 0.1; kill -STOP $0; kill $2; while kill -0 $2; do :; done; ";
        // A program whose window is gone has nobody left to ask whether it may close.
        (string End, string[] Link)[] cases =
        [
            ("kill -HUP $0", []),
            ("xdotool windowclose $1", [WindowCommand.StayOpen]),
            ("xdotool windowkill $1", [WindowCommand.StayOpen]),
            (loseServer + "kill -CONT $0", [WindowCommand.StayOpen]),
            // At a log-off, the program is told to end at the same moment.
            (loseServer + "kill $0; kill -CONT $0", []),
            // Or the server ends while the program saves.
            ("sleep 0.3; kill -STOP $2; kill $0; sleep 0.5; kill -KILL $2", []),
        ];
        // In loseServer, STOP freezes the program, and kill -0 sends no signal but only asks
        // whether the server still lives. The loop thus ends when the server is gone, and CONT
        // then wakes a program that could not notice the loss.
        foreach (var (end, link) in cases)
        {
            // Some cases kill the server, so each one begins with a new one.
            var server = await screen.SwitchOn();
            // The script itself names the folder. This works as long as no script contains a slash
            // and no two are the same.
            var data = Folder.File(end);
            var window = StartWindow(data, link);
            await Hear(window, "drawn 600x400");
            var id = await screen.FindWindow(WindowCommand.Title);

            // The shell takes the first argument after the script as $0, so $0 is the program's
            // process, $1 its window and $2 the server's process.
            screen.Start("sh", "-c", end, $"{window.Id}", id, $"{server.Id}");

            Assert.Equal(0, await Exit(window));
            Assert.Contains("\"end\": \"closed\"", File.ReadAllText(Path.Join(data, "preferences.json")));
        }
    }

    [ScreenFact]
    public async Task The_terminal_marks_what_the_program_itself_complains_of()
    {
        // The damaged file must be there before the start, because the program reads its
        // preferences from this folder.
        File.WriteAllText(Folder.File("preferences.json"), "no JSON");
        await screen.SwitchOn();
        var window = StartWindow();
        await Hear(window, "drawn 600x400");

        screen.Start("sh", "-c", $"kill {window.Id}");

        // Only the part that Complaint matches is searched, so the message must be marked as a
        // complaint and not merely appear somewhere in the output.
        Assert.Contains("preferences.json can't be read", Complaint.Match(await screen.ReadErrors(window)).Value);
    }

    [ScreenFact]
    public async Task What_keeps_the_window_from_opening_is_named()
    {
        var file = Folder.File("file");
        File.WriteAllText(file, "no folder");
        // A program that doesn't answer.
        using var running = new FileStream(Folder.File("running"), FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        (string Variable, string[] Arguments, int Code, string Message)[] cases =
        [
            ("UNUSED=", ["--help"], 0, "--data FOLDER"),
            ("UNUSED=", ["--data", file], 1, $"can't write to {file}"),
            ("UNUSED=", ["--data", Folder.Path, "game://event/7"], 1, $"it is running already with the files in {Folder.Path}"),
            ($"XDG_DATA_HOME={file}", [], 1, "no folder for the player's files"),
        ];
        // The file "running" stays open with FileShare.None during the loop. The third case
        // therefore finds its folder taken, and as nobody answers to receive the link, it fails
        // with 1.
        foreach (var (variable, arguments, code, message) in cases)
        {
            // env takes settings before the program's name. UNUSED= only gives cases without a
            // variable the same form as the last one.
            var program = screen.Start("env", [variable, "dotnet", Path.Combine(AppContext.BaseDirectory, "Corvane.Game.dll"), .. arguments]);
            Assert.Equal(code, await Exit(program));
            // Help that was asked for goes to the standard output, while the reasons for a failure
            // go to the errors.
            Assert.Contains(message, await (code == 0 ? program.StandardOutput.ReadToEndAsync() : screen.ReadErrors(program)));
        }
    }

    // A terminal's hang-up counts even where the tests themselves ignore it, as under nohup.
    Process StartWindow(string? data = null, params string[] link) =>
        screen.Start("env", ["--default-signal=HUP", "dotnet", Path.Combine(AppContext.BaseDirectory, "Corvane.Workshop.dll"), "window",
            "--size", "600x400", "--data", data ?? Folder.Path, .. link]);

    /// <summary>
    /// Skips other lines until one equals the expected line in full. When Read times out, the test
    /// fails with all that was heard since this call, which shows where the program went another
    /// way.
    /// </summary>
    async Task Hear(Process window, string line)
    {
        var heard = new List<string>();
        try
        {
            do heard.Add(await screen.Read(window));
            while (heard[^1] != line);
        }
        catch (TimeoutException)
        {
            Assert.Fail($"The window never said \"{line}\", only: {string.Join("; ", heard)}");
        }
    }
}
