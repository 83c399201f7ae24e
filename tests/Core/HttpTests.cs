/*
 * Sends real requests through an EngineWebRequestProvider to loopback servers and checks packing,
 * failures, the size limit, timeouts and aborts. The provider is tied to a component on the home
 * object, and its callbacks fill the shared responses list. Answered sends one request and returns
 * its single response, so a test with several requests must clear the list between them.
 */
using System.Text;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class HttpTests : IDisposable
{
    /// <summary>
    /// An empty component whose sole use is to own the requests; destroying its object silences
    /// them.
    /// </summary>
    sealed class Host : Component;

    readonly HeadlessHost host = new();
    readonly List<WebRequestResponse> responses = [];
    readonly SceneObject home;
    readonly EngineWebRequestProvider web;

    public HttpTests()
    {
        host.Stage.Get<WebAccess>().Handler = new SocketsHttpHandler();
        home = host.Do(() => new SceneObject("Home"));
        web = host.Do(() => new EngineWebRequestProvider(home.Add(new Host()), useGzipCompression: true));
    }

    public void Dispose() => host.Dispose();

    WebRequestResponse Answered(Action send)
    {
        host.Do(send);
        host.Await(() => responses.Count > 0);
        // The extra second gives a wrongly repeated report time to arrive, which Single would then
        // refuse.
        host.Advance(1);
        return Assert.Single(responses);
    }

    /// <summary>
    /// Header name and encoding value are matched without regard to case.
    /// </summary>
    [Theory]
    [InlineData("Content-Encoding", "gzip")]
    [InlineData("content-encoding", "GZIP")]
    public void Bodies_travel_packed(string header, string value)
    {
        using var server = new LoopbackServer(request => new(GZipUtils.Compress("answer"u8.ToArray()), 200, (header, value)));
        var response = Answered(() => web.Post(server.Url + "a", 0, new Dictionary<string, string> { ["X-One"] = "1", ["X-None"] = "" }, "question"u8.ToArray(), responses.Add));

        Assert.True(response.Success);
        Assert.Equal("answer", Encoding.UTF8.GetString(response.Bytes!));
        var request = server.Next();
        // The header with an empty value is not sent, so the server sees null for it.
        Assert.Equal(("POST", "/a", "1", null, "gzip"), (request.Method, request.Path, request.Headers["X-One"], request.Headers["X-None"], request.Headers["Content-Encoding"]));
        Assert.Equal("question", Encoding.UTF8.GetString(GZipUtils.DecompressFile(request.Body)!));
    }

    [Fact]
    public void Headers_are_logged_a_line_each()
    {
        Assert.Equal("|a : b| \n|c : d| \n", WebRequestHelper.HeadersToString(new Dictionary<string, string> { ["a"] = "b", ["c"] = "d" }));
        Assert.Equal("null", WebRequestHelper.HeadersToString(null));
    }

    /// <summary>
    /// A status of 404 is reported with its body. The bytes 1, 2, 3 are no gzip data: under status
    /// 200 that turns the response into a failure with code 0, but under 404 the code stays 404.
    /// </summary>
    [Fact]
    public void Failures_report_once_with_their_status()
    {
        using var server = new LoopbackServer(request => request.Path switch
        {
            "/gone" => new("sorry"u8.ToArray(), 404),
            var path => new([1, 2, 3], path == "/damaged" ? 200 : 404, ("Content-Encoding", "gzip")),
        });
        var gone = Answered(() => web.Get(server.Url + "gone", 0, null, responses.Add));
        Assert.Equal((false, "404", "sorry"), (gone.Success, gone.Headers!["responseCode"], Encoding.UTF8.GetString(gone.Bytes!)));

        responses.Clear();
        var damaged = Answered(() => web.Get(server.Url + "damaged", 0, null, responses.Add));
        Assert.Equal((false, "0"), (damaged.Success, damaged.Headers!["responseCode"]));

        responses.Clear();
        Assert.Equal("404", Answered(() => web.Get(server.Url + "refused", 0, null, responses.Add)).Headers!["responseCode"]);

        responses.Clear();
        // An unusable address gives no request object, yet the callback still reports the failure.
        Assert.False(Answered(() => Assert.Null(web.Get("no address", 0, null, responses.Add))).Success);
    }

    /// <summary>
    /// A body of exactly MaxBytes passes and one byte more fails. The zeros pack to far less than
    /// the limit, so the packed rows show that the unpacked size counts.
    /// </summary>
    [Theory]
    [InlineData(false, 0, true)]
    [InlineData(false, 1, false)]
    [InlineData(true, 0, true)]
    [InlineData(true, 1, false)]
    public void A_body_that_is_or_unpacks_to_more_than_the_limit_fails(bool isPacked, int excess, bool succeeds)
    {
        var body = new byte[Payload.MaxBytes + excess];
        using var server = new LoopbackServer(_ => isPacked ? new(GZipUtils.Compress(body), 200, ("Content-Encoding", "gzip")) : new(body));

        var response = Answered(() => web.Get(server.Url, 0, null, responses.Add));

        Assert.Equal((succeeds, succeeds ? 200 : 0), (response.Success, response.Status));
        // Bytes is set even on failure, but does not hold the whole body.
        Assert.Equal(succeeds, response.Bytes!.Length == body.Length);
    }

    [Fact]
    public void A_silent_server_is_given_up_in_game_time()
    {
        using var server = new LoopbackServer(_ => null);
        host.Do(() => web.Get(server.Url, 0, null, responses.Add, firstByteDownloadedTimeOutSeconds: 5));
        // Makes sure the request has reached the server before the clock moves; 4.9 seconds then
        // stay below the limit and 5.1 exceed it.
        server.Next();
        host.Advance(4.9);
        Assert.Empty(responses);
        host.Advance(0.2);
        Assert.Equal(new(false, ServerTimedOut: true) { Error = "Request timeout" }, Assert.Single(responses));
    }

    /// <summary>
    /// The first request is aborted, twice to show that repeating it does no harm, and the second
    /// loses its owner.
    /// </summary>
    [Fact]
    public void What_is_aborted_or_has_lost_its_host_never_reports()
    {
        using var server = new LoopbackServer(_ => new());
        host.Do(() =>
        {
            // Both are sent within one tick of the clock.
            var first = web.Get(server.Url + "1", 0, null, responses.Add)!;
            var second = web.Get(server.Url + "2", 0, null, responses.Add)!;
            // Equal ids would let the abort of one request hit the other.
            Assert.NotEqual(first.Id, second.Id);
            web.Abort(first.Id);
            web.Abort(first.Id);
            home.Destroy();
            Assert.Null(home.Alive());
        });
        host.Advance(1);
        Assert.Empty(responses);
    }
}
