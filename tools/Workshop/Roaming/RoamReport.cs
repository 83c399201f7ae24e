namespace Corvane.Workshop.Roaming;

/// <summary>How one random player fared.</summary>
/// <param name="Seed">Reproduces the player.</param>
/// <param name="Steps">How many were taken, up to the finding if there is one.</param>
/// <param name="Counts">How often each thing was done or won, and in how many steps each window was on top.</param>
/// <param name="Finding">What went wrong, with the last steps before it; null when all was well.</param>
public sealed record RoamReport(int Seed, int Steps, IReadOnlyDictionary<string, int> Counts, string? Finding);
