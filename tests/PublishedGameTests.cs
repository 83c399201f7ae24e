/*
 * Drives the published program through real windows and checks it by what it writes. A test
 * switches the virtual screen on, launches the program and learns its window, then takes positions
 * from the twin and turns them into pointer commands. Repeat makes a gesture again until a
 * condition holds, which is mostly read from events.jsonl or from the saves in preferences.json.
 * Program and twin share the window size but not the cards of a normal deal, so outside the
 * tutorial only places that don't depend on the cards are clicked.
 */
using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text.Json;
using Corvane.DevTools;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Game.Table;
using Corvane.Stages;
using SkiaSharp;
using static Corvane.Tests.RealTime;

namespace Corvane.Tests;

/// <summary>
/// Plays the published program with the system's own pointer. A headless twin of the same size tells where to click,
/// and the program's own files tell what came of it.
/// </summary>
public sealed class PublishedGameTests : IDisposable
{
    const string FolderVariable = "CORVANE_PUBLISHED";
    /// <summary>
    /// Card is the name that Mesa is told to give as its renderer, and that tests then look for in
    /// the log.
    /// </summary>
    const string Game = "game/Corvane.Game.dll", Title = "Corvane Spider", Card = "A make-believe card";
    /// <summary>
    /// Width and Height go to the twin and to the program alike; if they differed, the twin's
    /// places would miss their targets. Stock is the place that the twin is asked for to deal new
    /// cards.
    /// </summary>
    const int Width = 1280, Height = 800, Stock = 18;

    /// <summary>How long a gesture may stay without effect before it is made again. A repeated move could be another move, so those wait longer.</summary>
    static readonly TimeSpan ButtonPatience = TimeSpan.FromSeconds(2), MovePatience = TimeSpan.FromSeconds(15);

    readonly VirtualScreen screen = new();
    /// <summary>
    /// Empty until a window is found. Gestures take it over when they are built, so it has to be
    /// set first, and again after a restart.
    /// </summary>
    string window = "";

    /// <summary>Named as the game itself would do it.</summary>
    string PlayerFolder => screen.Folder.File(Title);

    public void Dispose() => screen.Dispose();

    [PublishedFact]
    public async Task A_newcomer_plays_the_tutorial_begins_a_run_and_finds_it_again_after_a_restart()
    {
        using var twin = new SeenDeal(games => games.StartTutorial("test", fromSettings: false), Width, Height);
        await screen.SwitchOn();
        var game = await StartGame();

        await PlayTutorial(twin);
        twin.Host.WaitFor<MainScreenViewController>();
        await Click(twin.Host, "game_newgame", () => Sent("g_screen_action", "action", "new_game"));
        twin.Host.Until(() => twin.Game.SaveKey == GameSaveKeyProvider.GetHighScoreSaveKey());
        twin.WaitForDeal();
        await DealFromStock(twin, moves: 1);
        // Kept to compare with the save after the restart.
        var left = Save("Random")!.Cards;
        await Click(twin.Host, "Hud/Back", () => Events("g_game_quit").Any());
        await Close(game);

        // Uses the same player folder, so the program finds the save and the events of its first
        // run.
        game = await StartGame();
        twin.Host.WaitFor<MainScreenViewController>();
        await Click(twin.Host, "common_continue", () => Sent("g_screen_action", "action", "continue_game"));
        Assert.True(await Comes(() => Events("g_game_continue").Any(), Patience));
        Assert.Equal(left, Save("Random")!.Cards);
        twin.WaitForDeal();
        // The save already holds the move made before the restart, so 2 is the first number that
        // proves a new one. With 1 the wait would end before the second deal was saved.
        await DealFromStock(twin, moves: 2);
        await Close(game);

        // The single g_game_start also shows that continuing a run doesn't report a new one. The
        // names are compared in their order.
        Assert.Equal(
            ["placement", "content_id", "game_number_open", "game_number_complete", "category", "content_type", "mode", "landscape", "progress", "try_num"],
            Assert.Single(Events("g_game_start")).EnumerateObject().Select(parameter => parameter.Name));
    }

