/*
 * Runs a ResourcesProvider inside a headless host against loopback HTTP servers and checks what it
 * answers, downloads and keeps on disk. A download takes three steps: the service lists the
 * mirrors under coord, then names a relative url for a resource id sent in a header, and the file
 * comes from a mirror. Files land in tamlo_cache with their metadata beside them in a .vtm file,
 * which the tests write through Keep and read through Kept. Callbacks append to the shared answers
 * list, and tests steer the servers by changing tag, file and mirrors before the request goes out.
 * Timeouts and retries run on the host's clock, so a test must advance the host to see them.
 */
using System.Text;
using Corvane.Core;
using Corvane.LocalServer;
using Corvane.Stages;

namespace Corvane.Tests;

public sealed class ContentTests : IDisposable
{
    /// <summary>
    /// Fixed values to satisfy the provider; no test here looks at them.
    /// </summary>
    sealed class Headers : IRequestsHeadersProvider
    {
        public string EAID => "";
        public string EUID => "user";
        public int RAM => 0;
        public string Platform => "android";
        public string AppVersion => "1.0";
        public string ScreenResolution => "1024x768";
        public string Locale => "en";
    }

    readonly TempFolder folder = new();
    readonly LoopbackServer service;
    /// <summary>
    /// A null reply leaves the request unanswered, so this server stands for a mirror that accepts
    /// a connection and then says nothing.
    /// </summary>
    readonly LoopbackServer silent = new(_ => null);
    readonly LoopbackServer mirror;
    /// <summary>
    /// Collects the text of delivered files and the word "failed" in order of arrival. Waits count
    /// its entries, so a test with several phases clears it or allows for the earlier ones.
    /// </summary>
    readonly List<string> answers = [];
    /// <summary>
    /// The server lambdas read tag, file and mirrors when a request arrives, not when the servers
    /// are built, so a test may change them after construction. xUnit builds a new instance for
    /// each test, which resets them.
    /// </summary>
    string tag = "one";
    byte[] file = "the first edition"u8.ToArray();
    string mirrors;

    public ContentTests()
    {
        mirror = new(request => request.Path switch
        {
            "/" => new(Text("<html>")),
            "/files/cup" => new(file),
            "/files/void" => new(),
            _ => new(Status: 404),
        });
        // A JSON fragment of quoted addresses, placed between the brackets of "cdn" by the
        // service. The silent mirror comes first, so a test that keeps this default has to pass it
        // before a download can succeed.
        mirrors = $"\"{silent.Url.TrimEnd('/')}\",\"{mirror.Url.TrimEnd('/')}\"";
        // The arms are tried from the top, so their order matters: the special ids come before the
        // arm that turns everything but "cup" into 404, and the tag comparison is reached by "cup"
        // alone. A matching If-None-Match gets 304 without a url; otherwise the answer names the
        // file and carries the current tag.
        service = new(request => request.Path switch
        {
            "/api/v1/coord" => new(Text($$$"""{"success":true,"content":{"cdn":[{{{mirrors}}}]}}""")),
            _ when request.Headers["x-lumo-resource-id"] == "broken" => new(Text("no json")),
            _ when request.Headers["x-lumo-resource-id"] == "empty" => new(),
            _ when request.Headers["x-lumo-resource-id"] == "nameless" => new(Text("{}")),
            _ when request.Headers["x-lumo-resource-id"] == "void" => new(Text("""{"url":"files/void"}""")),
            _ when request.Headers["x-lumo-resource-id"] != "cup" => new(Status: 404),
            _ when request.Headers["If-None-Match"] == tag => new(Status: 304),
            _ => new(Text("""{"url":"files/cup"}"""), 200, ("X-Lumo-Etag", tag)),
        });
    }

    public void Dispose()
    {
        foreach (var used in new IDisposable[] { service, silent, mirror, folder }) used.Dispose();
    }

    static byte[] Text(string text) => Encoding.UTF8.GetBytes(text);

    /// <summary>
    /// Hosts started in one test share the temporary folder, so a second one finds what the first
    /// has stored. The real socket handler is set while the stage starts, before any provider is
    /// made.
    /// </summary>
    HeadlessHost Start() => new(start: stage => stage.Get<WebAccess>().Handler = new SocketsHttpHandler(), userFolder: folder.Path);

