using Corvane.Core;

namespace Corvane.Awards;

/// <summary>The codes of the module's failures.</summary>
public enum AwardsFallbackReason
{
    Package = 11001,
    Config = 11002,
    ParseConfig = 11003,
}

/// <summary>A package could not be downloaded or kept.</summary>
public sealed record AwardsPackageFallbackData : ServerFallbackData
{
    public AwardsPackageFallbackData() => Code = (int)AwardsFallbackReason.Package;

    public int Id { get; init; }
}

/// <summary>The coordinator or the catalog gave no answer.</summary>
public sealed record AwardsConfigFallbackData : ServerFallbackData
{
    public AwardsConfigFallbackData() => Code = (int)AwardsFallbackReason.Config;
}

/// <summary>The answer of the coordinator or the catalog could not be read.</summary>
public sealed record AwardsParseConfigFallback : ExceptionFallbackData
{
    public AwardsParseConfigFallback(Exception exception) : base(exception) => Code = (int)AwardsFallbackReason.ParseConfig;
}