    [PublishedFact]
    public async Task The_command_that_newcomers_copy_starts_the_game_without_fontconfig()
    {
        // Taken from the README itself, so a change to the command there is tested without
        // touching this test.
        var command = File.ReadLines(Path.Combine(Top(), "README.md")).First(line => line.Contains("dotnet run"));
        using var twin = AtMainScreen();
        await screen.SwitchOn();
        // A text file under the library's name: the loader meets it first through LD_LIBRARY_PATH
        // and can't load it.
        File.WriteAllText(screen.Folder.File("libfontconfig.so.1"), "no library");
        // The copied command names no data folder. With XDG_DATA_HOME set, the game's own choice
        // is PlayerFolder, where the twin's preferences were written.
        screen.Variables["LD_LIBRARY_PATH"] = screen.Variables["XDG_DATA_HOME"] = screen.Folder.Path;
        var game = screen.Start("sh", "-c", $"cd '{Top()}' && {command}");
        window = await screen.FindWindow(Title);

        await BeginDeal(twin);

        await Close(game);
    }

    [PublishedFact]
    public async Task OpenGL_draws_the_table_as_the_processor_does()
    {
        using var twin = AtMainScreen();
        await screen.SwitchOn();
        // Comes before the start, because a process gets its environment when it begins.
        PassMesaOffAsCard();
        var game = await StartGame();

        // Compares the picture on the screen with the twin's, which shows that the card named in
        // the log also draws correctly.
        await BeginDeal(twin);

        Assert.Contains($"The window is drawn by {Card}.", await Close(game));
        // The preferences from AtMainScreen turn the sounds off, so no recording may have been
        // made.
        Assert.False(File.Exists(screen.Recording), "Muted sounds have opened the audio device.");
    }

    [PublishedFact]
    public async Task The_processor_draws_the_table_where_OpenGL_fails()
    {
        using var twin = AtMainScreen();
        await screen.SwitchOn();
        PassMesaOffAsCard();
        // Skia takes such an OpenGL, and then can't draw with it.
        screen.Variables["MESA_GL_VERSION_OVERRIDE"] = "2.1";
        // GLSL 1.20 is the version that belongs to OpenGL 2.1. The minus sign in the next line
        // takes the extension away.
        screen.Variables["MESA_GLSL_VERSION_OVERRIDE"] = "120";
        screen.Variables["MESA_EXTENSION_OVERRIDE"] = "-GL_ARB_framebuffer_object";
        var game = await StartGame();

        await BeginDeal(twin);

        Assert.Contains("OpenGL has failed. The window is drawn by the processor.", await Close(game));
    }

    [PublishedFact]
    public async Task The_processor_draws_for_a_week_after_a_start_that_OpenGL_has_ended()
    {
        var trial = Path.Combine(PlayerFolder, "opengl-trial");
        await screen.SwitchOn();
        PassMesaOffAsCard();
        // Launched without waiting for a window, since the process is to be killed during its
        // start.
        var crashed = Launch(Game);
        // In sh -c the first argument after the script is $0, here the trial file, and $1 is the
        // process. The loop doesn't sleep, so that the kill lands while the file is still there.
        screen.Start("sh", "-c", "until [ -e \"$0\" ]; do :; done; kill -KILL $1", trial, $"{crashed.Id}");
        Assert.NotEqual(0, await VirtualScreen.Exit(crashed));

        // The trial file left by the killed start makes this one choose the processor.
        Assert.Contains("The window is drawn by the processor.", await Close(await StartGame()));
        // Eight days put the file past the week, so OpenGL is tried again. Once that start
        // succeeds, the file must be gone.
        File.SetLastWriteTime(trial, DateTime.Now.AddDays(-8));
        Assert.Contains($"The window is drawn by {Card}.", await Close(await StartGame()));
        Assert.False(File.Exists(trial));

        // One that can't be written.
        File.CreateSymbolicLink(trial, screen.Folder.File("missing/trial"));
        // The link leads into a folder that doesn't exist. The game must start with OpenGL even
        // though it can't write its mark there.
        File.SetLastWriteTime(trial, DateTime.Now.AddDays(-8));
        Assert.Contains($"The window is drawn by {Card}.", await Close(await StartGame()));
    }

    [PublishedFact]
    public async Task On_Wayland_the_game_goes_on_after_Escape_on_the_main_screen()
    {
        using var twin = AtMainScreen();
        await screen.SwitchOn();
        (_, window) = await screen.StartWayland(Width, Height);
        PassMesaOffAsCard();
        var game = Launch(Game);

        // Only its return shows that the game was in the background. The Escape that brings it back also sends it there again.
        await Repeat(["key", "Escape"], () => Sent("g_screen", "placement", "background"), ButtonPatience);
        await BeginDeal(twin);

        // Ends the game by signal. What it wrote to its log until then is enough for the check.
        screen.Start("sh", "-c", $"kill {game.Id}");
        Assert.Contains($"The window is drawn by {Card}.", await screen.ReadLog(game));
    }

