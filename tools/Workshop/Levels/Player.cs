namespace Corvane.Workshop.Levels;

/// <summary>
/// Plays as people do: without knowing the face-down cards, a few steps ahead, and without noticing every step there is.
/// </summary>
/// <param name="foresight">How many positions the player thinks through before acting.</param>
/// <param name="attention">The chance that a possible step is noticed at all.</param>
sealed class Player(int foresight, double attention, Taste taste)
{
    // The rank of a card just turned up must not affect the rating of the step that turns it.
    readonly Board board = new(taste with { King = 0 });
    readonly byte[] boards = new byte[foresight * 64 * Board.Packed];
    readonly PriorityQueue<int, int> thoughts = new();
    readonly HashSet<ulong> past = [], considered = [];

    /// <summary>Plays one game to its end and tells whether it was won.</summary>
    public bool Wins(Deal deal, Dice dice)
    {
        past.Clear();
        board.Start(deal);
        for (var wandering = 0; wandering < 12;)
        {
            past.Add(board.Hash);
            var before = board.Cost;
            var hasStock = board.Deals < 5;
            var best = Think(dice, hasStock ? before : int.MaxValue);
            if (best > 0)
            {
                board.Load(boards.AsSpan(best * Board.Packed, Board.Packed));
                wandering = board.Cost < before ? 0 : wandering + 1;
            }
            else if (hasStock)
                board.Play(Step.Deal);
            else
                return false;
            if (board.IsWon) return true;
        }
        return false;
    }

    /// <summary>Returns the best reachable position that costs less than the limit, or 0.</summary>
    int Think(Dice dice, int limit)
    {
        thoughts.Clear();
        considered.Clear();
        board.Save(boards);
        thoughts.Enqueue(0, 0);
        int best = 0, count = 1;
        Span<Step> steps = stackalloc Step[Board.MostSteps];
        for (var i = 0; i < foresight && thoughts.TryDequeue(out var thought, out _); i++)
        {
            board.Load(boards.AsSpan(thought * Board.Packed, Board.Packed));
            var unknown = board.Unknown;
            foreach (var step in steps[..board.Steps(steps)])
            {
                if (dice.NextDouble() >= attention || count == foresight * 64) continue;
                board.Play(step);
                if (!past.Contains(board.Hash) && considered.Add(board.Hash))
                {
                    if (board.Cost < limit)
                        (best, limit) = (count, board.Cost);
                    board.Save(boards.AsSpan(count * Board.Packed, Board.Packed));
                    // The card that was turned up is not known in advance, so the look-ahead ends there.
                    if (board.Unknown == unknown)
                        thoughts.Enqueue(count, board.Cost);
                    count++;
                }
                board.TakeBack(step);
            }
        }
        board.Load(boards);
        return best;
    }
}
