using Corvane.Stages;

namespace Corvane.Game.Adapters;

/// <summary>The colours of a results screen.</summary>
/// <param name="Light">The ground where it is lit: an event's top colour.</param>
/// <param name="Ground">The ground at the window's edges: an event's bottom colour.</param>
/// <param name="Shadow">The shadow of the board picture; null for the ground's colour.</param>
/// <param name="Panel">The panels and the second button; null for a translucent black.</param>
public sealed record ResultsColors(Color Light, Color Ground, Color? Shadow = null, Color? Panel = null);
