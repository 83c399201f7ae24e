/*
 * Starts the built game as a process of its own and checks what can be seen from outside: the size
 * of its window, the box that shows a refusal, and the folder for the player's files. Each test
 * has its own VirtualScreen, which starts the programs and supplies their folders; SwitchOn must
 * come before a window is looked for.
 */
using static Corvane.Tests.VirtualScreen;

namespace Corvane.Tests;

/// <summary>What a player sees first after a click on the program's icon.</summary>
public sealed class LaunchTests : IDisposable
{
    const string Title = "Corvane Spider";

    static readonly string Game = Path.Combine(AppContext.BaseDirectory, "Corvane.Game.dll");

    readonly VirtualScreen screen = new();

    public void Dispose() => screen.Dispose();

    [ScreenFact]
    public async Task The_first_window_is_smaller_than_a_display_that_has_no_room_for_its_usual_size()
    {
        await screen.SwitchOn();
        screen.Start("env", "SDL_VIDEO_X11_SCALING_FACTOR=1.5", "dotnet", Game, "--data", screen.Folder.File("player"));

        // The last word of the answer, such as 960x600, becomes the width and the height.
        var window = (await screen.Command("getwindowgeometry", await screen.FindWindow(Title))).Split(' ')[^1].Split('x').Select(float.Parse).ToArray();
        var display = (await screen.Command("getdisplaygeometry")).Split(' ').Select(float.Parse).ToArray();

        // On a display 720 high, the window may be 576 to 660 high.
        Assert.InRange(window[1], display[1] * 0.8, display[1] - 60);
        Assert.Equal(1.6, window[0] / window[1], 0.01);
    }

    [ScreenFact]
    public async Task A_refusal_that_nobody_reads_is_shown_in_a_box_that_the_program_does_not_wait_for()
    {
        await screen.SwitchOn();
        // In turn, both streams are discarded, the error stream is closed, and both are closed.
        foreach (var streams in (string[])[">/dev/null 2>&1", "2>&-", ">&- 2>&-"])
        {
            // The shell puts Game in place of $0, and exec lets dotnet take over the shell's
            // process, so the exit code is the game's own.
            var program = screen.Start("sh", "-c", $"exec dotnet \"$0\" --unknown </dev/null {streams}", Game);

            Assert.Equal(1, await Exit(program));
            // The program has ended by now, yet its box must still be found. It is closed so that
            // the next round cannot find it in place of its own.
            await screen.Command("windowkill", await screen.FindWindow(Title));
        }
    }

    [ScreenFact]
    public async Task The_players_files_lie_in_the_home_folder_where_the_data_folder_has_no_absolute_path()
    {
        foreach (var path in (string[])["", "relative"])
        {
            // Each round has its own home, so a folder left by the first cannot satisfy the
            // second.
            var home = screen.Folder.File($"home {path}");
            // Without a display the program ends once it has its folder.
            await Exit(screen.Start("env", $"HOME={home}", $"XDG_DATA_HOME={path}", "dotnet", Game));
            Assert.True(Directory.Exists(Path.Join(home, ".local/share", Title)));
        }
    }
}
