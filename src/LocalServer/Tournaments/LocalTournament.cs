namespace Corvane.LocalServer;

/// <summary>One tournament of one player. Its id, its rivals and all their games follow from its start, in Unix seconds.</summary>
sealed class LocalTournament(long start, TournamentPlayer player)
{
    const int Seconds = 6 * 60;
    const int RivalCount = 20;

    static readonly Board[] Boards =
    [
        new("Total", games => games.Sum(game => (long)game.Score)),
        new("Best", games => games.Select(game => game.Score).DefaultIfEmpty().Max()),
    ];

    /// <summary>Each medal with the last place that wins it.</summary>
    static readonly (string Name, int LastPlace)[] Medals = [("gold", 1), ("silver", 2), ("bronze", 3), ("copper", 10)];

    public string Id => $"t{start}";

    long End => start + Seconds;

    int CalibrationGamesLeft => Math.Max(0, TournamentPlayer.CalibrationGames - player.Games.Count(game => game.Time < End));

    public bool IsOver(long now) => now >= End;

    /// <summary>Returns the tournament as it stands, and after its end also the trophies won.</summary>
    public object Describe(long now) => new
    {
        id = Id,
        name = "local_" + Id,
        silent = false,
        start_date = start,
        end_date = End,
        status = IsOver(now) ? "finished" : "active",
        calibration = new { games_left = CalibrationGamesLeft, levels_needed = TournamentPlayer.CalibrationGames, timezone = 0, score_group = "local" },
        leaderboards = CalibrationGamesLeft > 0 ? [] : Boards.Select(board => new { title = board.Title, data = Rows(board, now) }),
        achievements = IsOver(now) ? WonTrophies() : [],
    };

    /// <summary>Returns all that can be won.</summary>
    public IEnumerable<object> Trophies() => Boards.SelectMany(board => Medals.Select(medal => medal.Name).Select(medal => new
    {
        id = TrophyId(board, medal),
        type = "medal",
        tamlo_id = "tournament_medal_" + medal,
        metadata = new { short_name = board.Title.ToLowerInvariant(), medal, tournament_id = Id },
    }));

    /// <summary>Returns what the player has won, as a new installation asks for it.</summary>
    public IEnumerable<object> Achievements() => WonTrophies().Select(id => new { id, claimed_date = End, trophy = new { id, silent = false } });

    string TrophyId(Board board, string medal) => $"{Id}_{board.Title.ToLowerInvariant()}_{medal}";

    IEnumerable<string> WonTrophies()
    {
        foreach (var board in Boards)
        {
            var rows = Rows(board, End);
            var rank = rows.FindIndex(row => row.p);
            if (rows[rank].v > 0 && Medals.FirstOrDefault(medal => rank < medal.LastPlace).Name is { } won) yield return TrophyId(board, won);
        }
    }

    List<Row> Rows(Board board, long now)
    {
        var own = RowOf(player.Name, isPlayer: true, player.Games.Skip(TournamentPlayer.CalibrationGames));
        var rivals = Rivals().Select(rival => RowOf(rival.Name, isPlayer: false, rival.Games));
        return [.. rivals.Append(own).OrderByDescending(row => row.v).ThenBy(row => row.t)];

        Row RowOf(string name, bool isPlayer, IEnumerable<TournamentGame> games)
        {
            var counted = games.Where(game => game.Time >= start && game.Time < End && game.Time <= now).ToList();
            return new(name, isPlayer, (int)Math.Min(board.Score(counted), int.MaxValue), counted.Select(game => game.Time).Append(start).Max());
        }
    }

    /// <summary>Each rival has a few games from the start, and finishes up to two more while the tournament runs.</summary>
    IEnumerable<(string Name, TournamentGame[] Games)> Rivals()
    {
        var chance = new Random((int)start);
        for (var rival = 0; rival < RivalCount; rival++)
        {
            var name = $"Player {chance.Next(100, 1000)}{rival % 10}";
            var early = Enumerable.Range(0, chance.Next(1, 4)).Select(_ => GameAt(start));
            var later = Enumerable.Range(0, chance.Next(3)).Select(_ => GameAt(start + chance.Next(Seconds / 3, Seconds)));
            yield return (name, [.. early, .. later]);
        }

        TournamentGame GameAt(long time) => new(time, 5 * chance.Next(40, 600));
    }

    sealed record Board(string Title, Func<List<TournamentGame>, long> Score);

    /// <summary>Name, whether it is the player, score, and the time of the last game.</summary>
    sealed record Row(string u, bool p, int v, long t);
}
