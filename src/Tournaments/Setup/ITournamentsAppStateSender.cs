using Corvane.Stages;

namespace Corvane.Tournaments;

/// <summary>The game as tournaments see it: it names the player, reports finished games and starts new ones.</summary>
public interface ITournamentsAppStateSender
{
    /// <summary>Raised when the player has become known.</summary>
    event Action? OnAuthenticated;

    /// <summary>Raised with the score of a game that counts, and further values for the server, if any.</summary>
    event Action<int, IReadOnlyDictionary<string, string>?>? OnLevelCompleted;

    bool IsAuthenticated { get; }

    AuthUserInfo? AuthUserInfo { get; }

    /// <summary>Starts a game; <paramref name="button"/> is what the player pressed.</summary>
    void PlayLevelRequested(SceneObject button);
}
