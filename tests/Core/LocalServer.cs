/*
 * Answers real HTTP requests on a port of this machine and keeps them for the test to look at. The
 * constructor looks for a port it can listen on, then starts Serve, which loops in the background
 * and takes one request at a time. Serve puts a request in the shared queue, where Next and
 * Waiting find it, before it asks the given function for a reply. Disposing closes the listener,
 * which ends the loop.
 */
using System.Collections.Concurrent;
using System.Net;

namespace Corvane.Tests;

/// <summary>What a <see cref="LocalServer"/> answers.</summary>
sealed record Answer(byte[]? Body = null, int Status = 200, params (string Name, string Value)[] Headers);

/// <summary>A request that a <see cref="LocalServer"/> has got.</summary>
sealed record Received(string Method, string Path, WebHeaderCollection Headers, byte[] Body);

/// <summary>A real HTTP server on this machine; where it has no answer it stays silent.</summary>
sealed class LocalServer : IDisposable
{
    readonly HttpListener listener;
    readonly BlockingCollection<Received> requests = [];

    public LocalServer(Func<Received, Answer?> answer)
    {
        // The port may be taken by somebody else in between.
        for (var port = Random.Shared.Next(20_000, 60_000); ; port++)
        {
            // Each try needs a new listener, as one that failed is closed in the catch and can't
            // be started again.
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
        _ = Serve(answer);
    }

    public string Url { get; }

    /// <summary>Waits for the next request that has come.</summary>
    public Received Next() => requests.TryTake(out var next, RealTime.Patience) ? next : throw new TimeoutException("No request came.");

    public int Waiting => requests.Count;

    public void Dispose() => listener.Close();

    async Task Serve(Func<Received, Answer?> answer)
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
            // With no reply the response is left open, so the client goes on waiting while the
            // loop turns to the next request.
            if (answer(request) is not { } reply) continue;
            context.Response.StatusCode = reply.Status;
            foreach (var (name, value) in reply.Headers) context.Response.Headers[name] = value;
            context.Response.Close(reply.Body ?? [], willBlock: false);
        }
    }
}
