using System.Net;

namespace Corvane.Core;

/// <summary>The stage's one way to the web. The app chooses at its start who answers; until then nothing is found.</summary>
public sealed class WebAccess
{
    bool? isReachable;

    public HttpMessageHandler Handler { get; set; } = new NothingFound();

    /// <summary>The addresses of real servers by the names of their services. One entered before the app starts holds over the settings file.</summary>
    public Dictionary<string, string> Addresses { get; } = [];

    /// <summary>Tells whether there is a network.</summary>
    public Func<bool> Reachability { get; set; } = () => true;

    /// <summary>Whether a request is worth a try. A value set here holds over <see cref="Reachability"/>.</summary>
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
