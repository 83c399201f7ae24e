/*
 * Checks each request's token and signature, loads the token's player, and lets the static Answer
 * pick the reply by method and path. The service keeps no player state of its own: each signed-in
 * request reads the player's file anew, and TournamentPlayer writes changes back at once.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Corvane.Core;

namespace Corvane.LocalServer;

/// <summary>
/// The tournament server. Each player has a series of short tournaments against made-up rivals;
/// the next one begins when the player asks for it.
/// </summary>
/// <param name="time">The server's clock.</param>
/// <param name="folder">Where the players' games are kept.</param>
/// <param name="signingKey">The key that requests with a body must be signed with.</param>
public sealed class TournamentService(TimeProvider time, DataFolder folder, string signingKey) : ILocalService
{
    const int TrophiesOnPage = 20;

    static readonly Reply Unauthorized = new(Status: 401);
    static readonly Reply Forbidden = new(Status: 403);

    /// <summary>
    /// Held from loading the player until the reply is made. Otherwise two requests could read the
    /// same file, and the later write would drop the other's change.
    /// </summary>
    readonly Lock answering = new();

    public Reply Answer(ServiceRequest request)
    {
        var token = request.Header("X-LUMO-AUTH-TOKEN");
        if (token == "") return Unauthorized;
        if (request.Method != "GET" && !IsSigned(request, token)) return Forbidden;
        lock (answering)
        {
            var now = time.GetUtcNow().ToUnixTimeSeconds();
            return Answer(request, new TournamentPlayer(folder, token), now).With("X-Lumo-Timestamp", now.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>
    /// The path is matched by segments: "tournament/t1000/trophies" gives the id "t1000" and the
    /// rest ["trophies"]. "active" must stand before the arm for ids, which would find no such
    /// tournament. Asking for it can write to the file, as Join may begin a tournament. An unknown
    /// id fails the guard and ends at NotFound.
    /// </summary>
    static Reply Answer(ServiceRequest request, TournamentPlayer player, long now) => (request.Method, request.Path.Split('/')) switch
    {
        ("GET", ["timestamp"]) => Reply.Json(new { timestamp = now }),
        ("GET", ["account"]) => Reply.Json(new { username = player.Name }),
        ("PUT", ["account"]) => Rename(player, request.Json<AccountBody>()),
        ("POST", ["game", "result"]) => AddGames(player, request.Json<ResultsBody>(), now),
        ("GET", ["achievements"]) => Reply.Json(new { items = player.Tournaments.Where(past => past.IsOver(now)).SelectMany(past => past.Achievements()) }),
        ("GET", ["trophies"]) => TrophiesPage(player, request.Query("page")),
        ("GET", ["tournament", "active"]) => Reply.Json(player.Join(now).Describe(now)),
        ("GET", ["tournament", var id, .. var rest]) when player.Tournaments.FirstOrDefault(known => known.Id == id) is { } tournament => rest switch
        {
            [] => Reply.Json(tournament.Describe(now)),
            ["result"] when tournament.IsOver(now) => Reply.Json(tournament.Describe(now)),
            ["trophies"] => Reply.Json(new { current_page = 1, total_pages = 1, items = tournament.Trophies() }),
            _ => Reply.NotFound,
        },
        _ => Reply.NotFound,
    };

    static Reply Rename(TournamentPlayer player, AccountBody? body)
    {
        if (string.IsNullOrEmpty(body?.username)) return Reply.BadRequest;
        player.Rename(body.username);
        return Reply.Json(new { username = player.Name });
    }

    static Reply AddGames(TournamentPlayer player, ResultsBody? body, long now)
    {
        if (body?.data == null) return Reply.BadRequest;
        // A report is taken whole or not at all: one bad or null entry returns before player.Add.
        var games = new List<TournamentGame>();
        foreach (var game in body.data)
        {
            if (!long.TryParse(game?.time, CultureInfo.InvariantCulture, out var ended)) return Reply.BadRequest;
            // NumberStyles.None allows digits alone, so "-5" is refused and no score is negative.
            if (!int.TryParse(game.score, NumberStyles.None, CultureInfo.InvariantCulture, out var score)) return Reply.BadRequest;
            // A game dated ahead of the server's clock counts as ended now; LocalTournament would
            // otherwise leave it out until that time came.
            games.Add(new(Math.Min(ended, now), score));
        }
        player.Add(games);
        return Reply.Json(new { success = true });
    }

    static Reply TrophiesPage(TournamentPlayer player, string number)
    {
        if (!int.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out var page) || page < 1) return Reply.BadRequest;
        // Each tournament has 8 trophies, so three give 24: 20 on page 1 and 4 on page 2. Page 3
        // gets an empty list, not an error.
        var pages = player.Tournaments.SelectMany(tournament => tournament.Trophies()).Chunk(TrophiesOnPage).ToList();
        return Reply.Json(new { current_page = page, total_pages = pages.Count, items = pages.ElementAtOrDefault(page - 1) ?? [] });
    }

    bool IsSigned(ServiceRequest request, string token)
    {
        // Hashes key, unpacked body and token in this order. A missing header reads as "" and
        // fails by its length.
        var hash = SHA256.HashData([.. Encoding.UTF8.GetBytes(signingKey), .. request.Body, .. Encoding.UTF8.GetBytes(token)]);
        var expected = Encoding.UTF8.GetBytes(Convert.ToHexStringLower(hash));
        return CryptographicOperations.FixedTimeEquals(expected, Encoding.UTF8.GetBytes(request.Header("X-LUMO-HASH")));
    }

    sealed record AccountBody(string? username);

    sealed record ResultsBody(ResultBody?[]? data);

    /// <summary>
    /// Both values must be JSON strings; a bare number makes Json return null, which ends in
    /// BadRequest.
    /// </summary>
    sealed record ResultBody(string? time, string? score);
}
