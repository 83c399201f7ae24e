namespace Corvane.Tournaments;

/// <summary>The queue of results as it is stored.</summary>
public sealed record TournamentsSavedGameResultsData(List<TournamentsSavedGameResult>? Results);

/// <summary>A finished game in the queue.</summary>
/// <param name="ResultId">The UTC ticks of the moment when it was queued.</param>
/// <param name="Token">Its player; "" until one is known.</param>
/// <param name="Result">What is sent.</param>
public sealed record TournamentsSavedGameResult(long ResultId, string Token, SavedGameInfo Result);

/// <summary>The map that is sent for a game, and whether its "time" is on the server's clock.</summary>
public sealed record SavedGameInfo(Dictionary<string, string> RequestInfo, bool hasServerTimeStamp);
