namespace Corvane.Tournaments;

/// <summary>The name that the server holds for the player.</summary>
public sealed record AccountResponseData(string? username);