    /// <summary>
    /// Built inside Do because the provider belongs to the host's stage. The link ends in a slash,
    /// since names such as coord are joined directly to it.
    /// </summary>
    ResourcesProvider Provider(HeadlessHost host) => host.Do(() => new ResourcesProvider(
        new TamloServerLink { Link = service.Url + "api/v1/" }, new EngineJsonProvider(), new Headers(), 4));

    /// <summary>
    /// One ask adds one entry to answers, either the file's bytes read as UTF-8 or "failed".
    /// </summary>
    TamloRequest Ask(HeadlessHost host, ResourcesProvider provider, string id) => host.Do(() => provider.GetResourceAsBytesArray(
        id, bytes => answers.Add(Encoding.UTF8.GetString(bytes)), () => answers.Add("failed")));

    /// <summary>Lets the first mirror be given up, once it has been asked.</summary>
    void PassSilentMirror(HeadlessHost host)
    {
        // The request travels over a real socket, while the timeout is counted on the host's
        // clock. Moving the clock before the server holds the request could spend the time before
        // there is anything to time out. Next then takes the request off the queue, and 5.1
        // seconds pass the limit of five.
        host.Await(() => silent.Waiting > 0);
        silent.Next();
        host.Advance(5.1);
    }

    /// <summary>
    /// The first host must be disposed before the second opens the same folder. Its download goes
    /// service, silent mirror, timeout, second mirror.
    /// </summary>
    [Fact]
    public void The_second_mirror_answers_for_a_silent_first_and_the_file_is_there_offline()
    {
        using (var host = Start())
        {
            var provider = Provider(host);
            var request = Ask(host, provider, "cup");
            PassSilentMirror(host);
            host.Await(() => answers.Count > 0);
            Assert.Equal(["the first edition"], answers);
            Assert.Equal(100, request.Progress);
        }
        answers.Clear();

        using var offline = Start();
        // With the network marked unreachable, an answer can come from the disk alone.
        offline.Do(() => offline.Stage.Get<WebAccess>().IsReachable = false);
        var kept = Provider(offline);
        Ask(offline, kept, "cup");
        offline.Await(() => answers.Count > 0);
        Assert.Equal(["the first edition"], answers);
        Assert.True(offline.Do(() => kept.GetResourcePath("cup", out var path) && File.ReadAllBytes(path).SequenceEqual(file)));
        Ask(offline, kept, "other");
        // No wait precedes this check: for an unknown file without a network, the failure is
        // reported within the call itself.
        Assert.Equal("failed", answers[^1]);
    }

    [Fact]
    public void Answers_may_begin_with_a_byte_order_mark()
    {
        mirrors = $"\"{mirror.Url.TrimEnd('/')}\"";
        // Puts the three bytes of the UTF-8 mark before every JSON body of the service, so both
        // the list of mirrors and the answer for the file must be read past it.
        service.Spoil = (_, reply) => reply! with { Body = [.. Encoding.UTF8.Preamble, .. reply.Body!] };
        using var host = Start();
        Ask(host, Provider(host), "cup");
        host.Await(() => answers.Count > 0);
        Assert.Equal(["the first edition"], answers);
    }

    /// <summary>
    /// The service now answers with "cdn":[5], which is no list of addresses, so the stored list
    /// has to serve. Its "server" equals the provider's link; otherwise it would count as another
    /// service's list and be dropped.
    /// </summary>
    [Fact]
    public void A_null_among_the_stored_mirrors_costs_only_itself()
    {
        Keep("coord", $$"""{"cdn":[null,"{{mirror.Url.TrimEnd('/')}}"],"server":"{{service.Url}}api/v1/"}""", "");
        mirrors = "5";
        using var host = Start();
        host.Expect("mirrors is damaged");
        host.Expect("no CoordResponseModel");
        Ask(host, Provider(host), "cup");
        host.Await(() => answers.Count > 0);
        Assert.Equal(["the first edition"], answers);
    }

