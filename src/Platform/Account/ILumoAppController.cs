namespace Corvane.Platform;

// The names are those that the plug-ins send.
public enum LumoAppState
{
    background,
    foreground,
}

public enum LumoSessionState
{
    started,
    merged,
    may_stop,
    stopped,
}

/// <summary>The player's ids and the app's life-cycle events, as the modules see them.</summary>
public interface ILumoAppController
{
    /// <summary>Raised when the app goes to the background and when it comes back.</summary>
    event Action<LumoAppState>? AppStateChanged;

    event Action<LumoSessionState>? SessionStateChanged;

    /// <summary>The player's id across apps, or "".</summary>
    string Euid { get; }

    /// <summary>The player's id in this app, or "".</summary>
    string Eaid { get; }

    /// <summary>How often the game has been played, this time included.</summary>
    int SessionNumber { get; }

    DateTime InstallDate { get; }
}
