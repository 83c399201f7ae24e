namespace Corvane.LiveOps;

/// <summary>An event's award container, for whoever keeps the player's trophies.</summary>
/// <param name="QzrFilePath">Where the module's cache would hold it.</param>
/// <param name="UpdatedAt">The event's version stamp.</param>
/// <param name="PackId">The container's id.</param>
/// <param name="InPackPaths">For each award's id, the hash of its picture's name.</param>
public sealed record QzrLiveOpsPack(string QzrFilePath, string? UpdatedAt, int PackId, IReadOnlyDictionary<int, uint> InPackPaths);
