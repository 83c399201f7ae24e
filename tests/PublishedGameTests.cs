using System.Diagnostics;
using System.Numerics;
using System.Text.Json;
using Corvane.DevTools;
using Corvane.Game.Menus;
using Corvane.Game.Screen;
using Corvane.Game.Session;
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>
/// Plays the published program with the system's own pointer. A headless twin of the same size tells where to click,
/// and the program's own files tell what came of it.
/// </summary>
public sealed class PublishedGameTests : IDisposable
{
    const string FolderVariable = "CORVANE_PUBLISHED";
    const int Width = 1280, Height = 800, Stock = 18;

    /// <summary>How long a gesture may stay without effect before it is made again. A repeated move could be another move, so those wait longer.</summary>
    static readonly TimeSpan ButtonPatience = TimeSpan.FromSeconds(2), MovePatience = TimeSpan.FromSeconds(15);

    readonly VirtualScreen screen = new();
    string window = "";

    string PlayerFolder => screen.Folder.File("player");

    public void Dispose() => screen.Dispose();

    [PublishedFact]
    public async Task A_newcomer_plays_the_tutorial_begins_a_run_and_finds_it_again_after_a_restart()
    {
        using var twin = new SeenDeal(games => games.StartTutorial("test", fromSettings: false), Width, Height);
        await screen.SwitchOn();
        var game = await StartGame();

        await PlayTutorial(twin);
        twin.Host.WaitFor<MainScreenViewController>();
        await Click(twin, "game_newgame", () => Sent("g_screen_action", "action", "new_game"));
        twin.Host.Until(() => twin.Game.SaveKey == GameSaveKeyProvider.GetHighScoreSaveKey());
        twin.WaitForDeal();
        await DealFromStock(twin, moves: 1);
        var left = Save("Random")!.Cards;
        await Click(twin, "Hud/Back", () => Events("g_game_quit").Any());
        await Close(game);

        game = await StartGame();
        twin.Host.WaitFor<MainScreenViewController>();
        await Click(twin, "common_continue", () => Sent("g_screen_action", "action", "continue_game"));
        Assert.True(await Comes(() => Events("g_game_continue").Any(), RealTime.Patience));
        Assert.Equal(left, Save("Random")!.Cards);
        twin.WaitForDeal();
        await DealFromStock(twin, moves: 2);
        await Close(game);

        Assert.Equal(
            ["placement", "content_id", "game_number_open", "game_number_complete", "category", "content_type", "mode", "landscape", "progress", "try_num"],
            Assert.Single(Events("g_game_start")).EnumerateObject().Select(parameter => parameter.Name));
    }

    [PublishedFact]
    public async Task The_developer_program_starts_and_plays_the_game()
    {
        using var twin = new HeadlessHost(Width, Height, stage => DevToolsApp.Start(stage));
        twin.Advance(2);
        await screen.SwitchOn();
        var tools = await Start("tools/Corvane.DevTools.dll", DevToolsApp.Title);

        var gameTab = twin.PlaceOf(twin.Find("Game"));
        await Repeat(gameTab, gameTab, () => Events("g_tutorial_display").Any(), ButtonPatience);
        await Close(tools);
    }

    [PublishedFact]
    public void The_notices_name_every_package_and_every_licence_that_they_point_to_is_there()
    {
        var game = Path.Combine(Environment.GetEnvironmentVariable(FolderVariable)!, "game");
        var notices = File.ReadAllText(Path.Combine(game, "assets/NOTICES.txt"));
        var libraries = JsonElement.Parse(File.ReadAllText(Path.Combine(game, "Corvane.Game.deps.json"))).GetProperty("libraries").EnumerateObject();
        var packages = libraries.Where(library => library.Value.GetProperty("type").GetString() == "package").Select(library => library.Name);
        var licences = notices.Split().Where(word => word.StartsWith("licences/", StringComparison.Ordinal)).ToList();

        // One notice serves a family of packages, whose names begin alike.
        Assert.All(packages, package => Assert.Contains(package.Split('.', '/')[0], notices));
        Assert.NotEmpty(licences);
        Assert.All(licences, licence => Assert.Matches("Permission is|Grant of", File.ReadAllText(Path.Combine(game, "assets", licence))));
    }

    static async Task<bool> Comes(Func<bool> condition, TimeSpan patience)
    {
        for (var watch = Stopwatch.StartNew(); !condition(); await Task.Delay(50))
            if (watch.Elapsed > patience) return false;
        return true;
    }

