using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Corvane.Core;

namespace Corvane.LocalServer;

/// <summary>A finished game: when it ended, in Unix seconds, and its score.</summary>
sealed record TournamentGame(long Time, int Score);

/// <summary>What the tournament server knows of one player. Every change is written to the player's file at once.</summary>
sealed class TournamentPlayer
{
    /// <summary>A player's first games only find a group, and bring no points.</summary>
    public const int CalibrationGames = 2;

    readonly string file;
    Stored stored;

    public TournamentPlayer(DataFolder folder, string token)
    {
        var hash = SHA256.HashData(Encoding.UTF8.GetBytes(token));
        file = folder.GetPath(Convert.ToHexStringLower(hash) + ".json");
        stored = Read(file) ?? new($"Player {1000 + BitConverter.ToUInt16(hash) % 9000}", [], []);
    }

    public string Name => stored.Name;

    /// <summary>All games, in the order in which they were reported.</summary>
    public IReadOnlyList<TournamentGame> Games => stored.Games;

    /// <summary>The player's tournaments, the latest last.</summary>
    public IEnumerable<LocalTournament> Tournaments => stored.Starts.Select(start => new LocalTournament(start, this));

    public void Rename(string name) => Write(stored with { Name = name });

    /// <summary>Adds games. One that is sent again, because the reply was lost, counts once.</summary>
    public void Add(IEnumerable<TournamentGame> games) => Write(stored with { Games = [.. stored.Games.Union(games)] });

    /// <summary>Returns the running tournament, and begins one if the last is over.</summary>
    public LocalTournament Join(long now)
    {
        if (Tournaments.LastOrDefault()?.IsOver(now) ?? true) Write(stored with { Starts = [.. stored.Starts, now] });
        return Tournaments.Last();
    }

    static Stored? Read(string file) =>
        File.Exists(file) ? StoredText.ReadOrSalvage<Stored?>(File.ReadAllText(file), new LibraryJsonProvider(), null, out _) : null;

    void Write(Stored changed)
    {
        stored = changed;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        DataFolder.Replace(file, JsonSerializer.SerializeToUtf8Bytes(stored));
    }

    sealed record Stored(string Name, TournamentGame[] Games, long[] Starts);
}