    [PublishedFact]
    public async Task On_Wayland_the_game_ends_with_the_compositor_and_keeps_the_deal()
    {
        using var twin = AtMainScreen();
        await screen.SwitchOn();
        (var compositor, window) = await screen.StartWayland(Width, Height);
        PassMesaOffAsCard();
        var game = Launch(Game);

        // The hard case is a compositor that ends while a frame is drawn and events wait, here of the mouse.
        const string end = """
            until grep -qs g_game_start "$0/events.jsonl"; do :; done
            kill -STOP $2
            xdotool mousemove 700 400 sleep 0.1 mousemove 800 500 sleep 0.1
            kill -KILL $1
            kill -CONT $2
            """;
        // $0 is the player folder, $1 the compositor and $2 the game. The script waits for the run
        // to begin, stops the game, moves the mouse so that events pile up, kills the compositor
        // and lets the game go on.
        screen.Start("sh", "-c", end, PlayerFolder, $"{compositor.Id}", $"{game.Id}");
        // The script is already watching when this click starts the run. The click waits for the
        // button's event, not for g_game_start, which sets off the script.
        await Click(twin, "game_newgame", () => Sent("g_screen_action", "action", "new_game"));

        Assert.Contains($"The window is drawn by {Card}.", await screen.ReadLog(game));
        // The deal must have reached the preferences although the game lost its display.
        Assert.NotNull(Save("Random"));
    }

    [PublishedFact]
    public async Task The_developer_program_starts_and_plays_the_game()
    {
        using var twin = new HeadlessHost(Width, Height, stage => DevToolsApp.Start(stage));
        twin.Advance(2);
        await screen.SwitchOn();
        var tools = await Start("tools/Corvane.DevTools.dll", DevToolsApp.Title);

        // The twin is asked for the tab's place but never pressed, since only the program's own
        // events are checked.
        var gameTab = twin.PlaceOf(twin.Find("Game"));
        // The player folder has no preferences here, so the game that starts in the tab greets a
        // newcomer with the tutorial.
        await Repeat(gameTab, gameTab, () => Events("g_tutorial_display").Any(), ButtonPatience);
        await Close(tools);
    }

    [PublishedFact]
    public void The_notices_name_every_package_and_every_licence_that_they_point_to_is_there()
    {
        var game = Path.Combine(Environment.GetEnvironmentVariable(FolderVariable)!, "game");
        var notices = File.ReadAllText(Path.Combine(game, "assets/NOTICES.txt"));
        var libraries = JsonElement.Parse(File.ReadAllText(Path.Combine(game, "Corvane.Game.deps.json"))).GetProperty("libraries").EnumerateObject();
        // The keys have the form name/version. Entries of another type, such as the game's own
        // projects, need no notice.
        var packages = libraries.Where(library => library.Value.GetProperty("type").GetString() == "package").Select(library => library.Name);
        // Split cuts at white space, so a path in the notices has to stand free, without a comma
        // or full stop behind it.
        var licences = notices.Split().Where(word => word.StartsWith("licences/", StringComparison.Ordinal)).ToList();

        // One notice serves a family of packages, whose names begin alike.
        Assert.All(packages, package => Assert.Contains(package.Split('.', '/')[0], notices));
        // Assert.All passes on an empty list, so the next check would mean nothing if no licence
        // were found.
        Assert.NotEmpty(licences);
        Assert.All(licences, licence => Assert.Matches("Permission is|Grant of", File.ReadAllText(Path.Combine(game, "assets", licence))));
    }

    /// <summary>
    /// CallerFilePath is filled in when the tests are built, so the sources must still be at that
    /// path when they run.
    /// </summary>
    static string Top([CallerFilePath] string self = "") => Path.Combine(Path.GetDirectoryName(self)!, "..");

