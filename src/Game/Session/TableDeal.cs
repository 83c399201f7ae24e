using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>A prepared deal, as a table takes it up. Without placements no move is reported or interrupted.</summary>
public sealed record TableDeal(CoreGameController Controller, HintController Hints, IHintProvider HintProvider, MovePlacements? Placements = null);
