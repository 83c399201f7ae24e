using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>A prepared deal, as the table receives it. Without placements no move is reported or interrupted by an ad.</summary>
public sealed record TableDeal(CoreGameController Controller, HintController Hints, IHintProvider HintProvider, MovePlacements? Placements = null);
