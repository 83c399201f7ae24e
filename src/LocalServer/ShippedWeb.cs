using System.Net;
using System.Net.NetworkInformation;
using System.Text;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LocalServer;

/// <summary>
/// The game's HTTP handler. It answers each service inside the game, within the frame that asks, unless the settings name a real server for it.
/// While they name none, no request leaves the machine.
/// </summary>
public sealed class ShippedWeb : DelegatingHandler
{
    const long NetworkCheckMilliseconds = 2000;

    readonly List<(string Root, ILocalService Service)> services = [];
    readonly WebAccess access;
    bool needsNetwork, hasNetwork;
    long nextNetworkCheck;

    /// <summary>Becomes the stage's handler, with the addresses of <c>Configs/Servers.json</c>.</summary>
    /// <param name="stage">The stage whose requests it answers.</param>
    /// <param name="isOnline">Whether the shipped services can be reached; false shows the game as it is offline.</param>
    public ShippedWeb(Stage stage, bool isOnline = true)
    {
        access = stage.Get<WebAccess>();
        foreach (var (name, address) in ResourcesLoader.LoadAsset<Dictionary<string, string>>("Configs/Servers") ?? [])
            access.Addresses.TryAdd(name, address);
        access.Handler = this;
        access.Reachability = () => needsNetwork ? HasNetwork() : isOnline;
    }

    /// <summary>Returns the address, ending in a slash, at which clients find a service: the one in the settings, or else the shipped service's.</summary>
    public string Serve(string name, ILocalService shipped)
    {
        if (access.Addresses.GetValueOrDefault(name) is { Length: > 0 } real)
        {
            // Headers are received in Latin-1. A server's own entity tag must go back to it as it came.
            InnerHandler ??= new SocketsHttpHandler { RequestHeaderEncodingSelector = (_, _) => Encoding.Latin1 };
            if (Uri.TryCreate(real, UriKind.Absolute, out var address) && address.Scheme is "http" or "https") needsNetwork |= !address.IsLoopback;
            else Log.Here.Warning($"The server of \"{name}\" can't be reached: \"{real}\" doesn't begin with http:// or https://.");
            return real.TrimEnd('/') + "/";
        }
        // No real server can have this name.
        var root = $"https://{name}.invalid/";
        services.Add((root, shipped));
        return root;
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        var (root, service) = services.Find(known => request.RequestUri!.AbsoluteUri.StartsWith(known.Root, StringComparison.OrdinalIgnoreCase));
        if (service == null && InnerHandler != null) return base.SendAsync(request, cancellationToken);
        if (!access.IsReachable) throw new HttpRequestException("The network is unreachable.");
        var reply = service == null ? Reply.NotFound : Ask(service, root, request);
        return Task.FromResult(ToResponse(reply, withBody: request.Method != HttpMethod.Head));
    }

    static Reply Ask(ILocalService service, string root, HttpRequestMessage request)
    {
        using var body = new MemoryStream();
        request.Content?.ReadAsStream().CopyTo(body);
        var headers = request.Headers.NonValidated.Concat(request.Content?.Headers.NonValidated ?? [])
            .Select(header => KeyValuePair.Create(header.Key, header.Value.ToString()));
        try
        {
            return service.Answer(ServiceRequest.Read(root, request.Method.Method, request.RequestUri!, headers, body.ToArray()));
        }
        catch (Exception error)
        {
            Log.Here.Error(error, service);
            return new(Status: (int)HttpStatusCode.InternalServerError);
        }
    }

    static HttpResponseMessage ToResponse(Reply reply, bool withBody)
    {
        var body = reply.Body ?? [];
        var response = new HttpResponseMessage((HttpStatusCode)reply.Status) { Content = new ByteArrayContent(withBody ? body : []) };
        response.Content.Headers.ContentLength = body.Length;
        foreach (var (name, value) in reply.Headers)
            if (!response.Headers.TryAddWithoutValidation(name, value))
                response.Content.Headers.TryAddWithoutValidation(name, value);
        return response;
    }

    /// <summary>Asking the system is too slow for every frame.</summary>
    bool HasNetwork()
    {
        if (Environment.TickCount64 < nextNetworkCheck) return hasNetwork;
        nextNetworkCheck = Environment.TickCount64 + NetworkCheckMilliseconds;
        return hasNetwork = NetworkInterface.GetIsNetworkAvailable();
    }
}