    /// <summary>
    /// The stored tag "zero" differs from the service's "one", so the refresh gets a url instead of
    /// 304.
    /// </summary>
    [Fact]
    public void A_kept_file_is_answered_first_and_refreshed_then()
    {
        using var host = Start();
        var provider = Provider(host);
        Keep("cup", "old", """{"ETag":"zero","ExpirationSeconds":0,"LastAccessTimeUtc":""}""");
        Ask(host, provider, "cup");
        host.Await(() => answers.Count > 0);
        Assert.Equal(["old"], answers);

        PassSilentMirror(host);
        host.Await(() => File.ReadAllText(Kept("cup")) == "the first edition");
        // The refresh has replaced the file on disk without calling the callback a second time.
        Assert.Single(answers);
    }

    /// <summary>
    /// The stored file bears the service's current tag but another server's name. Were that tag
    /// sent, the service would answer 304 and the old text would stay, so the new text shows that
    /// the tag was dropped with the file.
    /// </summary>
    [Fact]
    public void Another_service_replaces_the_files_and_mirrors_of_the_last()
    {
        mirrors = $"\"{mirror.Url.TrimEnd('/')}\"";
        Keep("coord", $$"""{"cdn":["{{silent.Url.TrimEnd('/')}}"],"server":"http://last/"}""", "");
        Keep("cup", "the last one's", $$"""{"ETag":"{{tag}}","Server":"http://last/"}""");
        using var host = Start();
        var provider = Provider(host);
        host.Do(() => provider.RequestResource("cup"));
        host.Await(() => File.ReadAllText(Kept("cup")) == "the first edition");
        // The stored list named the silent mirror alone, so an empty queue there shows that the
        // list was not used.
        Assert.Equal(0, silent.Waiting);
    }

    /// <summary>
    /// The stored tag matches the service's, so the download succeeds only if invalidating also
    /// forgets the tag; a conditional request would get 304 and no file.
    /// </summary>
    [Fact]
    public void What_its_reader_cannot_use_is_downloaded_anew()
    {
        mirrors = $"\"{mirror.Url.TrimEnd('/')}\"";
        using var host = Start();
        var provider = Provider(host);
        // The failure of this request shows that the service has been heard before the damaged
        // file is put in place.
        Ask(host, provider, "missing");
        host.Await(() => answers.Count > 0);
        Keep("cup", "damaged", $$"""{"ETag":"{{tag}}","ExpirationSeconds":0,"LastAccessTimeUtc":""}""");
        host.Do(() => provider.GetResourcePath("cup", _ => provider.InvalidateResource("cup")));
        host.Await(() => File.Exists(Kept("cup")));
        // The damaged file had the same name, so its existence proves little and the text decides.
        Assert.Equal("the first edition", File.ReadAllText(Kept("cup")));
    }

    /// <summary>
    /// Asking and invalidating follow each other directly, so the file may vanish while it is being
    /// read. The outcome depends on timing, hence ten rounds. Stored and downloaded text are equal,
    /// so either source gives the expected answer, and a "failed" would show.
    /// </summary>
    [Fact]
    public void What_is_given_up_while_it_is_read_is_answered_without_an_error()
    {
        mirrors = $"\"{mirror.Url.TrimEnd('/')}\"";
        Keep("cup", "the first edition", "{}");
        using var host = Start();
        var provider = Provider(host);
        for (var round = 1; round <= 10; round++)
        {
            // The previous round gave the file up, so this waits until it has been downloaded
            // again.
            host.Await(() => provider.IsResourceCached("cup"));
            Ask(host, provider, "cup");
            host.Do(() => provider.InvalidateResource("cup"));
            host.Await(() => answers.Count == round);
        }
        Assert.All(answers, answer => Assert.Equal("the first edition", answer));
    }

    /// <summary>
    /// Twenty million bytes make it likely that the file is still being written when the callback
    /// gives it up. The folder is checked once the host is disposed.
    /// </summary>
    [Fact]
    public void What_is_given_up_while_it_is_written_does_not_come_back()
    {
        mirrors = $"\"{mirror.Url.TrimEnd('/')}\"";
        file = new byte[20_000_000];
        using (var host = Start())
        {
            var provider = Provider(host);
            host.Do(() => provider.GetResourceAsBytesArray("cup", _ =>
            {
                provider.InvalidateResource("cup");
                answers.Add("given up");
            }));
            host.Await(() => answers.Count > 0);
        }
        Assert.False(File.Exists(Kept("cup")));
    }

