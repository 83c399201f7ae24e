namespace Corvane.Tournaments;

// The names of all wire records' members are the JSON keys.

/// <summary>The body of PUT "/account".</summary>
public sealed record AccountRequest(string username);

/// <summary>The body of POST "/game/result": one map for each finished game of one player, oldest first.</summary>
public sealed record TournamentsGameRequest(List<Dictionary<string, string>> data);
