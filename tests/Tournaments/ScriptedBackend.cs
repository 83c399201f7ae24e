/*
 * Puts a TournamentsManager on a backend that the test plays by hand, so that order, time and
 * failure of the answers are under its control. The class passes itself to the manager as web
 * provider, app state sender and test-group provider. A request goes through Note into Open and
 * stays there until Answer takes it out and runs its callback inside Host.Do, where the manager
 * reacts and may add new requests. What the manager raises ends up in Told and Restored. Restart
 * swaps the manager but keeps Host, Store and settings, so only stored state outlives it.
 */
using System.Text;
using Corvane.Core;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Tournaments;

namespace Corvane.Tests;

/// <summary>A <see cref="TournamentsManager"/> whose requests wait until the test answers them. The device's clock starts at 5100.</summary>
sealed class ScriptedBackend : IWebRequestProvider, ITournamentsAppStateSender, ILumoAbProvider, IDisposable
{
    /// <summary>
    /// The device clock of 5100 lies between these two dates, so a tournament answered with this
    /// body is under way at the start.
    /// </summary>
    public const string Running = """{"id":"a","start_date":4000,"end_date":6000}""";

    readonly TournamentsSettings settings;

    /// <summary>
    /// The optional function gets the loaded settings and returns the ones to use. They are read
    /// once, so a later Restart works with the same settings.
    /// </summary>
    public ScriptedBackend(Func<TournamentsSettings, TournamentsSettings>? change = null)
    {
        settings = (change ?? (shipped => shipped))(TournamentsSettings.Load());
        Host.SetNow(DateTimeOffset.FromUnixTimeSeconds(5100));
        Manager = Restart();
    }

    /// <summary>
    /// Handlers are dropped, so a test that changes AuthUserInfo gives the manager no notice of it.
    /// </summary>
    public event Action? OnAuthenticated { add { } remove { } }

    public event Action<int, IReadOnlyDictionary<string, string>?>? OnLevelCompleted;

    public HeadlessHost Host { get; } = new();

    public MemoryStore Store { get; } = new();

    public TournamentsManager Manager { get; private set; }

    /// <summary>The requests that have no answer yet.</summary>
    public List<Asked> Open { get; } = [];

    /// <summary>What the manager has raised.</summary>
    public List<string> Told { get; } = [];

    public List<AchievementsInfoResponseData> Restored { get; } = [];

    public string? Group { get; set; }

    public bool IsAuthenticated => AuthUserInfo != null;

    /// <summary>
    /// Setting null signs the player out, because IsAuthenticated is derived from this property.
    /// </summary>
    public AuthUserInfo? AuthUserInfo { get; set; } = new("T");

    /// <summary>Makes a new manager over the same store, as a new start of the program does.</summary>
    public TournamentsManager Restart()
    {
        // The old manager's handler must go, or Finish would reach both managers. Its open
        // requests go too, so that Answer cannot call back into a manager that has been replaced.
        OnLevelCompleted = null;
        Open.Clear();
        var services = new BackendServices(new TournamentsServerLink(), settings, this, new BinarySerializer(), new LibraryJsonProvider(), this, Store);
        var made = Host.Do(() => new TournamentsManager(services, new SceneObject("Host").Add(new Group()), this));
        made.OnTournamentUpdated += (reported, isUpdated) =>
        {
            Told.Add($"tournament {reported?.id ?? "none"}");
            // Takes the place of the resource download: a reported tournament is confirmed at
            // once, with the same isUpdated, before the event returns.
            if (reported != null) made.OnTournamentResourcesDownloaded(isUpdated);
        };
        made.OnTournamentFinished += result => Told.Add($"finished {result.id}");
        made.OnUserChanged += () => Told.Add("user changed");
        made.OnAchievementsRestored += medals =>
        {
            Told.Add("restored");
            Restored.AddRange(medals);
        };
        return Manager = made;
    }

    public void StartSession() => Host.Do(Manager.OnSessionStarted);

    /// <summary>Starts the first session, and answers the account.</summary>
    public void SignIn(long? time = 5000)
    {
        StartSession();
        Answer("/account", """{"username":"Ann"}""", time);
    }

    /// <summary>
    /// The score goes to whoever subscribed to OnLevelCompleted; without a subscriber nothing
    /// happens.
    /// </summary>
    public void Finish(int score) => Host.Do(() => OnLevelCompleted?.Invoke(score, null));

    /// <summary>Answers the oldest open request for a path and returns it; without a body it fails.</summary>
    public Asked Answer(string path, string? body, long? time = null)
    {
        // Note appends, so the first match is the oldest. If none matches, the exception lists the
        // paths that are open.
        var asked = Open.Find(open => open.Path == path) ?? throw new InvalidOperationException($"{path} is not among {string.Join(' ', Open.Select(open => open.Path))}");
        // Taken out before the callback runs, so that a request the callback makes for the same
        // path is the one left in Open.
        Open.Remove(asked);
        var headers = time == null ? [] : new Dictionary<string, string> { ["X-Lumo-Timestamp"] = $"{time}" };
        // Only a null body means failure; an empty string is a successful answer of zero bytes.
        Host.Do(() => asked.Callback(new(body != null, headers, Encoding.UTF8.GetBytes(body ?? ""))));
        return asked;
    }

    public bool IsAsked(string path) => Open.Exists(open => open.Path == path);

    public string? GetGroup(string test) => Group;

    public void PlayLevelRequested(SceneObject button) => throw new NotSupportedException();

    public WebRequest? Get(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback,
        float? firstByteDownloadedTimeOutSeconds, float? downloadedBytesChangedTimeoutSeconds) => Note("GET", url, headers, null, callback);

    public WebRequest? Post(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data, Action<WebRequestResponse> callback, bool? useGzipCompression) =>
        Note("POST", url, headers, data, callback);

    public WebRequest? Put(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, byte[]? data, Action<WebRequestResponse> callback, bool? useGzipCompression) =>
        Note("PUT", url, headers, data, callback);

    public WebRequest? Head(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback) => throw new NotSupportedException();

    public WebRequest? Delete(string url, int timeOut, IReadOnlyDictionary<string, string>? headers, Action<WebRequestResponse> callback) => throw new NotSupportedException();

    public void Abort(long requestId) => throw new NotSupportedException();

    public void AbortAll() => throw new NotSupportedException();

    public void Dispose() => Host.Dispose();

    WebRequest? Note(string method, string path, IReadOnlyDictionary<string, string>? headers, byte[]? body, Action<WebRequestResponse> callback)
    {
        Open.Add(new(method, path, headers!, Encoding.UTF8.GetString(body ?? []), callback));
        // The caller gets no request handle; the stored callback is the only way back to it.
        return null;
    }

    public sealed record Asked(string Method, string Path, IReadOnlyDictionary<string, string> Headers, string Body, Action<WebRequestResponse> Callback);
}
