using Corvane.Core;

namespace Corvane.Tournaments;

/// <summary>The module's own registry, in which window controllers without a template find their services.</summary>
public sealed class TournamentsContext : ModuleContext<TournamentsContext>;
