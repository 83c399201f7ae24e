using System.Collections.Concurrent;
using System.Net;
using Corvane.LocalServer;

namespace Corvane.Tests;

/// <summary>A request as it came over the wire.</summary>
sealed record Received(string Method, string Path, WebHeaderCollection Headers, byte[] Body);

/// <summary>A real HTTP server on this machine. Where it has no reply it stays silent.</summary>
sealed class LoopbackServer : IDisposable
{
    readonly HttpListener listener;
    readonly BlockingCollection<Received> requests = [];

    /// <summary>Puts a shipped service behind a real listener.</summary>
    public LoopbackServer(ILocalService service) : this((server, request) => service.Answer(server.Read(request))) { }

    public LoopbackServer(Func<Received, Reply?> answer) : this((_, request) => answer(request)) { }

    LoopbackServer(Func<LoopbackServer, Received, Reply?> answer)
    {
        // The port may be taken by somebody else in between.
        for (var port = Random.Shared.Next(20_000, 60_000); ; port++)
        {
            listener = new HttpListener();
            Url = $"http://127.0.0.1:{port}/";
            listener.Prefixes.Add(Url);
            try
            {
                listener.Start();
                break;
            }
            catch (HttpListenerException)
            {
                listener.Close();
            }
        }
        _ = Task.Run(() => Serve(answer));
    }

    /// <summary>An address at which every connection is refused.</summary>
    public static string Absent => "http://127.0.0.1:1/";

    public string Url { get; }

    /// <summary>Changes a reply before it is sent: to a wrong one, or to null for silence.</summary>
    public Func<Received, Reply?, Reply?> Spoil { get; set; } = (_, reply) => reply;

    /// <summary>Replies are held back until this task ends.</summary>
    public Task Gate { get; set; } = Task.CompletedTask;

    /// <summary>The number of requests that <see cref="Next"/> has not returned yet.</summary>
    public int Waiting => requests.Count;

    /// <summary>Waits for the next request that has come.</summary>
    public Received Next() => requests.TryTake(out var next, RealTime.Patience) ? next : throw new TimeoutException("No request came.");

    public void Dispose() => listener.Close();

    ServiceRequest Read(Received request) => ServiceRequest.Read(Url, request.Method, new(new(Url), request.Path),
        request.Headers.AllKeys.Select(name => KeyValuePair.Create(name, request.Headers[name]!)), request.Body);

    async Task Serve(Func<LoopbackServer, Received, Reply?> answer)
    {
        while (listener.IsListening)
        {
            HttpListenerContext context;
            try
            {
                context = await listener.GetContextAsync();
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
            using var body = new MemoryStream();
            await context.Request.InputStream.CopyToAsync(body);
            var request = new Received(context.Request.HttpMethod, context.Request.Url!.PathAndQuery, (WebHeaderCollection)context.Request.Headers, body.ToArray());
            requests.Add(request);
            if (Spoil(request, answer(this, request)) is { } reply) _ = Send(context, reply);
        }
    }

    async Task Send(HttpListenerContext context, Reply reply)
    {
        await Gate;
        var response = context.Response;
        var body = reply.Body ?? [];
        try
        {
            response.StatusCode = reply.Status;
            response.ContentLength64 = body.Length;
            foreach (var (name, value) in reply.Headers) response.Headers[name] = value;
            // Close(body, willBlock: false) would end the process if the listener is closed meanwhile.
            if (context.Request.HttpMethod != "HEAD") await response.OutputStream.WriteAsync(body);
            response.Close();
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
        {
            // The client or the listener has gone.
        }
    }
}
