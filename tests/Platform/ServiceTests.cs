/*
 * Tests the services that talk to the device: support desk, crash reports, device utilities,
 * request headers and login. The constructor starts a stage on fake plug-ins, and each test makes
 * the service it needs on that stage. Calls going out are read from the fake's Calls or Given, and
 * answers coming in are sent through LumoDispatcherAndroid.OnMessage. The answers of the fake have
 * to be set before the call that asks for them.
 */
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Tests;

public sealed class ServiceTests : IDisposable
{
    readonly FakePlugins plugins = new();
    readonly HeadlessHost host;

    public ServiceTests() => host = plugins.Start();

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_support_desk_knows_the_player_and_is_asked_again_when_a_question_failed()
    {
        var desk = new LumoZendesk();
        host.Do(() =>
        {
            var groups = new LumoAbController();
            new LumoAppController().Initialize();
            groups.Initialize();
            // An exception among the answers is thrown by the fake, so the first question fails
            // inside Initialize.
            plugins.Answers["CheckTicketsInZendeskFromEngine"] = new InvalidOperationException("broken");
            Assert.Throws<InvalidOperationException>(() => desk.Initialize(groups));
            plugins.Answers.Remove("CheckTicketsInZendeskFromEngine");
            plugins.Calls.Clear();
            desk.RequestUnreadMessagesCount();
            desk.RequestUnreadMessagesCount();
            // The failed question doesn't count as pending, so the first request goes out. The
            // second finds that one unanswered and sends nothing.
            Assert.Single(plugins.Calls);

            foreach (var answer in new[] { "3", "-1", "many" }) LumoDispatcherAndroid.OnMessage("OnUnreadMessagesCount", answer);
            // "3" is taken over. "-1" and "many" are no valid counts and leave it as it was.
            Assert.Equal(3, desk.MessagesCount);

            LumoDispatcherAndroid.OnMessage("EABTestUpdated", """{"A":"A_on","B":"","C":"C_off"}""");
            desk.SetCustomParameter("360012974318", "a \"player\"");
            desk.ShowHelpCenter();
            // The empty group B is left out and the others are joined by a comma. The quotes in
            // the player's text arrive escaped, so the parameters stay valid JSON.
            Assert.Equal("""ShowHelpCenter({"360009076018":"A_on,C_off","360012974318":"a \"player\""})""", plugins.Calls[^1]);
        });
    }

    [Fact]
    public void An_error_is_reported_with_its_place_twice_at_most()
    {
        host.Expect(nameof(FormatException));
        host.Do(() => LumoCrashlytics.Start());
        // Three equal errors give two reports: the first as it is, the second marked [spam], the
        // third none. The warning after them isn't reported either.
        for (var i = 0; i < 3; i++) host.Do(() => host.Stage.Guard(() => throw new FormatException("no: number"), this));
        host.Do(() => host.Stage.Log.Warning("nothing to report"));
        host.Advance();

        var reports = plugins.Given.OfType<CrashReport>().ToList();
        // Only the text up to "number." is compared, whose 7 characters are added to its position.
        // The colon inside the error's own text must not cut it short.
        Assert.Equal(["FormatException : no: number.", "[spam] FormatException : no: number."],
            reports.Select(report => report.Message[..(report.Message.IndexOf("number.", StringComparison.Ordinal) + 7)]));
        var place = reports[0].Frames[0];
        // Compared by its start, since a lambda's method can belong to a type nested in the test
        // class.
        Assert.StartsWith(typeof(ServiceTests).FullName, place.Class, StringComparison.Ordinal);
        // .NET takes file and line from debug symbols, so this needs a build of the tests that has
        // them.
        Assert.Equal(("ServiceTests.cs", true), (place.File, place.Line > 0));
        Assert.Equal(typeof(Stage).FullName, reports[0].Frames[1].Class);
    }

    [Fact]
    public void Errors_without_a_place_are_told_apart_by_what_they_say()
    {
        host.Do(() => LumoCrashlytics.Start(errorAsNonFatal: true));
        host.Expect("no ");
        // All four come from the same line of code, so only the text can tell them apart. "no
        // card" is reported plainly, then as [spam], then no more, while "no table" counts for
        // itself.
        foreach (var text in new[] { "no card", "no table", "no card", "no card" }) host.Stage.Log.Error(text);
        host.Advance();
        Assert.Equal(["Exception : no card. ", "Exception : no table. ", "Exception : [spam] no card. "],
            plugins.Given.OfType<CrashReport>().Select(report => report.Message));
    }

