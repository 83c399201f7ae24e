namespace Corvane.Game.Engine;

/// <summary>A card of a deal that is still to be laid out.</summary>
public readonly record struct CardDataModel(CardSuit CardSuit, CardRank CardRank);