    /// <summary>
    /// A second thread reads the folder at arbitrary moments, seeing what a killed program would
    /// leave behind. Edition 3, for example, has the tag "3" and 200,000 bytes of value 3, so the
    /// first byte of a file tells which tag may stand beside it.
    /// </summary>
    [Fact]
    public async Task Whenever_the_program_is_killed_no_tag_stands_beside_other_bytes()
    {
        mirrors = $"\"{mirror.Url.TrimEnd('/')}\"";
        using var host = Start();
        var provider = Provider(host);
        var (looks, isOver) = (0, false);
        var observer = Task.Run(() =>
        {
            while (!Volatile.Read(ref isOver))
            {
                // The metadata is read before and after the file, and the sample counts only if
                // both readings agree; otherwise a replacement between the reads would look like a
                // mismatch.
                if (Look("cup.vtm") is not { } before || Look("cup") is not { } bytes || !before.SequenceEqual(Look("cup.vtm") ?? [])) continue;
                Assert.Contains($"\"{bytes[0]}\"", Encoding.UTF8.GetString(before));
                // Equal first and last bytes and the full length rule out a file that is cut short
                // or mixed from two editions.
                Assert.Equal((200_000, bytes[0]), (bytes.Length, bytes[^1]));
                looks++;
            }
        });
        for (byte edition = 1; edition <= 8; edition++)
        {
            (tag, file) = ($"{edition}", [.. Enumerable.Repeat(edition, 200_000)]);
            host.Do(() => provider.RequestResource("cup"));
            // Waits for the new tag on disk before the next edition begins. A failed assertion
            // completes the observer, which ends the wait early, and awaiting it below raises the
            // failure.
            host.Await(() => observer.IsCompleted || Look("cup.vtm") is { } meta && Encoding.UTF8.GetString(meta).Contains($"\"{tag}\""));
        }
        Volatile.Write(ref isOver, true);
        await observer;
        // Guards against a test that passes because the observer found nothing to compare.
        Assert.True(looks > 8);

        byte[]? Look(string name)
        {
            try
            {
                return File.ReadAllBytes(Kept(name));
            }
            catch (IOException)
            {
                // A file that is missing, or locked during its replacement, counts as not seen,
                // and the observer tries again.
                return null;
            }
        }
    }

    /// <summary>
    /// The rows fail at different steps: 404 from the service, an empty body, a body that is not
    /// JSON, JSON without a url, and a url whose file is empty on the mirror.
    /// </summary>
    [Theory]
    [InlineData("missing")]
    [InlineData("empty")]
    [InlineData("broken")]
    [InlineData("nameless")]
    [InlineData("void")]
    public void Answers_without_a_file_fail_and_leave_the_way_free(string id)
    {
        mirrors = $"\"{mirror.Url.TrimEnd('/')}\"";
        using var host = Start();
        // Both messages are expected in every row, though the first is the body of the "broken"
        // answer alone.
        host.Expect("no json");
        host.Expect("is no ResourceResponseModel");
        var provider = Provider(host);
        // Six asks for the same id must bring six failures, so a caller may not be left waiting
        // because an earlier ask has already failed.
        for (var i = 0; i < 6; i++) Ask(host, provider, id);
        host.Await(() => answers.Count == 6);
        Assert.All(answers, answer => Assert.Equal("failed", answer));
    }

    /// <summary>A provider whose service notes what it is asked for and never answers.</summary>
    static ResourcesProvider SilentProvider(HeadlessHost host, List<string> asked) => InstantProvider(host, request =>
    {
        // The list of mirrors must be answered, or no request for a file would follow. Those are
        // noted by their id header and then hang until the timeout of five seconds.
        if (request.RequestUri!.AbsolutePath == "/coord") return Text("""{"content":{"cdn":["http://mirror"]}}""");
        asked.Add(request.Headers.GetValues("x-lumo-resource-id").Single());
        return null;
    });