    [Fact]
    public void The_device_is_asked_for_a_rating_its_status_bar_and_permission()
    {
        plugins.Answers["RateDialogShow"] = true;
        var answers = new List<string>();
        host.Do(() =>
        {
            var utils = new LumoUtilsAndroid();
            utils.RequestForNotificationsResult += granted => answers.Add($"{granted}");
            utils.RateDialogStateChanged += state => answers.Add($"{state}");
            utils.Initialize();
            // A second Initialize must not subscribe again, or the answers below would come twice.
            utils.Initialize();
            plugins.Calls.Clear();
            Assert.True(utils.ShowRateDialog(900));
            utils.StatusBar = StatusBarStyle.Light;
            utils.ShowStatusBar();
            utils.StatusBar = StatusBarStyle.Default;
            utils.SetActiveScreenToModule("Game_Screen", toLowerCase: true);
            LumoDispatcherAndroid.OnMessage("EPermissionRequestResult", """{"permission":"android.permission.CAMERA","result":true}""");
            LumoDispatcherAndroid.OnMessage("EPermissionRequestResult", """{"permission":"android.permission.POST_NOTIFICATIONS","result":true}""");
            LumoDispatcherAndroid.OnMessage("ERDialogStateChanged", """{"state":"Rated"}""");
            LumoDispatcherAndroid.OnMessage("ERDialogStateChanged", """{"state":"rated"}""");
        });
        // The list is exact, so a superfluous call to the device fails the test as well.
        Assert.Equal(["RateDialogShow({\"show_delay_ms\":900})", "SetStatusBarStyle(True)", "ShowStatusBar()", "SetStatusBarStyle(True)",
            "SetAppScreen(game_screen)"], plugins.Calls);
        // The camera's permission is no answer about notifications, and "Rated" differs in case
        // from the state that is known, so both are passed over.
        Assert.Equal(["True", "rated"], answers);
    }

    [Fact]
    public void The_content_service_learns_who_asks()
    {
        (plugins.Answers["GetEuid"], plugins.Answers["GetLumoAppId"]) = ("player", "app");
        // Screen size and memory are set before the provider is made, so the test holds whether it
        // reads them then or later.
        host.Resize(1080, 2340);
        host.Stage.Device.MemoryMegabytes = 4096;
        var headers = host.Do(() => new DefaultRequestsHeadersProvider(new LumoAppController(), new LocalizationListener(LocalizationController.Open("de"))));
        Assert.Equal(("app", "player", 4096, "1.0.0", "1080x2340", "de"),
            host.Do(() => (headers.EAID, headers.EUID, headers.RAM, headers.AppVersion, headers.ScreenResolution, headers.Locale)));
    }

    /// <summary>
    /// A login before Initialize and one behind the age gate fail at once, with codes -1 and -2.
    /// The third waits for the platform's message, which must not reach the two callers already
    /// answered.
    /// </summary>
    [Fact]
    public void Every_login_is_answered()
    {
        var answers = new List<string>();
        host.Do(() =>
        {
            var (login, young) = (new FbLogin(), new FbLogin());
            login.Login(Answer);
            young.Initialize(isRestrictedByAge: true);
            young.Login(Answer);
            login.Initialize(isRestrictedByAge: false);
            login.Login(Answer);
            LumoDispatcherAndroid.OnMessage("Facebook_LoginFinished", """{"id":"1","name":"Ann"}""");
            login.RequestUserData(Answer);
            LumoDispatcherAndroid.OnMessage("Facebook_UserDataFailed", """{"error":"offline","code":7}""");
            login.Logout();
        });
        Assert.Equal(["Failed -1 not initialized ", "Failed -2 age gate ", "Success 0  Ann", "Failed 7 offline "], answers);
        Assert.DoesNotContain("Facebook_Logout()", plugins.Calls);

        // Missing parts leave their spaces: a success has no message, hence two spaces before the
        // name, and a failure has no user, hence a space at the end.
        void Answer(FacebookResultType result, FbLoginError error, FbUserData? user) => answers.Add(FormattableString.Invariant($"{result} {error.Code} {error.Message} {user?.Name}"));
    }
}
