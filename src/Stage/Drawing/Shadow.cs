namespace Corvane.Stages;

/// <summary>A soft shadow: how far it spreads, how far it falls, and its colour.</summary>
public sealed record Shadow(float Blur, float Drop, Color Color);