    static ResourcesProvider InstantProvider(HeadlessHost host, Func<HttpRequestMessage, byte[]?> answer)
    {
        var provider = host.Do(() =>
        {
            // The handler has to be in place before the provider is constructed, because that is
            // when it starts asking for the mirrors. The frame advanced below lets their answer be
            // handled, so the returned provider already knows them.
            host.Stage.Get<WebAccess>().Handler = new InstantService(answer);
            return new ResourcesProvider(new TamloServerLink { Link = "http://service/" }, new EngineJsonProvider(), new Headers(), 4);
        });
        host.Advance();
        return provider;
    }

    /// <summary>
    /// "late" is sent at 0 seconds, fails at 5 and is due again 30 seconds later, at 35. The four
    /// requests made at 34 hold all places until 39, so its second attempt starts then.
    /// </summary>
    [Fact]
    public void A_retry_that_had_to_wait_for_others_begins_the_delays_again()
    {
        var asked = new List<string>();
        using var host = new HeadlessHost();
        var provider = SilentProvider(host, asked);
        host.Do(() => provider.RequestResource("late"));
        host.Advance(34);
        foreach (var id in new[] { "a", "b", "c", "d" }) host.Do(() => provider.RequestResource(id));
        host.Advance(6);
        Assert.Equal(["late", "a", "b", "c", "d", "late"], asked);

        // The second attempt has failed after 44 seconds.
        asked.Clear();
        // This reaches 80 seconds. A first delay of 30 seconds counted from 44 ends at 74, within
        // that span, while a delay that had grown to double would end at 104.
        host.Advance(40);
        Assert.Contains("late", asked);
    }

    /// <summary>
    /// The first four are sent as they are requested, so "urgent" does not displace one that is
    /// already running. Priority orders those that wait, and equal priorities keep the order of
    /// their requests.
    /// </summary>
    [Fact]
    public void Four_downloads_run_at_once_the_most_urgent_first_and_what_fails_is_tried_again_later()
    {
        var asked = new List<string>();
        using var host = new HeadlessHost();
        var provider = SilentProvider(host, asked);
        foreach (var (id, priority) in new[] { ("a", 0), ("b", 0), ("c", 0), ("d", 0), ("idle", 0), ("urgent", 5), ("as urgent", 5) })
            host.Do(() => provider.RequestResource(id, priority));
        Assert.Equal(["a", "b", "c", "d"], asked);

        asked.Clear();
        // The four time out together. They now wait for their retry, which leaves their places to
        // the three in the queue.
        host.Advance(5.1);
        Assert.Equal(["urgent", "as urgent", "idle"], asked);

        asked.Clear();
        // An explicit request skips the retry delay of "a", whereas the others stay put until 35
        // seconds, 30 after their failure. The clock stands at 34.1 after the next step and at
        // 35.1 after the one that follows.
        host.Do(() => provider.RequestResource("a"));
        host.Advance(29);
        Assert.Equal(["a"], asked);
        host.Advance(1);
        Assert.Equal(["a", "b", "c", "d"], asked);
    }

    /// <summary>
    /// A null page makes the wrong mirror refuse the connection; otherwise it delivers a page,
    /// which is accepted as the file until its reader invalidates it.
    /// </summary>
    [Theory]
    [InlineData(null, "failed")]
    [InlineData("<html>", "<html>")]
    public void When_a_mirror_fails_or_sends_what_is_no_use_the_service_is_asked_for_others(string? page, string answer)
    {
        using var host = Start();
        var cdn = "wrong";
        var provider = InstantProvider(host, request => request.RequestUri!.AbsoluteUri switch
        {
            "http://service/coord" => Text($$$"""{"content":{"cdn":["http://{{{cdn}}}"]}}"""),
            "http://service/content" => Text("""{"url":"cup"}"""),
            "http://right/cup" => file,
            _ => page == null ? throw new HttpRequestException("Connection refused") : Text(page),
        });
        // The provider has already been told of the "wrong" mirror, so this change reaches it only
        // if it asks the service for the list again.
        cdn = "right";
        Ask(host, provider, "cup");
        host.Advance(31);
        Assert.Equal([answer], answers);
        // A page counts as a successful download, so the provider learns that it is useless only
        // through this call.
        if (page != null) host.Do(() => provider.InvalidateResource("cup"));
        host.Advance(1);
        Ask(host, provider, "cup");
        host.Await(() => answers.Count > 1);
        Assert.Equal("the first edition", answers[1]);
    }

