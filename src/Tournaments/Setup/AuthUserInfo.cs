namespace Corvane.Tournaments;

/// <summary>Who the player is. Without a name the server chooses one.</summary>
public sealed record AuthUserInfo(string? token, string? name = null);
