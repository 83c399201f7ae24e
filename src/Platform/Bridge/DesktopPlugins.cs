using System.Text.Json.Nodes;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>The settings of <see cref="DesktopPlugins"/>, from <c>assets/Configs/Plugins.json</c>.</summary>
public sealed record PluginAnswers
{
    /// <summary>Whether the player has agreed to the terms. The game waits for that.</summary>
    public bool Consent { get; init; } = true;

    /// <summary>Whether the game may show reminders.</summary>
    public bool Notifications { get; init; } = true;

    /// <summary>Whether the services that ship with the game can be reached; false shows the game as it is offline.</summary>
    public bool Online { get; init; } = true;

    /// <summary>Minutes of absence after which the player's return begins a new session.</summary>
    public int SessionMinutes { get; init; } = 30;

    /// <summary>The player's groups by the names of the tests. The command line can add others.</summary>
    public Dictionary<string, string> TestGroups { get; init; } = [];
}

/// <summary>
/// Stands in for the maker's mobile plug-ins on a desktop, without a network or an account.
/// Methods that aren't listed here do nothing and return false, 0 or null, so there are no ads.
/// </summary>
public sealed class DesktopPlugins : Component, IPlugins, IPluginClass
{
    const string LinkScheme = "vantrelcorvanespider://";

    readonly PluginAnswers answers = ResourcesLoader.LoadAsset<PluginAnswers>("Configs/Plugins") ?? new();
    JavaMessageHandler? app;
    EventFile? events;
    DateTimeOffset seenAt;

    Preferences Kept => Stage.Preferences;

    /// <summary>This object serves every plug-in class, since no method name has two meanings among them.</summary>
    public IPluginClass Open(string className) => this;

    public object? Call(string method, params object?[] arguments) => method switch
    {
        "GetModuleVersion" => "4.5.0",
        "GetLocale" => Stage.Device.Language,
        "GetDensity" or "NativeGetDeviceScale" => 1,
        // A window can always be reshaped.
        "getInt" when arguments is ["accelerometer_rotation"] => 1,
        "HasConsent" => answers.Consent,
        "GetAbTestGroup" => GetTestGroups().GetValueOrDefault((string)arguments[0]!),
        "GetEuid" or "GetLumoAppId" or "GetInstallationId" => Keep(method, () => Guid.NewGuid().ToString()),
        "GetInstallDate" => long.TryParse(Keep(method, () => $"{Stage.Host.Now.ToUnixTimeMilliseconds()}"), out var milliseconds) ? milliseconds : -1,
        "GetCurrentSessionId" => Kept.GetNumber(KeyOf("Session")),
        "GetAvailableDiskMemoryBytes" => Stage.Device.FreeDiskBytes,
        "GetSharedPrefString" => Kept.GetText(KeyOf((string)arguments[0]!)),
        "SetSharedPrefString" => Do(() => Kept.SetText(KeyOf((string)arguments[0]!), (string)arguments[1]!)),
        "GetDeepLink" => GetLink(),
        "ClearDeepLink" => Do(() => Stage.Device.Options = Stage.Device.Options with { Link = "" }),
        "AnalyticsSendEvent" => Do(() => Write((string)arguments[0]!, (string)arguments[1]!)),
        "SendEventWithConsentParams" => Do(() => Write((string)arguments[0]!, "{}")),
        "LogEngineException" => Do(() => Write("crash_report", new JsonObject { ["message"] = ((CrashReport)arguments[0]!).Message }.ToJsonString())),