    /// <summary>
    /// Follows the script's hints move by move. The twin plays each move first, then the program is
    /// made to catch up, so both have the same table before the next hint is read.
    /// </summary>
    async Task PlayTutorial(SeenDeal twin)
    {
        var script = twin.Host.Get<TutorialController>();
        var panel = twin.Host.Find<TutorialVc>()!;
        await Click(twin.Host, "Welcome/Frame/Room/Sheet/Buttons/common_continue", () => Sent("g_tutorial_action", "screen", "start_window"));
        twin.Host.Until(() => !panel.StartPopup.IsActive);
        while (script.Hint != null)
        {
            // Gives the twin time to show the hint from which the move is read.
            twin.Host.Advance(0.3);
            var move = script.Hint is TutorialHint.Deal ? null : twin.Host.Do(() => twin.Host.Find<TutorialHints>()!.ShownMove) as TutorialHint.GivenMove;
            // Without a given move the hint is to deal, and the gesture becomes a click on the
            // stock: from and to are the same place.
            var from = move == null ? twin.Pixel(Stock) : twin.Pixel(move.IdFrom, move.NumOfCards);
            var to = move == null ? from : twin.Pixel(move.IdTo);
            twin.Host.Drag(from, to, 0.05);
            twin.Rest();
            // Counted after the twin has made the move, so it is the number that the program's
            // save must reach.
            var moves = twin.Game.Moves.Count;
            // The counts must be equal, so a move made twice would never match; hence the long
            // patience. The finish event covers a last move after which the save may no longer
            // show the count.
            await Repeat(from, to, () => Save("tutorial")?.Moves.Count == moves || Events("g_tutorial_finish").Any(), MovePatience);
        }
        // Waits until the popup has grown to its full size, as its button isn't at its final place
        // before that.
        twin.Host.Until(() => panel.CompletePopup.IsActive && panel.CompletePopup.Sheet.Scale.X == 1);
        await Click(twin.Host, "Complete/Frame/Room/Sheet/common_continue", () => Sent("g_tutorial_action", "screen", "finish_window"));
    }

    /// <summary>Gives the program a player who has finished the tutorial and turned the sounds off, and returns a twin on the main screen.</summary>
    HeadlessHost AtMainScreen()
    {
        // The program hasn't run yet, so its folder may not exist.
        Directory.CreateDirectory(PlayerFolder);
        // The values are texts, "True" and "False", not JSON booleans. The twin doesn't read them;
        // it gets to the menu through QuickStart.
        File.WriteAllText(Path.Combine(PlayerFolder, "preferences.json"), """{ "is_tutorial_completed": "True", "sounds_enabled": "False" }""");
        var twin = new HeadlessHost(Width, Height, QuickStart.AtMenu);
        twin.WaitFor<MainScreenViewController>();
        return twin;
    }

    /// <summary>
    /// Has Mesa draw in software but report the made-up name as its renderer. A log line with that
    /// name thus proves that OpenGL was used. Call it before the program is launched.
    /// </summary>
    void PassMesaOffAsCard()
    {
        screen.Variables["CORVANE_GPU_DEVICE"] = screen.Folder.Path;
        screen.Variables["LIBGL_ALWAYS_SOFTWARE"] = "1";
        screen.Variables["force_gl_renderer"] = Card;
    }

    /// <summary>Starts a run from the main screen, and waits until the screen shows the twin's table.</summary>
    async Task BeginDeal(HeadlessHost twin)
    {
        await Click(twin, "game_newgame", () => Events("g_game_start").Any());
        twin.WaitFor<GameScreen>();
        twin.Until(() => !twin.Get<GameController>().AreCardsMoving);
        // Lets what still moves after the cards come to rest, as the picture taken next is the
        // fixed measure for all screenshots.
        twin.Advance(1);
        using var picture = twin.Picture();
        using var table = SKBitmap.FromImage(picture);
        for (var watch = Stopwatch.StartNew(); ; await Task.Delay(200))
        {
            using var shot = await screen.Screenshot(window, Width, Height);
            // The share of pixels that differ. Of 1,024,000 pixels, fewer than 10,240 may do so,
            // while the other deal accounts for about 2,000.
            var unlike = shot.Pixels.Zip(table.Pixels).Count(pair => !IsNear(pair.First, pair.Second)) / (double)(Width * Height);
            // The twin has another deal, whose ranks make up 0.2 % of the picture.
            if (unlike < 0.01) return;
            Assert.True(watch.Elapsed < Patience, $"The screen doesn't show the table: {unlike:P1} of it look different.");
        }

        // Adds up the differences of the three channels: 15 in each makes 45 and is near, 16 in
        // each makes 48 and isn't.
        static bool IsNear(SKColor a, SKColor b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue) < 48;
    }

    Task<Process> StartGame() => Start(Game, Title);

    async Task<Process> Start(string program, string title)
    {
        var process = Launch(program);
        // A restarted program has a new window, so the old one is replaced here before the next
        // gesture.
        window = await screen.FindWindow(title);
        return process;
    }

    Process Launch(string program)
    {
        var path = Path.Combine(Environment.GetEnvironmentVariable(FolderVariable)!, program);
        // The size is that of the twin, and the data folder is the one that Events and Save read.
        return screen.Start("dotnet", path, "--data", PlayerFolder, "--lang", "en", "--size", $"{Width}x{Height}");
    }