    async Task PlayTutorial(SeenDeal twin)
    {
        var script = twin.Host.Get<TutorialController>();
        var panel = twin.Host.Find<TutorialVc>()!;
        await Click(twin, "Welcome/Frame/Room/Sheet/Buttons/common_continue", () => Sent("g_tutorial_action", "screen", "start_window"));
        twin.Host.Until(() => !panel.StartPopup.IsActive);
        while (script.Hint != null)
        {
            twin.Host.Advance(0.3);
            var move = script.Hint is TutorialHint.Deal ? null : twin.Host.Do(() => twin.Host.Find<TutorialHints>()!.ShownMove) as TutorialHint.GivenMove;
            var from = move == null ? twin.Pixel(Stock) : twin.Pixel(move.IdFrom, move.NumOfCards);
            var to = move == null ? from : twin.Pixel(move.IdTo);
            twin.Host.Drag(from, to, 0.05);
            twin.Rest();
            var moves = twin.Game.Moves.Count;
            await Repeat(from, to, () => Save("tutorial")?.Moves.Count == moves || Events("g_tutorial_finish").Any(), MovePatience);
        }
        twin.Host.Until(() => panel.CompletePopup.IsActive && panel.CompletePopup.Sheet.Scale.X == 1);
        await Click(twin, "Complete/Frame/Room/Sheet/common_continue", () => Sent("g_tutorial_action", "screen", "finish_window"));
    }

    Task<Process> StartGame() => Start("game/Corvane.Game.dll", "Corvane Spider");

    async Task<Process> Start(string program, string title)
    {
        var path = Path.Combine(Environment.GetEnvironmentVariable(FolderVariable)!, program);
        var process = screen.Start("dotnet", path, "--data", PlayerFolder, "--lang", "en", "--size", $"{Width}x{Height}");
        window = await screen.FindWindow(title);
        return process;
    }

    /// <summary>Closes the window, and checks that the program has logged nothing but how it draws.</summary>
    async Task Close(Process process)
    {
        // The first key has the window manager read the keyboard again, and while it does that it hears no other.
        for (var watch = Stopwatch.StartNew(); !await Comes(() => process.HasExited, TimeSpan.FromSeconds(0.5));)
        {
            Assert.True(watch.Elapsed < RealTime.Patience, "The window doesn't close.");
            await screen.Command("key", "alt+F4");
        }
        Assert.Equal(0, process.ExitCode);
        var log = (await process.StandardError.ReadToEndAsync()).Split('\n', StringSplitOptions.RemoveEmptyEntries);
        Assert.All(log, line => Assert.Matches("^The window is drawn by|SDL disk i/o audio driver|Writing to file", line));
    }

    Task Click(SeenDeal twin, string path, Func<bool> isDone)
    {
        var place = twin.Host.PlaceOf(twin.Host.Find(path));
        twin.Host.Tap(path);
        return Repeat(place, place, isDone, ButtonPatience);
    }

    Task DealFromStock(SeenDeal twin, int moves) =>
        Repeat(twin.Pixel(Stock), twin.Pixel(Stock), () => Save("Random")?.Moves.Count >= moves, MovePatience);

    /// <summary>Clicks or drags until it has its effect: the program may not have been ready for it yet.</summary>
    async Task Repeat(Vector2 from, Vector2 to, Func<bool> isDone, TimeSpan patience)
    {
        var watch = Stopwatch.StartNew();
        do
        {
            Assert.True(watch.Elapsed < RealTime.Patience, $"The mouse does nothing from {from} to {to}.");
            await screen.Command([.. MoveTo(from), "mousedown", "1", .. MoveTo((from + to) / 2), .. MoveTo(to), "mouseup", "1"]);
        }
        while (!await Comes(isDone, patience));

        string[] MoveTo(Vector2 place) => ["mousemove", "--window", window, $"{(int)place.X}", $"{Height - (int)place.Y}", "sleep", "0.05"];
    }

    bool Sent(string name, string parameter, string value) => Events(name).Any(values => values.GetProperty(parameter).GetString() == value);

    /// <summary>The parameters of each event of a name that the program has reported. A line that is still being written is left out.</summary>
    IEnumerable<JsonElement> Events(string name) =>
        from line in Read("events.jsonl", "").Split('\n').SkipLast(1)
        let sent = JsonElement.Parse(line)
        where sent.GetProperty("event").GetString() == name
        select sent.GetProperty("values");

    GameSave? Save(string key) => JsonElement.Parse(Read("preferences.json", "{}")).TryGetProperty(key, out var text)
        ? new Core.LibraryJsonProvider().FromJson<GameSave>(text.GetString()!)
        : null;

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
            if (Environment.GetEnvironmentVariable(FolderVariable) == null) Skip = $"{FolderVariable} names no folder of published programs.";
        }
    }
}