        "EngineInit" => Do(() => app = (JavaMessageHandler)arguments[1]!),
        "ConfigInit" => Tell("EConfigReceived", new() { ["config"] = ReadRemoteValues() }),
        "LifecycleInit" => BeginSession(),
        // Consent starts the game, so it is delivered after the session message, which the game needs by then.
        "SubscribeOnConsentChanges" => Tell("EConsent", new() { ["consent"] = answers.Consent }),
        "AbTestInit" => Tell("EABTestUpdated", new(GetTestGroups().Select(group => KeyValuePair.Create(group.Key, (JsonNode?)group.Value)))),
        "RequestNotificationPermission" =>
            Tell("EPermissionRequestResult", new() { ["permission"] = "android.permission.POST_NOTIFICATIONS", ["result"] = answers.Notifications }),
        "ShowHelpCenter" => Stage.Host.Open(MakerLinks.Current.Help),
        "ShowUserTickets" => Stage.Host.Open(MakerLinks.Current.Messages),
        "ShowPrivacySettings" => Stage.Host.Open(MakerLinks.Current.PrivacySettings),
        "ShowPrivacyPolicy" => Stage.Host.Open(MakerLinks.Current.PrivacyPolicy),
        "ShowTerms" => Stage.Host.Open(MakerLinks.Current.Terms),
        "AdsInit" => Tell("EASdkInitialized"),
        _ => null,
    };

    protected override void OnCreated() => seenAt = Stage.Host.Now;

    protected override void OnUpdate()
    {
        if (Stage.IsAttended) SeePlayer();
    }

    protected override void OnPauseChanged(bool paused)
    {
        Tell("ELApplicationStateChanged", new() { ["state"] = paused ? "background" : "foreground" });
        if (paused) TellSession(LumoSessionState.may_stop);
        else if (!SeePlayer()) TellSession(LumoSessionState.merged);
    }

    protected override void OnQuit() => events?.Finish();

    static string KeyOf(string name) => "Plugins." + name;

    static object? Do(Action act)
    {
        act();
        return null;
    }

    object? Tell(string message, JsonObject? data = null) => Do(() => app?.OnMessage(message, data?.ToJsonString() ?? ""));

    /// <summary>Notes that the player is here. After a long absence that begins a new session; returns whether it did.</summary>
    bool SeePlayer()
    {
        var absence = Stage.Host.Now - seenAt;
        seenAt = Stage.Host.Now;
        if (absence < TimeSpan.FromMinutes(answers.SessionMinutes)) return false;
        TellSession(LumoSessionState.stopped);
        BeginSession();
        return true;
    }

    object? BeginSession()
    {
        Kept.SetNumber(KeyOf("Session"), Kept.GetNumber(KeyOf("Session")) + 1);
        return TellSession(LumoSessionState.started);
    }

    object? TellSession(LumoSessionState state) =>
        Tell("ELSessionStateChanged", new() { ["state"] = $"{state}", ["id"] = Kept.GetNumber(KeyOf("Session")) });

    /// <summary>Returns a stored value, generating it on first use.</summary>
    string Keep(string name, Func<string> make)
    {
        if (!Kept.Has(KeyOf(name))) Kept.SetText(KeyOf(name), make());
        return Kept.GetText(KeyOf(name));
    }

    Dictionary<string, string> GetTestGroups()
    {
        var groups = new Dictionary<string, string>(answers.TestGroups);
        foreach (var (test, group) in Stage.Device.Options.TestGroups) groups[test] = group;
        return groups;
    }

    string GetLink()
    {
        var link = Stage.Device.Options.Link;
        if (link.Length == 0 || link.StartsWith(LinkScheme, StringComparison.Ordinal)) return link;
        Stage.Log.Warning($"An address on the command line is ignored: links to the game begin with {LinkScheme}, a server's with http:// or https://.");
        return "";
    }

    string ReadRemoteValues()
    {
        var file = Stage.Device.Options.RemoteFile is { Length: > 0 } chosen ? chosen : "Configs/RemoteValues";
        var values = ResourcesLoader.LoadAsset<string>(file);
        if (values == null) Stage.Log.Warning($"There is no {file}; all remote values are the usual ones.");
        return values ?? "";
    }

    void Write(string eventId, string json)
    {
        events ??= new(Path.Combine(Stage.Host.UserFolder, "events.jsonl"), Stage);
        events.Add(Stage.Host.Now, eventId, json);
    }
}
