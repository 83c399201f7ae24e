namespace Corvane.Game.App;

/// <summary>A <see cref="ModuleWiring"/> whose module can be opened by a link.</summary>
interface IDeepLinkTarget
{
    /// <summary>The host of the module's links: "liveops" or "tournaments".</summary>
    string LinkHost { get; }

    /// <summary>Whether the module has something to show now.</summary>
    bool AcceptsLinks { get; }

    /// <summary>Opens the module's screen for the link; returns whether it did.</summary>
    bool OpenFromDeeplink(string link);
}
