namespace Corvane.Core;

/// <summary>The stage's one way to the web. The app chooses at its start who answers: what ships with the game, or real servers. Until then nobody does.</summary>
public sealed class WebAccess
{
    public HttpMessageHandler Handler { get; set; } = new ShippedWeb();

    /// <summary>Whether a request is worth a try. Without a network it just fails, so only tests and people who want to see that say no.</summary>
    public bool IsReachable { get; set; } = true;
}
