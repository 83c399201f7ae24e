using Corvane.Stages;
using Corvane.Workshop.Play;

namespace Corvane.Workshop.Roaming;

/// <summary>
/// Does at random all that a player can do to the whole game. After every step the log must be free of complaints,
/// the game must hold exactly what was won, and input must not have been away for long.
/// </summary>
public sealed partial class RandomPlayer
{
    /// <summary>Longer than any celebration or opening.</summary>
    const double LongestWaitSeconds = 30;
    const int LinesInFinding = 24;
    /// <summary>What the game may rightly log: the player has cut the network, or the machine has no font for the player's language.</summary>
    static readonly string[] RightComplaints = ["The network is unreachable.", "No typeface on this machine"];
    static readonly string[] Languages = ["en", "en", "ar", "ar", "de", "ja"];
    static readonly (int Width, int Height)[] Sizes = [(1280, 800), (768, 1024), (390, 844), (844, 390), (1920, 1080), (320, 320), (1900, 400), (320, 1000)];
    static readonly string[] TestGroups =
    [
        "ab_landscape_new=ab_landscape_new_on", "ab_second_new=ab_second_new_on", "ab_winscreen_new=ab_winscreen_new_toresult",
        "ab_winscreen_new=ab_winscreen_new_hint", "ab_variables=ab_variables_time", "ab_gsui_title=ab_gsui_title_on_restart",
    ];

    readonly int seed;
    readonly Dice dice;
    readonly InstalledGame game;
    readonly Ledger ledger;
    readonly Action<string>? tell;
    readonly List<Habit> habits;
    readonly Dictionary<string, int> counts = [];
    readonly Queue<string> lastSteps = [];
    /// <summary>How long a frame takes on this player's machine.</summary>
    readonly double frameSeconds;
    Sight sight;
    double secondsKeptWaiting;
    int steps;

    RandomPlayer(int seed, Action<string>? tell)
    {
        this.seed = seed;
        this.tell = tell;
        dice = new((ulong)seed);
        frameSeconds = Any([1 / 60.0, 1 / 20.0, 1 / 10.0, 1 / 10.0]);
        // Late in a month, so that its cup is within reach.
        var monthEnd = new DateTimeOffset(2027, 1, 1, 0, 0, 0, TimeSpan.FromHours(Any([0, -5, 9]))).AddMonths(dice.Next(24));
        game = new(monthEnd.AddMinutes(-dice.Next(2 * 24 * 60))) { Seed = seed, Options = ChooseOptions(), HasTournaments = OneIn(6) };
        ledger = new(game);
        // Each player neglects some habits and overdoes others, which reaches further than all doing everything.
        habits = [.. Habits.Select(habit => habit with { Weight = habit.Weight * Any([0.2, 1, 1, 3]) })];
        game.Start();
        sight = new(game);
    }

    HeadlessHost Host => game.Host;

    /// <summary>Plays from an empty folder until so many steps are taken or something is found. The seed decides the device and all that is done.</summary>
    /// <param name="seed">The same seed is the same player.</param>
    /// <param name="steps">How many things the player does.</param>
    /// <param name="tell">Hears of every step.</param>
    public static RoamReport Roam(int seed, int steps, Action<string>? tell = null)
    {
        var player = new RandomPlayer(seed, tell);
        using (player.game) return player.Play(steps);
    }

    RoamReport Play(int stepCount)
    {
        try
        {
            ledger.Follow();
            while (steps < stepCount) Take(Host.IsMinimised ? new("come back", 1, ComeBack) : ChooseHabit());
            Take(new("find home", 1, FindHome));
            Count("won: deals", ledger.Wins);
            Count("won: cups", ledger.Cups);
            Count("won: trophies", ledger.Trophies);
            return new(seed, steps, counts, null);
        }
        catch (Exception error)
        {
            var picture = Path.Combine(Path.GetTempPath(), $"corvane-roam-{seed}.png");
            Host.SavePicture(picture);
            var problem = error is FindingException ? error.Message : error.ToString();
            return new(seed, steps, counts, $"{problem}\n{picture} shows the window after\n{string.Join('\n', lastSteps)}");
        }
    }

    void Take(Habit habit)
    {
        steps++;
        Count("did: " + habit.Name);
        Note(habit.Name);
        habit.Do();
        // Half of all steps follow at once, in the middle of whatever the last one has started.
        Wait(OneIn(2) ? 0 : Any([0.1, 0.3, 0.6, 1.2]));
        while (game.Complaints.TryDequeue(out var complaint))
            FindingException.Unless(RightComplaints.Any(complaint.Text.Contains), $"{complaint.Level}: {complaint}");
        FindingException.Unless(!Host.IsClosed, $"The program has ended itself. {Host.Failure}");
        if (sight.Leftover is { } leftover) throw new FindingException($"{leftover} was never hidden.");
        ledger.Check();
        foreach (var window in sight.Windows) Count("saw: " + window.GetType().Name);
    }

    /// <summary>Lets time pass and looks at the window again. Fails when the game has kept the player waiting for too long.</summary>
    void Wait(double seconds)
    {
        for (var left = seconds; left > 0; left -= frameSeconds) Host.Sleep(TimeSpan.FromSeconds(frameSeconds));
        sight = new(game);
        if (Host.IsMinimised) return;
        secondsKeptWaiting = sight.Listens && !sight.AwaitsResults ? 0 : secondsKeptWaiting + seconds;
        FindingException.Unless(secondsKeptWaiting < LongestWaitSeconds, sight.Listens ? "Nothing follows the deal." : "Input has not come back.");
    }

    void WaitForInput()
    {
        while (!Host.IsMinimised && (!sight.Listens || sight.AwaitsResults)) Wait(0.3);
    }

    StartOptions ChooseOptions()
    {
        var groups = TestGroups.Where(_ => OneIn(4)).SelectMany(group => new[] { "--ab", group });
        return StartOptions.Parse(["--device", Any(["phone", "tablet"]), "--lang", Any(Languages), .. groups]) with { Size = Any(Sizes) };
    }

    Habit ChooseHabit() => Weighted(habits, habit => habit.IsPossible?.Invoke() == false ? 0 : habit.Weight);

    T Weighted<T>(List<T> choices, Func<T, double> weigh)
    {
        var weights = choices.ConvertAll(choice => weigh(choice));
        var left = dice.NextDouble() * weights.Sum();
        return choices[Math.Max(0, weights.FindIndex(weight => (left -= weight) < 0))];
    }

    T Any<T>(IReadOnlyList<T> choices) => choices[dice.Next(choices.Count)];

    bool OneIn(int cases) => dice.Next(cases) == 0;

    void Count(string name, int times = 1) => counts[name] = counts.GetValueOrDefault(name) + times;

    void Note(string text)
    {
        var line = $"  {steps} {Host.Now:yyyy-MM-dd HH:mm:ss.ff} {sight} {sight.Deal?.GameMode} {sight.Deal?.State}: {text}";
        tell?.Invoke(line);
        lastSteps.Enqueue(line);
        if (lastSteps.Count > LinesInFinding) lastSteps.Dequeue();
    }

    /// <summary>One thing that the player does, and how often compared with the others.</summary>
    sealed record Habit(string Name, double Weight, Action Do, Func<bool>? IsPossible = null);
}
