using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tournaments;

/// <summary>The module's settings, as "Configs/TournamentsSettings" holds them.</summary>
public sealed record TournamentsSettings
{
    /// <summary>Begins the module's lines in the log.</summary>
    public const string Tag = "[tournaments]";

    /// <summary>The app's own version.</summary>
    public static string AppVersion => Stage.Current.Device.Version;

    public string AppId { get; init; } = "100100";

    /// <summary>The key that requests are signed with; the server must hold the same one.</summary>
    public string HashPrefix { get; init; } = "";

    /// <summary>The A/B test whose group is sent with every request, or "".</summary>
    public string AbTest { get; init; } = "";

    /// <summary>The content id of the bundle that describes a tournament's screens.</summary>
    public string DefaultBundleDataName { get; init; } = "";

    /// <summary>The content id of the bundle with a tournament's texts.</summary>
    public string DefaultBundleLocalizationName { get; init; } = "";

    /// <summary>For how many days after the end a player without a medal is still told of it.</summary>
    public int NextTimePopUpSkipInDays { get; init; } = 2;

    /// <summary>Pictures for medals that come without one.</summary>
    public AwardInfo[] CustomAwards { get; init; } = [];

    public static TournamentsSettings Load() =>
        ResourcesLoader.LoadAsset<TournamentsSettings>(ResourcesLoader.ConfigsFolderName + nameof(TournamentsSettings)) ?? new();

    /// <summary>Returns the content id of the first custom picture for a medal on a leaderboard, or null.</summary>
    public string? GetAwardSpriteByType(TournamentTrophyType awardType, string? shortName) =>
        CustomAwards.FirstOrDefault(award => award.type == awardType && award.leaderboardType == shortName)?.resourceId;
}

/// <summary>The content id of the picture for one kind of medal on one leaderboard.</summary>
public sealed record AwardInfo(string resourceId, TournamentTrophyType type, string leaderboardType);
