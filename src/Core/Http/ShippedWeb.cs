using System.Net;

namespace Corvane.Core;

/// <summary>
/// The web as it ships: services that are answered inside the game, each under an address of its own.
/// They are asked within a frame, so they know the stage and its clock.
/// Nothing else is found, unless an <see cref="DelegatingHandler.InnerHandler"/> leads to the real web.
/// </summary>
public sealed class ShippedWeb : DelegatingHandler
{
    readonly List<(string Address, Func<HttpRequestMessage, HttpResponseMessage> Answer)> services = [];

    /// <summary>Has a service answer every address that begins like this.</summary>
    public void Add(string address, Func<HttpRequestMessage, HttpResponseMessage> answer) => services.Add((address, answer));

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var service = services.Find(known => request.RequestUri!.AbsoluteUri.StartsWith(known.Address, StringComparison.Ordinal));
        if (service.Answer == null && InnerHandler != null) return base.SendAsync(request, cancellationToken);
        return Task.FromResult(service.Answer?.Invoke(request) ?? new HttpResponseMessage(HttpStatusCode.NotFound));
    }
}
