namespace Corvane.LiveOps;

/// <summary>Something in the configuration that has an id and a version.</summary>
public abstract record LiveOpsConfigEntry
{
    public int id { get; init; }

    /// <summary>The version stamp.</summary>
    public string? updated_at { get; set; }
}

/// <summary>A pack that can be downloaded.</summary>
public record LiveOpsConfigResource : LiveOpsConfigEntry
{
    /// <summary>The path below the address of a content mirror.</summary>
    public string? url { get; init; }

    /// <summary>The size in bytes.</summary>
    public int size { get; init; }

    internal bool IsValid() => id >= 0 && ServerTime.IsVersion(updated_at);
}

/// <summary>A page of an event's tutorial, as the server can describe it.</summary>
public sealed record LiveOpsTutorialScreenMeta(string? description) : LiveOpsConfigEntry;
