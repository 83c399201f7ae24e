namespace Corvane.Awards;

/// <summary>The two installations of the awards service.</summary>
public enum Target
{
    ReleaseApi,
    DevelopApi,
}

/// <summary>The module's configuration; <c>assets/Configs/Awards.json</c> holds the game's.</summary>
public sealed record AwardsManagerSettings
{
    /// <summary>The tabs of a new player.</summary>
    public ActiveOptions Options { get; init; }

    /// <summary>The app's id with the maker's services, which is part of each cup's id.</summary>
    public int EAID { get; init; }

    /// <summary>The same id for iOS. No desktop reads it.</summary>
    public int EAIDIos { get; init; }

    /// <summary>Seconds for a request to the coordinator or the catalog.</summary>
    public int ConfigsTimeOut { get; init; } = 10;

    /// <summary>Seconds for the download of a package.</summary>
    public int ContentsTimeOut { get; init; } = 600;

    /// <summary>Seconds before each retry of a failed request.</summary>
    public IReadOnlyList<int> RequestDelays { get; init; } = [30, 60, 120, 300];

    /// <summary>The address of the awards service, ending in a slash.</summary>
    public string Link { get; init; } = "";

    /// <summary>The address of the service's test host. Like the two settings below, it is a note for developers: the game always asks <see cref="Link"/>.</summary>
    public string DevelopLink { get; init; } = "";

    public Target Target { get; init; }

    /// <summary>A shorter schedule of retries, in seconds.</summary>
    public IReadOnlyList<int> RequestDelaysEditor { get; init; } = [5, 5, 5, 5];

    /// <summary>Reserved for cups that come in a package, as <see cref="AwardsManagerData.ChallengesAsPackageLegend"/> is.</summary>
    public bool UseChallengesAsPackage { get; init; }

    /// <summary>Whether the player can swipe between the tabs.</summary>
    public bool EnabledSwipes { get; init; }

    public AwardsManagerLocalGraphicCatalog Catalog { get; init; } = new();

    /// <summary>Whether a bar without progress shows a dot at its start.</summary>
    public bool ShowProgressOnZero { get; init; } = true;

    /// <summary>Whether new awards are counted.</summary>
    public bool ShowNewAwardsBadges { get; init; }

    /// <summary>The catalog's address, to which the ids of awards are appended.</summary>
    public string GetConfigUrl() => Link + "api/v1/awards?id=";

    /// <summary>The coordinator's address.</summary>
    public string GetCdnUrl() => Link + "api/coord";
}
