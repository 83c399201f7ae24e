using System.Text.Json;
using Corvane.Core;

namespace Corvane.Awards;

/// <summary>The catalog's answer: the packages that hold the awards asked for.</summary>
sealed record AwardsGraphicCatalog
{
    public bool success { get; init; }

    /// <summary>The packages, still to be read: a bad one must not cost the others.</summary>
    public List<JsonElement>? content { get; init; } = [];

    public List<string>? errors { get; init; }

    /// <summary>Returns the packages that hold all that the client reads.</summary>
    public List<AwardsGraphicPackage> ReadPackages(IJsonProvider json) =>
    [
        .. (content ?? [])
            .Select(entry => json.TryFromJson<AwardsGraphicPackage>(entry.GetRawText(), out var package, out _) ? package : null)
            .OfType<AwardsGraphicPackage>()
            .Where(package => package.awards?.TrueForAll(item => item != null) == true),
    ];
}
