/*
 * Compares the two ways in which a request can reach a local service: answered inside the game, or
 * sent over HTTP to the address that WebAccess holds for the service's name. ShippedWeb.Serve
 * returns the root to which the tests append their paths, so any address has to be set before it
 * is called. Ask sends through the engine's provider and waits for the callback, and Echo turns
 * what it receives into text that shows how the request arrived.
 */
using System.Text;
using Corvane.Core;
using Corvane.LocalServer;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class ShippedWebTests : IDisposable
{
    readonly HeadlessHost host = new();

    public void Dispose() => host.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_service_answers_alike_inside_the_game_and_from_the_address_in_the_settings(bool isReal)
    {
        using var server = new LoopbackServer(new Echo());
        if (isReal) host.Stage.Get<WebAccess>().Addresses["echo"] = server.Url;
        var root = host.Do(() => new ShippedWeb(host.Stage).Serve("echo", new Echo()));

        // The body is sent compressed and the query escaped, yet Echo has to see plain "hello" and
        // "a b" on both ways.
        var posted = Ask((web, done) => web.Post(root + "say?to=a%20b", 0, null, "hello"u8.ToArray(), done, useGzipCompression: true));
        var size = Ask((web, done) => web.Head(root + "say?to=abc", 0, null, done));
        // The header is asked for as "ETag" but sent as "etag", and its value is outside ASCII.
        // Both must survive for Echo to answer NotModified.
        var same = Ask((web, done) => web.Get(root + "say", 0, new Dictionary<string, string> { ["etag"] = "é" }, done));
        var missing = Ask((web, done) => web.Get(root + "other", 0, null, done));

        Assert.Equal(("POST a b hello", "7"), (Encoding.UTF8.GetString(posted.Bytes!), posted.Headers!["etag"]));
        // Eight is the length of "GET abc " with its last space. "HEAD abc " would give nine, so
        // the service is handed a HEAD as a GET, and only the body is left out of the response.
        Assert.Equal(("8", 0), (size.Headers!["Content-Length"], size.Bytes!.Length));
        Assert.Equal((true, 304, ""), (same.Success, same.Status, same.Error));
        Assert.Equal((false, 404, "HTTP/1.1 404 Not Found"), (missing.Success, missing.Status, missing.Error));
        // Shows that the real case did use the network and the other one did not.
        Assert.Equal(isReal ? 4 : 0, server.Waiting);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Offline_and_with_an_absent_server_a_request_fails_with_a_reason(bool isReal)
    {
        if (isReal) host.Stage.Get<WebAccess>().Addresses["echo"] = LoopbackServer.Absent;
        var root = host.Do(() => new ShippedWeb(host.Stage, isOnline: isReal).Serve("echo", new Echo()));

        var response = Ask((web, done) => web.Get(root + "say", 0, null, done));

        // A refused connection leaves IsReachable true; only the offline start makes it false.
        // Status 0 means that no HTTP answer came.
        Assert.Equal((false, 0, isReal), (response.Success, response.Status, host.Stage.Get<WebAccess>().IsReachable));
        Assert.NotEmpty(response.Error);
    }

    /// <summary>
    /// "localhost:8080" is the tricky case: it parses as an absolute URI whose scheme is
    /// "localhost", so a check for an absolute address alone would let it pass.
    /// </summary>
    [Theory]
    [InlineData("https://example.com/api", false)]
    [InlineData("example.com", true)]
    [InlineData("localhost:8080", true)]
    public void An_address_that_no_request_could_reach_gets_a_warning(string address, bool isWrong)
    {
        var warnings = new List<string>();
        // Has to listen before Serve is called, because the warning is written during that call.
        host.Stage.Log.Written += entry => { if (entry.Level == LogLevel.Warning) warnings.Add(entry.Text); };
        host.Stage.Get<WebAccess>().Addresses["echo"] = address;

        host.Do(() => new ShippedWeb(host.Stage).Serve("echo", new Echo()));

        Assert.Equal(isWrong, warnings.Exists(text => text.Contains(address)));
    }

    /// <summary>
    /// Makes a callback look like a return value: the request starts on the host's stage, then the
    /// host is run until the answer has been stored.
    /// </summary>
    WebRequestResponse Ask(Action<IWebRequestProvider, Action<WebRequestResponse>> send)
    {
        WebRequestResponse? response = null;
        host.Do(() => send(new EngineWebRequestProvider(new SceneObject("Client").Add(new Client())), answer => response = answer));
        host.Await(() => response != null);
        return response!;
    }

    sealed class Client : Component;

    sealed class Echo : ILocalService
    {
        public Reply Answer(ServiceRequest request) =>
            request.Path != "say" ? Reply.NotFound
            : request.Header("ETag") == "é" ? Reply.NotModified
            : new Reply(Encoding.UTF8.GetBytes($"{request.Method} {request.Query("to")} {Encoding.UTF8.GetString(request.Body)}")).With("ETag", "7");
    }
}
