using Corvane.Game.Engine;
using Corvane.Game.Session;

namespace Corvane.Workshop.Play;

/// <summary>Skips to the last moves of a deal, so that it can be won or lost with the mouse in seconds.</summary>
public static class Endgame
{
    const int FirstTableau = 8, Runs = 8;
    const string Ranks = "A23456789TJQK";

    /// <summary>The piles from which two moves win; after the first the deal offers to finish itself.</summary>
    public static readonly string[] NearlyWon = ["KQJT987", "654", "32A"];

    /// <summary>The piles in which the four goes on a five, and then nothing moves.</summary>
    public static readonly string[] NearlyStuck = ["A2K4", "A2K", "33J", "46J", "689", "89", "T7", "T7", "Q5", "Q5"];

    /// <summary>Continues the present deal with these piles of spades, and with all other cards at home.</summary>
    public static void SkipTo(GamesManager games, string[] piles)
    {
        var game = games.Game!;
        var left = piles.SelectMany((pile, index) => Pack(pile, FirstTableau + index)).ToArray();
        var runsHome = Runs - left.Length / Ranks.Length;
        var save = GameSave.CreateFrom(game);
        save.Cards = [.. Enumerable.Range(0, runsHome).SelectMany(foundation => Pack(Ranks, foundation)), .. left];
        save.Stats = game.Stats with { JokersCount = 0, MovesCount = 90 };
        save.Result = GameResult.NoResult;
        save.Moves = [];
        save.AppliedScores = [];
        games.ContinueGameFromSaveIfPossible(save);
    }

    static IEnumerable<int> Pack(string pile, int column) => pile.Select((rank, place) =>
        new Card(CardSuit.Spades, CorvaneConst.Ranks[Ranks.IndexOf(rank)]) { ParentId = column, Place = place, IsOpened = true }.GetSerializedData());
}
