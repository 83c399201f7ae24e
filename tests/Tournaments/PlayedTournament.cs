using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Corvane.Awards;
using Corvane.Core;
using Corvane.Game.Adapters;
using Corvane.Game.App;
using Corvane.Game.Menus;
using Corvane.Game.Shell;
using Corvane.LocalServer;
using Corvane.Stages;
using Corvane.Tournaments;
using Corvane.Ui;

namespace Corvane.Tests;

/// <summary>The whole game at its menu with tournaments switched on, and a tournament server that outlives the game's restarts.</summary>
sealed class PlayedTournament : TimeProvider, ILocalService, IDisposable
{
    const string ShippedKey = "k7d2m9x4q1w8e5r3";

    readonly TempFolder serverFolder = new(), userFolder = new();
    readonly TournamentService service;
    readonly bool hasEvents;

    public PlayedTournament(
        bool overHttp = false, string key = ShippedKey, Func<ServiceRequest, Reply, Reply>? spoil = null, Action<ShippedContent>? content = null,
        bool hasEvents = true)
    {
        this.hasEvents = hasEvents;
        service = new(this, new(serverFolder.Path), key);
        Loopback = overHttp ? new(this) : null;
        Spoil = spoil ?? ((_, reply) => reply);
        Host = new(1280, 800, userFolder: userFolder.Path);
        Start([], content);
    }

    public HeadlessHost Host { get; private set; }

    /// <summary>Where the server keeps a file for each player.</summary>
    public string ServerFolder => serverFolder.Path;

    /// <summary>The real listener in front of the server; without one, requests are answered within the frame.</summary>
    public LoopbackServer? Loopback { get; }

    /// <summary>Changes a reply before it is sent.</summary>
    public Func<ServiceRequest, Reply, Reply> Spoil { get; set; }

    /// <summary>How far the server's clock is ahead of the device's.</summary>
    public TimeSpan ServerAhead { get; set; }

    /// <summary>Every request so far, with the status of its reply.</summary>
    public List<(ServiceRequest Request, int Status)> Requests { get; } = [];

    public TournamentsWrapper Wrapper => Host.Get<TournamentsWrapper>();

    public TournamentsController Controller => Wrapper.TournamentsController;

    public TournamentEvent Tournament => Controller.CurrentTournament!;

    public List<AwardEvent> Medals => Host.Do(Host.Get<CorvaneAwardsManager>().AwardsManager.Cabinet.GetCollectedEventAwards);

    public LeaderboardList List => Host.Find<LeaderboardList>()!;

    /// <summary>The module's analytics events, each as its name and its own values.</summary>
    public List<string> Events => [.. Host.SentEvents()
        .Where(sent => sent.Name.StartsWith("tournaments_"))
        .Select(sent => $"{sent.Name} {string.Join(' ', sent.Values.Skip(2).Select(value => value.Value))}".Trim())];

    /// <summary>Returns a change to the JSON replies for the paths that end like this.</summary>
    public static Func<ServiceRequest, Reply, Reply> Editing(string pathEnd, Action<JsonObject> edit) => (request, reply) =>
    {
        if (reply.Body == null || !request.Path.EndsWith(pathEnd) || JsonNode.Parse(reply.Body) is not JsonObject body) return reply;
        edit(body);
        return reply with { Body = JsonSerializer.SerializeToUtf8Bytes(body) };
    };

    /// <summary>Ends the program and starts it again at the same time of day.</summary>
    public void Restart(params string[] options)
    {
        var now = Host.Now;
        Host.Dispose();
        Host = new(1280, 800, userFolder: userFolder.Path);
        Host.SetNow(now);
        Start(options, null);
    }

    /// <summary>Waits for something that depends on the server.</summary>
    public void Until(Func<bool> condition)
    {
        if (Loopback != null) Host.Await(condition);
        else Host.Until(condition);
    }

    public void WaitForTournament() => Until(() => Controller.CurrentTournament != null);

    /// <summary>Reports finished games.</summary>
    public void Report(params IEnumerable<int> scores)
    {
        foreach (var score in scores) Host.Do(() => Host.Get<TournamentsAppStateSender>().LevelCompleted(score));
    }

    /// <summary>Reports finished games, and waits until the server has counted them.</summary>
    public void Finish(params IEnumerable<int> scores)
    {
        Report(scores);
        Until(() => !Tournament.WaitingForUpdate);
    }

    /// <summary>Plays the calibration games, closes their popup, and reports further games. The tutorial counts as seen.</summary>
    public void Place(params IEnumerable<int> scores)
    {
        WaitForTournament();
        Host.Do(() => Host.Get<IDataProvider>().SetValue("TournamentsTutorialShown", true));
        Finish(1, 2);
        Close<TournamentsCalibrationFinishedPopUpVc>();
        Finish(scores);
    }

    /// <summary>Opens the leaderboards, and waits until their list is at rest.</summary>
    public void OpenLeaderboards()
    {
        Assert.True(Host.Do(Wrapper.OpenCurrentTournament));
        Host.WaitFor<TournamentsLeaderboardsScreenController>();
        Host.Until(() => !List.IsAnimating);
    }

    /// <summary>Waits for a window, presses Escape, and waits until it has gone.</summary>
    public void Close<TWindow>() where TWindow : class, IWindowController
    {
        var window = Host.WaitFor<TWindow>();
        Host.Type(Key.Escape);
        Host.Until(() => !window.IsShown && !window.IsHiding);
    }

    /// <summary>Lets the tournament end, and the time pass within which the game looks at it again.</summary>
    public void PassTheEnd() => Host.Sleep(TimeSpan.FromSeconds(Host.Do(() => Tournament.SecondsLeft) + 121));

    /// <summary>Waits until another tournament than this one runs.</summary>
    public void WaitForTheOneAfter(string id)
    {
        // The banner holds the next one back while it goes.
        Host.Advance(1.5);
        Until(() => Controller.HasActiveAndVisibleTournament && Tournament.Id != id);
    }

    /// <summary>The bodies of the results that the server has accepted.</summary>
    public string AcceptedResults()
    {
        lock (Requests) return string.Concat(Requests.Where(sent => sent is ({ Method: "POST" }, 200)).Select(sent => Encoding.UTF8.GetString(sent.Request.Body)));
    }

    public override DateTimeOffset GetUtcNow() => Host.Now + ServerAhead;

    public Reply Answer(ServiceRequest request)
    {
        var reply = Spoil(request, service.Answer(request));
        lock (Requests) Requests.Add((request, reply.Status));
        return reply;
    }

    public void Dispose()
    {
        Loopback?.Dispose();
        Host.Dispose();
        serverFolder.Dispose();
        userFolder.Dispose();
    }

    void Start(string[] options, Action<ShippedContent>? changeContent)
    {
        Host.Device.Options = StartOptions.Parse(options);
        if (!hasEvents) Host.Stage.Get<WebAccess>().Addresses["events"] = LoopbackServer.Absent;
        Host.Do(() =>
        {
            var server = new TournamentsServerLink { RequestTimeout = (int)RealTime.Patience.TotalSeconds };
            var root = CorvaneApp.Create(Host.Stage, new PluginAnalytics(), server);
            server.ReleaseUrl = Loopback?.Url ?? Host.Get<ShippedWeb>().Serve("tested", this);
            Host.Stage.Get<WebAccess>().IsReachable = true;
            QuickStart.AtMenu(root);
        });
        Host.Until(() => Host.Get<TournamentsWrapper>() != null);
        changeContent?.Invoke(Host.Get<ShippedContent>());
        Host.WaitFor<MainScreenViewController>();
    }
}
