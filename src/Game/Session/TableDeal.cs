using Corvane.Game.Engine;

namespace Corvane.Game.Session;

/// <summary>A prepared deal, as a table takes it up.</summary>
public sealed record TableDeal(CoreGameController Controller, HintController Hints, IHintProvider HintProvider);