    /// <summary>
    /// Three rounds share one folder: the whole first package, a cut second one that must leave the
    /// first in place, and then the whole second one. The two fractions cut the package at
    /// different places.
    /// </summary>
    [Theory]
    [InlineData(0.67)]
    [InlineData(0.2)]
    public void A_part_of_a_file_leaves_the_whole_one_in_place_until_the_next_refresh(double part)
    {
        byte[] first = QZRPackageWriter.Pack([("texture", new byte[5000]), ("name", [1])]), second = QZRPackageWriter.Pack([("texture", new byte[9000]), ("name", [2])]);
        foreach (var (sent, kept) in new[] { (first, first), (second[..(int)(second.Length * part)], first), (second, second) })
        {
            using (var host = Start())
            {
                var provider = InstantProvider(host, request => request.RequestUri!.AbsolutePath switch
                {
                    "/coord" => Text("""{"content":{"cdn":["http://mirror"]}}"""),
                    "/content" => Text("""{"url":"cup"}"""),
                    _ => sent,
                });
                // The answers carry no tag, so each round downloads the file again instead of
                // being told that it is unchanged.
                host.Do(() => provider.RequestResource("cup"));
                host.Advance(0.1);
            }
            Assert.Equal(kept, File.ReadAllBytes(Kept("cup")));
        }
    }

    /// <summary>Answers within the frame, or never where it has no answer.</summary>
    sealed class InstantService(Func<HttpRequestMessage, byte[]?> answer) : HttpMessageHandler
    {
        /// <summary>
        /// The unanswered task ignores the cancellation token and stays incomplete even when
        /// cancelled. An exception thrown by the answer function leaves this method directly, which
        /// is how a refused connection is simulated.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            answer(request) is { } body
                ? Task.FromResult(new HttpResponseMessage { Content = new ByteArrayContent(body) })
                : new TaskCompletionSource<HttpResponseMessage>().Task;
    }

    /// <summary>
    /// The provider's link leads to the shipped folder instead of a server. The space in the file
    /// name checks that names survive being put into an address and taken out again.
    /// </summary>
    [Fact]
    public void What_ships_is_content_without_any_server()
    {
        Directory.CreateDirectory(folder.File("content/cups"));
        File.WriteAllText(folder.File("content/cups/may 1.qzr"), "a cup");
        using var host = Start();
        host.Expect("leads out of");
        var provider = host.Do(() =>
        {
            var address = new ShippedWeb(host.Stage).Serve("content", new ShippedContent(new(folder.File("content"))));
            return new ResourcesProvider(new TamloServerLink { Link = address }, new EngineJsonProvider(), new Headers(), 4);
        });
        Ask(host, provider, "cups/may 1.qzr");
        Ask(host, provider, "../../etc/passwd");
        host.Do(() => provider.GetResourcePath("cups/may 1.qzr", path => answers.Add(Path.GetFileName(path)), () => answers.Add("no path")));
        host.Until(() => answers.Count == 3, seconds: 1);
        // Sorted, because the three answers may arrive in any order.
        Assert.Equal(["a cup", "failed", "may 1.qzr"], answers.Order());
    }

    /// <summary>
    /// The four ids provoke the four refusals in the same order.
    /// </summary>
    [Fact]
    public void Names_that_lead_elsewhere_are_never_kept()
    {
        using var host = Start();
        string[] refusals = ["leads out of", "Validate resource id failed - resourceId is null or empty", "Resource id cant be equal to coords filename: coord", "Resource can't have format .vtm"];
        Array.ForEach(refusals, host.Expect);
        var provider = Provider(host);
        // Seen from tamlo_cache, "../secret" is a file that exists, so the false result below
        // comes from the refusal and not from absence. Invalidating it would otherwise delete it.
        File.WriteAllText(folder.File("secret"), "");
        Assert.All(["../secret", "", "coord", "cup.vtm"], id => Assert.False(host.Do(() => provider.IsResourceCached(id))));
        host.Do(() => provider.InvalidateResource("../secret"));
        Assert.True(File.Exists(folder.File("secret")));
    }

