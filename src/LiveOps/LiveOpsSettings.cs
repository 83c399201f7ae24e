using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The kinds of server that a build can be made for.</summary>
public enum LiveOpsConfigUrl
{
    ApiRelease,
    ApiDevelop,
    Local,
}

/// <summary>Where the module finds its server and how long it waits for it.</summary>
[ELog(Tag)]
public sealed record LiveOpsSettings
{
    public const string Tag = "[liveops]";

    public static bool IsLog => ELog.IsLog(Tag);

    public static string AppVersion => Stage.Current.Device.Version;

    /// <summary>The address of the event configuration.</summary>
    public string ConfigUrl { get; init; } = "";

    /// <summary>The address of the coordinator, which lists the content mirrors.</summary>
    public string CdnUrl { get; init; } = "";

    /// <summary>Seconds for a request of the configuration or of the coordinator; 0 for no limit.</summary>
    public int RequestTimeoutConfigs { get; init; }

    /// <summary>Seconds for the download of a pack.</summary>
    public int RequestTimeoutContent { get; init; } = 180;

    public int AppId { get; set; } = 100100;

    /// <summary>While true, popups don't mark what they show as seen, so that they can be filmed again and again.</summary>
    public bool IsScreenCasting { get; set; }

    /// <summary>This build talks only to the release server, whatever is written here.</summary>
    public LiveOpsConfigUrl TargetUrl
    {
        get => LiveOpsConfigUrl.ApiRelease;
        set => RequestedTargetUrl = value;
    }

    /// <summary>What was last written to <see cref="TargetUrl"/>.</summary>
    public LiveOpsConfigUrl RequestedTargetUrl { get; private set; }

    // The settings file can also hold the addresses and switches of test builds. This build keeps them and acts on none.

    public string DevUrl { get; init; } = "";

    public string LocalUrl { get; init; } = "com.vantrel.liveops/config.json";

    public string ApiDevConfigUrl { get; init; } = "";

    public string ApiDevCdnUrl { get; init; } = "";

    public bool IsDebugMenu { get; init; }

    public bool DebugAppVersion { get; init; }

    public long SecondsToAdd { get; init; }

    public bool IsTestingApi { get; init; }

    public bool DisableDebugErrors { get; init; }

    public bool UnloadUnusedAssetsInEditor { get; init; }

    /// <summary>Returns the path at which a build for <see cref="LiveOpsConfigUrl.Local"/> ships its configuration.</summary>
    public static string GetLocalUrl() => Path.Combine(Stage.Current.Host.AssetsFolder, "config.json");
}
