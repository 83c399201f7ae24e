using Corvane.Core;

namespace Corvane.Tournaments;

/// <summary>The servers that a <see cref="TournamentsServerLink"/> names.</summary>
public enum TournamentsServerTarget
{
    Develop,
    Release,
}

/// <summary>Where the tournament server is. Addresses have no slash at the end.</summary>
public sealed class TournamentsServerLink : BaseServerLink
{
    /// <summary>Only a note for whoever reads the settings: requests always go to <see cref="ReleaseUrl"/>.</summary>
    public TournamentsServerTarget Target { get; init; } = TournamentsServerTarget.Release;

    /// <summary>Empty when the game is to answer by itself.</summary>
    public string ReleaseUrl { get; set; } = "";

    public string DevelopUrl { get; init; } = "";

    /// <summary>Seconds for a whole request.</summary>
    public int RequestTimeout { get; init; } = 5;

    public override string ModuleName => TournamentsConstants.ModuleName;

    public override string GetLink() => ReleaseUrl;

    public override int GetTimeout() => RequestTimeout;

    public override IReadOnlyList<int>? GetRequestDelays() => null;
}
