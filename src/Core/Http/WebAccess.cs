using System.Net;

namespace Corvane.Core;

/// <summary>The stage's HTTP access. The app sets the handler at start-up; until then no request succeeds.</summary>
public sealed class WebAccess
{
    bool? isReachable;

    public HttpMessageHandler Handler { get; set; } = new NothingFound();

    /// <summary>The addresses of real servers by service name. An entry made before start-up overrides the settings file.</summary>
    public Dictionary<string, string> Addresses { get; } = [];

    /// <summary>Tells whether there is a network.</summary>
    public Func<bool> Reachability { get; set; } = () => true;

    /// <summary>Whether the network is reachable. Setting it overrides <see cref="Reachability"/>.</summary>
    public bool IsReachable
    {
        get => isReachable ?? Reachability();
        set => isReachable = value;
    }

    sealed class NothingFound : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            Task.FromResult(new HttpResponseMessage(HttpStatusCode.NotFound));
    }
}