    /// <summary>
    /// "old" ends at 09:30:00 and "fresh" one second later, either side of the limit at the host's
    /// starting time. An expiry of 0 means no expiry, so "lasting" stays despite its age.
    /// </summary>
    [Fact]
    public void Expired_files_go_at_the_next_start()
    {
        Keep("old", "", """{"ExpirationSeconds":3600,"LastAccessTimeUtc":"03/14/2026 08:30:00"}""");
        Keep("fresh", "", """{"ExpirationSeconds":3601,"LastAccessTimeUtc":"03/14/2026 08:30:00"}""");
        Keep("lasting", "", """{"ExpirationSeconds":0,"LastAccessTimeUtc":"03/14/2020 08:30:00"}""");
        Keep("damaged", "", "{");
        using var host = Start();
        host.Expect("damaged");
        host.Do(() => host.Stage.Get<WebAccess>().IsReachable = false);
        Provider(host);
        // The unreadable metadata goes, but the file it described stays, as the list below shows.
        host.Await(() => !File.Exists(Kept("damaged.vtm")));
        host.Dispose();
        Assert.Equal(["damaged", "fresh", "lasting"], Directory.GetFiles(Kept("")).Select(Path.GetFileName).Where(name => !name!.EndsWith(".vtm")).Order());
    }

    /// <summary>
    /// The entry has one second left when the first host starts at 09:30. Asking for its path
    /// restarts the 3601 seconds, so it lasts until 10:30:01 and survives the second host at 10:30,
    /// and likewise the third at 11:30.
    /// </summary>
    [Fact]
    public void Asking_for_the_path_of_a_file_puts_its_expiry_off()
    {
        Keep("cup", "", """{"ExpirationSeconds":3601,"LastAccessTimeUtc":"03/14/2026 08:30:00"}""");
        for (var hour = 0; hour < 3; hour++)
        {
            using var host = Start();
            // Set before the provider is made, since expired files are removed when it starts.
            host.SetNow(host.Now.AddHours(hour));
            host.Do(() => host.Stage.Get<WebAccess>().IsReachable = false);
            var provider = Provider(host);
            Assert.True(host.Do(() => provider.GetResourcePath("cup", out _)));
        }
    }

    /// <summary>
    /// The expired entry bears the service's current tag. The new text can arrive only if that tag
    /// is not sent, and the expired text must not be answered first.
    /// </summary>
    [Fact]
    public void An_expired_file_that_is_asked_for_at_the_start_is_downloaded_anew()
    {
        mirrors = $"\"{mirror.Url.TrimEnd('/')}\"";
        Keep("cup", "expired", $$"""{"ETag":"{{tag}}","ExpirationSeconds":1,"LastAccessTimeUtc":"03/14/2026 08:30:00"}""");
        using var host = Start();
        Ask(host, Provider(host), "cup");
        host.Await(() => answers.Count > 0);
        Assert.Equal(["the first edition"], answers);
    }

    /// <summary>
    /// Drives the CoordController directly, with one cache object serving as its store and as the
    /// scene component that carries its requests.
    /// </summary>
    [Fact]
    public void A_refresh_forgets_the_mirrors_until_the_service_has_named_them_again()
    {
        using var host = Start();
        var coord = host.Do(() =>
        {
            var json = new EngineJsonProvider();
            var cache = new SceneObject("Content").Add(new CacheController(json, ""));
            return new CoordController(new EngineWebRequestProvider(cache), new() { Link = service.Url + "api/v1/" }, cache, json, cache);
        });
        host.Await(() => coord.CDNs.Count == 2);
        mirrors = "\"http://moved\"";

        host.Do(coord.RefreshCDNs);
        // Checked before the test advances the host again, so the list is emptied by the call
        // itself and not by the service's answer.
        Assert.Empty(coord.CDNs);
        host.Await(() => coord.CDNs is ["http://moved"]);
    }

    /// <summary>
    /// An empty name gives the cache folder itself.
    /// </summary>
    string Kept(string name) => folder.File(Path.Join("tamlo_cache", name));

    /// <summary>
    /// Writes a stored entry as the cache lays it out: the content under its id and the metadata
    /// under the id with .vtm added.
    /// </summary>
    void Keep(string name, string content, string meta)
    {
        Directory.CreateDirectory(Kept(""));
        File.WriteAllText(Kept(name), content);
        File.WriteAllText(Kept(name + ".vtm"), meta);
    }
}
