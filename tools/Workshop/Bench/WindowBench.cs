/*
 * Publishes the game and an empty program into a temporary folder, prepares a player's files there
 * by playing headless, and then starts the published game again and again on copies of them.
 * MeasureStart compares the first picture with the start of the empty program and times the first
 * click; MeasureRest measures the processor load of screens left alone. PreparePlayer must run
 * before both, since it also returns the places to click. Those hold only while the headless host
 * and the real window have the same size.
 */
using System.Diagnostics;
using System.Numerics;
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.LiveOps;
using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Bench;

/// <summary>The published game in its real window: how soon it is there and takes a click, and what it costs while nobody plays.</summary>
static class WindowBench
{
    /// <summary>
    /// An odd number, so the median is a measured value: the fifth of nine.
    /// </summary>
    const int Starts = 9;

    /// <summary>The loading picture stays for a second; nothing else waits on the way to the main screen.</summary>
    const double OwnWaitMilliseconds = 1000;

    public static void Run(TextWriter output)
    {
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null or "")
        {
            output.WriteLine("  needs a display: xvfb-run -a -s \"-screen 0 1920x1200x24\" dotnet run …");
            return;
        }
        var folder = Directory.CreateTempSubdirectory("corvane-bench-");
        // Each RunningGame puts its copy of the player's files beside the player folder, so
        // deleting the whole folder removes the copies too, also after a failure.
        try
        {
            var empty = PublishEmptyProgram(folder);
            var program = Publish("src/Game", folder.CreateSubdirectory("game").FullName, "Corvane.Game");
            var player = folder.CreateSubdirectory("player").FullName;
            var places = PreparePlayer(player);
            // A function, not a game, is handed over: each call starts a new process on a fresh
            // copy, so no measurement sees what an earlier one changed.
            MeasureStart(output, empty, () => new(program, player), places);
            if (RunningGame.CanClick) MeasureRest(output, () => new(program, player), places);
            else output.WriteLine("  The first click and the screens at rest need Linux and xdotool.");
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    static void MeasureStart(TextWriter output, string empty, Func<RunningGame> start, Places places)
    {
        var (least, pictures, clicks) = (new List<double>(), new List<double>(), new List<double>());
        for (var i = 0; i < Starts; i++)
        {
            // The empty program runs right before the game in each round, so both medians meet the
            // machine in a similar state. It is timed until it exits.
            var watch = Stopwatch.StartNew();
            using (var process = Process.Start(empty)) process.WaitForExit();
            least.Add(watch.Elapsed.TotalMilliseconds);
            using var game = start();
            pictures.Add(game.FirstPicture.TotalMilliseconds);
            // ClickUntil counts from the start of the process, so the first picture is taken off.
            // Clicks follow closely, 20 ms apart, because the wait between them would add to the
            // result.
            if (RunningGame.CanClick) clicks.Add((game.ClickUntil(places.Cabinet, Reported("awards"), millisecondsBetween: 20) - game.FirstPicture).TotalMilliseconds);
        }
        // The difference of two medians: 500 ms for the game and 200 ms for the empty program give
        // 300, within the goal of 350.
        output.WriteGoal($"first picture after {Median(pictures):0} ms, more than an empty program by", Median(pictures) - Median(least), 350, "ms");
        // Without xdotool the list is empty, and Median would throw.
        if (clicks.Count > 0) output.WriteGoal($"first click taken {Median(clicks):0} ms later, beyond the game's own wait", Median(clicks) - OwnWaitMilliseconds, 300, "ms");
    }

    static void MeasureRest(TextWriter output, Func<RunningGame> start, Places places)
    {
        Rest("main screen", _ => { });
        Rest("cabinet", game => game.ClickUntil(places.Cabinet, Reported("awards")));
        Rest("calendar", game => game.ClickUntil(places.Calendar, Reported("dc_calendar_show")));
        Rest("event", game => game.ClickUntil(places.Event, Reported("liveops_popup_open")));
        Rest("results", game =>
        {
            game.ClickUntil(places.Continue, Reported("continue_game"));
            Thread.Sleep(TimeSpan.FromSeconds(3));
            // After one click the win needs time to be reported, so the next follows only ten
            // seconds later. The usual second between clicks could send more of them into the
            // running animation.
            game.ClickUntil(places.LastMove, Reported("g_win_screen_shown"), millisecondsBetween: 10_000);
        });
        using var game = start();
        game.ClickUntil(places.Continue, Reported("continue_game"));
        if (game.TryMinimise()) WriteLoad("minimised on the way into a deal", game);
        else output.WriteLine("  Minimising needs a window manager.");

        // Each screen gets its own process, which ends with this method, so the memory and load of
        // one screen don't carry over to the next.
        void Rest(string name, Action<RunningGame> open)
        {
            using var game = start();
            open(game);
            WriteLoad($"{name} at rest", game);
        }

        void WriteLoad(string what, RunningGame game)
        {
            // Half a minute after the last input, nothing moves for ever.
            Thread.Sleep(TimeSpan.FromSeconds(35));
            // Adds up all threads: 0.15 seconds of processor time within these 15 seconds are 1
            // percent, the goal.
            var load = game.MeasureLoad(TimeSpan.FromSeconds(15));
            output.WriteGoal($"{what}, in {game.GetMegabytes()} MB, takes of one core", load, 1, "%");
        }
    }

    /// <summary>Leaves the files of a player who knows the game and whose run is one move from its end, and returns where that player clicks.</summary>
    static Places PreparePlayer(string folder)
    {
        // A new player would have no event on a Sunday.
        using (var earlier = new HeadlessHost(userFolder: folder))
        {
            // The first visit lies 15 days back, so the second finds a player who isn't new. This
            // host is disposed before the other opens the same folder.
            earlier.SetNow(DateTimeOffset.Now.AddDays(-15));
            earlier.Do(() => QuickStart.AtMenu(earlier.Stage));
            earlier.Advance(4);
        }
        // The size of the real window, so that the places found here can be clicked there.
        using var host = new HeadlessHost(RunningGame.Width, RunningGame.Height, userFolder: folder);
        host.SetNow(DateTimeOffset.Now);
        host.Do(() => QuickStart.InRun(host.Stage));
        host.Advance(4);
        host.Do(() => Endgame.SkipTo(ProjectContext.Require<GamesManager>(), Endgame.NearlyStuck));
        host.Advance(4);
        // Found while the deal is still on the table; the Escape below leaves for the menu, where
        // the other places are looked up.
        var lastMove = host.PlaceOfCard(host.Do(ProjectContext.Require<GamesManager>).Game!.ColumnProvider.GetColumns(ColumnType.Tableau)[0]);
        host.Type(Key.Escape);
        host.Advance(4);
        // Tutorials of the calendar and of the event are marked as seen, so that a single click in
        // the real window leads to the screen itself.
        host.Do(() => ProjectContext.Require<CorvaneDailyChallengesManager>().DailyChallengeController.Progress.IsTutorialShown = true);
        var events = host.Do(ProjectContext.Require<LiveOpsController>);
        var week = events.CurrentEvent!;
        host.Do(() => events.CompleteTutorial(week.EventType));
        return new(PlaceOf("cup"), PlaceOf("Tabs/DailyChallenge"), PlaceOf($"Banner/{week.Id}"), PlaceOf("common_continue"), lastMove);

        Vector2 PlaceOf(string path) => host.PlaceOf(host.Find(path));
    }

    /// <summary>
    /// The quotes make it match a whole JSON string: "awards" is not found inside a longer name.
    /// </summary>
    static string Reported(string name) => $"\"{name}\"";

    /// <summary>
    /// Goes through the same Publish as the game, so both programs are built with the same options
    /// and the baseline holds what any such program costs to start.
    /// </summary>
    static string PublishEmptyProgram(DirectoryInfo folder)
    {
        var project = folder.CreateSubdirectory("Empty").FullName;
        File.WriteAllText(Path.Combine(project, "Program.cs"), "return 0;");
        File.WriteAllText(Path.Combine(project, "Empty.csproj"),
            """<Project Sdk="Microsoft.NET.Sdk"><PropertyGroup><OutputType>Exe</OutputType><TargetFramework>net10.0</TargetFramework></PropertyGroup></Project>""");
        return Publish(project, folder.CreateSubdirectory("nothing").FullName, "Empty");
    }

    /// <summary>
    /// Relative project paths start from the current directory, so the bench has to run where
    /// src/Game can be found. The name must be that of the built executable, as it is only joined
    /// to the folder and not looked for.
    /// </summary>
    static string Publish(string project, string folder, string name)
    {
        using var publish = Process.Start(new ProcessStartInfo("dotnet",
            ["publish", project, "-c", "Release", "--use-current-runtime", "--self-contained", "false", "-p:PublishReadyToRun=true", "-v", "q", "-o", folder]))!;
        publish.WaitForExit();
        if (publish.ExitCode != 0) throw new InvalidOperationException($"{project} can't be published.");
        return Path.Combine(folder, OperatingSystem.IsWindows() ? name + ".exe" : name);
    }

    /// <summary>
    /// For an even count this is the upper of the two middle values; an empty list throws.
    /// </summary>
    static double Median(List<double> values) => values.Order().ElementAt(values.Count / 2);

    /// <summary>
    /// Places in the host's coordinates, with y counted from the bottom; ClickUntil turns it round
    /// for xdotool.
    /// </summary>
    sealed record Places(Vector2 Cabinet, Vector2 Calendar, Vector2 Event, Vector2 Continue, Vector2 LastMove);
}
