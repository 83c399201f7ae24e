namespace Corvane.Game.App;

/// <summary>Takes what is reported about how the game is played.</summary>
public interface IAnalytics
{
    void Send(string eventName, IReadOnlyList<(string Name, object Value)> parameters);
}

/// <summary>Values and test groups that are set from afar.</summary>
public interface IRemoteSettings
{
    /// <summary>The value of a key as text, or null when it isn't set.</summary>
    string? GetValue(string key);

    /// <summary>The player's group in a test, or "" outside of it.</summary>
    string GetGroup(string test);
}
