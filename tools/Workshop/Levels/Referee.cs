/*
 * Rebuilds the table from a level's text and replays the steps on it, giving up at the first one
 * not allowed. The end of each list is the top of its pile or stock. IsRun both permits a move and
 * spots a finished run.
 */
namespace Corvane.Workshop.Levels;

/// <summary>
/// Plays a solution from the level's own text, by the rules as a person would write them down, and shares no code with the search.
/// </summary>
static class Referee
{
    sealed record Card(int Rank, char Suit)
    {
        /// <summary>
        /// Counts in the record's equality, so cards are compared by kind only while all are still
        /// closed.
        /// </summary>
        public bool IsOpen { get; set; }
    }

    /// <summary>Whether every step is allowed and all eight runs are home after the last one.</summary>
    public static bool Approves(string level, IEnumerable<Step> solution)
    {
        // The last token is pushed last and so dealt first; "1" stands for ten, at index 9.
        var stock = new Stack<Card>(level.Split(',').Select(token => new Card("a234567891jdk".IndexOf(token[0]) + 1, token[1])));
        var suits = stock.Select(card => card.Suit).Distinct().Count();
        // With two suits, each of the 26 kinds must occur four times.
        if (stock.Count != 104 || stock.CountBy(card => card).Any(kind => kind.Value != 8 / suits)) return false;
        var piles = Enumerable.Range(0, 10).Select(pile => Enumerable.Range(0, pile < 4 ? 6 : 5).Select(_ => stock.Pop()).ToList()).ToList();
        piles.ForEach(pile => pile[^1].IsOpen = true);
        var home = 0;
        foreach (var step in solution)
        {
            if (step.IsDeal)
            {
                if (stock.Count == 0 || piles.Exists(pile => pile.Count == 0)) return false;
                foreach (var pile in piles)
                    pile.Add(stock.Pop());
            }
            else
            {
                var (from, to) = (piles[step.From], piles[step.To]);
                // IsRun goes first, since it rejects counts for which the index from the end would
                // fail. The target's suit does not matter.
                if (from == to || !IsRun(from, step.Count) || to.Count > 0 && to[^1].Rank != from[^step.Count].Rank + 1) return false;
                to.AddRange(from[^step.Count..]);
                from.RemoveRange(from.Count - step.Count, step.Count);
            }
            foreach (var pile in piles)
            {
                // Dealt cards arrive closed and must be opened before IsRun can count them.
                if (pile.Count > 0)
                    pile[^1].IsOpen = true;
                // Thirteen falling ranks can only be king to ace.
                if (!IsRun(pile, 13)) continue;
                home++;
                pile.RemoveRange(pile.Count - 13, 13);
                if (pile.Count > 0)
                    pile[^1].IsOpen = true;
            }
        }
        return home == 8 && piles.TrueForAll(pile => pile.Count == 0);
    }

    static bool IsRun(List<Card> pile, int count)
    {
        if (count < 1 || count > pile.Count) return false;
        var run = pile[^count..];
        return run.TrueForAll(card => card.IsOpen)
            && run.Zip(run.Skip(1)).All(pair => pair.First.Suit == pair.Second.Suit && pair.First.Rank == pair.Second.Rank + 1);
    }
}
