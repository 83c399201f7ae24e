namespace Corvane.Awards;

/// <summary>The module's configuration; <c>assets/Configs/Awards.json</c> holds the game's.</summary>
public sealed record AwardsManagerSettings
{
    /// <summary>The tabs of a new player.</summary>
    public ActiveOptions Options { get; init; }

    /// <summary>The app's id with the maker's services, which is part of each cup's id.</summary>
    public int EAID { get; init; }

    /// <summary>Seconds for a request to the coordinator or the catalog.</summary>
    public int ConfigsTimeOut { get; init; } = 10;

    /// <summary>Seconds for the download of a package.</summary>
    public int ContentsTimeOut { get; init; } = 600;

    /// <summary>Seconds before each retry of a failed request.</summary>
    public IReadOnlyList<int> RequestDelays { get; init; } = [30, 60, 120, 300];

    /// <summary>The address of the awards service, ending in a slash.</summary>
    public string Link { get; init; } = "";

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
