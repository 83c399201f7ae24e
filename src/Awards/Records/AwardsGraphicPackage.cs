using Corvane.Core;

namespace Corvane.Awards;

/// <summary>How a package says its pictures are encoded. They are read as PVR textures either way.</summary>
public enum QzrTextureType
{
    Standard,
    ETC,
}

/// <summary>A container of award pictures, as the catalog describes it and the cabinet keeps it.</summary>
public sealed record AwardsGraphicPackage
{
    public int id { get; init; }

    public string? updated_at { get; init; }

    /// <summary>The file's path on a mirror.</summary>
    public string? url { get; init; }

    public int size { get; init; }

    public QzrTextureType in_pack_type { get; init; } = QzrTextureType.ETC;

    public List<AwardsGraphicPackageItem> awards { get; init; } = [];
}

/// <summary>The entry of a package that holds one award's picture.</summary>
public sealed record AwardsGraphicPackageItem
{
    /// <summary>The award's id.</summary>
    public string id { get; init; } = "";

    public string? name { get; init; }

    /// <summary>The entry's name hash; when none was given, that of <see cref="name"/>.</summary>
    public uint hash
    {
        get => field != 0 ? field : HashValue.Hash(name ?? "");
        init;
    }
}

/// <summary>A package whose container is already on this machine.</summary>
public sealed record AwardsManualQzrPackage(int id, string? updated_at, string qzr_path, List<AwardsGraphicPackageItem> awards)
{
    public AwardsGraphicPackage ToGraphicPackage() => new() { id = id, updated_at = updated_at, awards = [.. awards] };
}
