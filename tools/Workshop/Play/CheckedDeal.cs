using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;

namespace Corvane.Workshop.Play;

/// <summary>How a deal ended.</summary>
/// <param name="IsWon">Whether all cards went home.</param>
/// <param name="Progress">How many did, from 0 to 1.</param>
/// <param name="Moves">The moves of the player.</param>
public readonly record struct DealResult(bool IsWon, float Progress, int Moves);

/// <summary>
/// Plays a deal to its end by the game's own hints, through a save, and all the way back. It fails where a card is lost,
/// where the save doesn't come back as it was, or where undo leaves anything behind.
/// </summary>
public static class CheckedDeal
{
    const int MovesBeforeSave = 40;

    static readonly LibraryJsonProvider Json = new();

    public static DealResult Play(SuitsMode suitsMode, int seed)
    {
        var deal = HeadlessDeal.Shuffled(suitsMode, seed);
        var opening = (int[])deal.Game.Cards.Clone();
        var moves = 0;
        while (!deal.IsWon && deal.PlayHint())
        {
            var cards = deal.Game.ColumnProvider.GetColumns().Sum(column => column.CardsCount);
            Demand(cards == opening.Length, $"{cards} cards on the table");
            if (++moves == MovesBeforeSave)
                deal = Reload(deal);
        }
        var result = new DealResult(deal.IsWon, deal.Game.Progress, moves);

        while (deal.Undo())
        {
        }
        Demand(opening.AsSpan().SequenceEqual(deal.Game.Cards), "other cards than at the opening");
        Demand(deal.Score.TotalScore == 0, $"a score of {deal.Score.TotalScore}");
        Demand(deal.Game is { AppliedScores: [], CardsIndexesWithScore: [] }, "points that nothing can take back");
        return result;

        void Demand(bool holds, string problem)
        {
            if (!holds) throw new InvalidOperationException($"Deal {seed} of {suitsMode} has {problem} after {moves} moves.");
        }
    }

    /// <summary>Goes on from the saved text, which must save as the same text again.</summary>
    static HeadlessDeal Reload(HeadlessDeal deal)
    {
        var text = Json.ToJson(GameSave.CreateFrom(deal.Game));
        var game = new GameBuilder().FromSave(Json.FromJson<GameSave>(text)).Create();
        var reloaded = new HeadlessDeal(game, new ShuffledDeck(deal.Game.SuitsMode, 0));
        return Json.ToJson(GameSave.CreateFrom(game)) == text
            ? reloaded
            : throw new InvalidOperationException($"A deal changes by being saved: {text}");
    }
}