    /// <summary>Closes the window, and returns the program's log.</summary>
    async Task<string> Close(Process process)
    {
        // The first key has the window manager read the keyboard again, and while it does that it hears no other.
        await Repeat(["key", "alt+F4"], () => process.HasExited, TimeSpan.FromSeconds(0.5));
        // Repeat returns only once the process has exited, so the log is read after its end.
        return await screen.ReadLog(process);
    }

    Task Click(HeadlessHost twin, string path, Func<bool> isDone)
    {
        // Taken before the tap, which may lead the twin to another screen where the button is
        // gone.
        var place = twin.PlaceOf(twin.Find(path));
        // The twin is tapped once, however often the program needs the click.
        twin.Tap(path);
        return Repeat(place, place, isDone, ButtonPatience);
    }

    /// <summary>
    /// Leaves the twin as it is and clicks the program alone. The number is the total in the save,
    /// not the deals to add, and a missing save counts as not done.
    /// </summary>
    Task DealFromStock(SeenDeal twin, int moves) =>
        Repeat(twin.Pixel(Stock), twin.Pixel(Stock), () => Save("Random")?.Moves.Count >= moves, MovePatience);

    /// <summary>Clicks or drags until it has its effect.</summary>
    Task Repeat(Vector2 from, Vector2 to, Func<bool> isDone, TimeSpan patience)
    {
        // The stop halfway gives a drag some motion between press and release. For a click all
        // three places are the same.
        return Repeat([.. MoveTo(from), "mousedown", "1", .. MoveTo((from + to) / 2), .. MoveTo(to), "mouseup", "1"], isDone, patience);

        // The stage measures Y from the bottom and the pointer from the top, so a Y of 100 becomes
        // 700. The short sleep lets the program take in each move.
        string[] MoveTo(Vector2 place) => ["mousemove", "--window", window, $"{(int)place.X}", $"{Height - (int)place.Y}", "sleep", "0.05"];
    }

    /// <summary>Repeats a gesture until it has its effect: the program may not have been ready for it yet.</summary>
    async Task Repeat(string[] gesture, Func<bool> isDone, TimeSpan patience)
    {
        var watch = Stopwatch.StartNew();
        do
        {
            // Checked before each gesture, so the last one still gets its full patience, and the
            // test can run that much longer than the limit.
            Assert.True(watch.Elapsed < Patience, $"Nothing comes of: {string.Join(' ', gesture)}");
            // Made at least once, even if the condition already holds.
            await screen.Command(gesture);
        }
        while (!await Comes(isDone, patience));
    }

    /// <summary>
    /// An event of this name must have the parameter, as GetProperty throws where it is missing.
    /// </summary>
    bool Sent(string name, string parameter, string value) => Events(name).Any(values => values.GetProperty(parameter).GetString() == value);

    /// <summary>The parameters of each event of a name that the program has reported. A line that is still being written is left out.</summary>
    IEnumerable<JsonElement> Events(string name) =>
        from line in Read("events.jsonl", "").Split('\n').SkipLast(1)
        let sent = JsonElement.Parse(line)
        where sent.GetProperty("event").GetString() == name
        select sent.GetProperty("values");

    /// <summary>
    /// A save is stored as a text that holds JSON of its own, so it is parsed twice. Null means
    /// that nothing has been saved under the key yet.
    /// </summary>
    GameSave? Save(string key) => JsonElement.Parse(Read("preferences.json", "{}")).TryGetProperty(key, out var text)
        ? new Core.LibraryJsonProvider().FromJson<GameSave>(text.GetString()!)
        : null;

    /// <summary>
    /// A missing file or folder, or one that can't be read at the moment, gives the substitute. The
    /// conditions that poll through here then count as not yet met and are tried again.
    /// </summary>
    string Read(string file, string missing)
    {
        try
        {
            return File.ReadAllText(Path.Combine(PlayerFolder, file));
        }
        catch (IOException)
        {
            return missing;
        }
    }

    /// <summary>A test of what <c>.ci/run</c> has published. With the folder named, a missing screen fails it.</summary>
    sealed class PublishedFactAttribute : FactAttribute
    {
        public PublishedFactAttribute()
        {
            // xUnit leaves out a test whose Skip has a text, so the variable is there whenever a
            // test body runs.
            if (Environment.GetEnvironmentVariable(FolderVariable) == null) Skip = $"{FolderVariable} names no folder of published programs.";
        }
    }
}
