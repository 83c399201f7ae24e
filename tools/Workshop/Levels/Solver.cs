using System.Runtime.InteropServices;

namespace Corvane.Workshop.Levels;

/// <summary>
/// Finds a way to win a deal, with all its cards in view. Between two deals from the stock it follows the most promising
/// positions step by step, and takes those over into the next stretch that look best with the ten new cards on them.
/// </summary>
/// <param name="width">How many positions it follows at a time.</param>
sealed class Solver(int width, Taste taste)
{
    readonly record struct Node(int Parent, Step Step);

    readonly record struct Candidate(int Cost, int Parent, Step Step, ulong Hash);

    readonly record struct Dealt(int Cost, int Node, byte[] Before);

    /// <summary>The positions followed at the moment, with the node that led to each.</summary>
    sealed class Layer(int capacity)
    {
        readonly byte[] boards = new byte[capacity * Board.Packed];
        public readonly int[] Nodes = new int[capacity];
        public int Count;
        public Span<byte> this[int i] => boards.AsSpan(i * Board.Packed, Board.Packed);
    }

    readonly Board board = new(taste);
    readonly List<Node> nodes = [];
    readonly HashSet<ulong> seen = [];
    readonly List<Candidate> candidates = [];
    readonly List<long> order = [];
    readonly List<Dealt> dealt = [];
    Layer layer = new(width), next = new(width);

    /// <summary>Returns the steps that win the deal, or null when the search finds none.</summary>
    public Step[]? Solve(Deal deal)
    {
        nodes.Clear();
        layer.Count = next.Count = 0;
        board.Start(deal);
        Follow(layer, -1, Step.Deal);
        for (var deals = 0; layer.Count > 0; deals++)
            if (SearchStretch(isLast: deals == 5) is { } winner) return WayTo(winner);
        return null;
    }

    /// <summary>Takes the board as it is into a layer.</summary>
    void Follow(Layer to, int parent, Step step)
    {
        board.Save(to[to.Count]);
        to.Nodes[to.Count++] = Add(parent, step);
    }

    int Add(int parent, Step step)
    {
        nodes.Add(new Node(parent, step));
        return nodes.Count - 1;
    }

    Step[] WayTo(int node)
    {
        var steps = new List<Step>();
        for (; nodes[node].Parent >= 0; node = nodes[node].Parent)
            steps.Add(nodes[node].Step);
        steps.Reverse();
        return [.. steps];
    }

    /// <summary>Plays on until the next deal or, after the last one, to the end; returns the node that won.</summary>
    int? SearchStretch(bool isLast)
    {
        seen.Clear();
        dealt.Clear();
        var (best, worstDealt) = (int.MaxValue, int.MaxValue);
        Span<Step> steps = stackalloc Step[Board.MostSteps];
        for (int depth = 0, idle = 0; layer.Count > 0 && idle < (isLast ? 60 : 12) && depth < 400; depth++, idle++)
        {
            candidates.Clear();
            for (var i = 0; i < layer.Count; i++)
            {
                board.Load(layer[i]);
                if (isLast && board.Cost < best)
                    (best, idle) = (board.Cost, 0);
                foreach (var step in steps[..board.Steps(steps)])
                {
                    board.Play(step);
                    if (board.IsWon) return Add(layer.Nodes[i], step);
                    if (!seen.Contains(board.Hash))
                        candidates.Add(new Candidate(board.Cost, i, step, board.Hash));
                    board.TakeBack(step);
                }
                if (isLast || !board.CanDeal) continue;
                board.Play(Step.Deal);
                if (board.IsWon) return Add(layer.Nodes[i], Step.Deal);
                if (board.Cost < best)
                    (best, idle) = (board.Cost, 0);
                if (board.Cost >= worstDealt) continue;
                dealt.Add(new Dealt(board.Cost, layer.Nodes[i], layer[i].ToArray()));
                if (dealt.Count == 4 * width)
                    worstDealt = KeepBestDealt();
            }
            FollowBest();
        }
        KeepBestDealt();
        layer.Count = 0;
        foreach (var (_, node, before) in dealt)
        {
            board.Load(before);
            board.Play(Step.Deal);
            Follow(layer, node, Step.Deal);
        }
        return null;
    }

    int KeepBestDealt()
    {
        dealt.Sort((a, b) => (a.Cost, a.Node).CompareTo((b.Cost, b.Node)));
        if (dealt.Count > width)
            dealt.RemoveRange(width, dealt.Count - width);
        return dealt.Count > 0 ? dealt[^1].Cost : int.MaxValue;
    }

    /// <summary>Makes the next layer of the cheapest candidates not seen before.</summary>
    void FollowBest()
    {
        order.Clear();
        for (var i = 0; i < candidates.Count; i++)
            order.Add((long)candidates[i].Cost << 32 | (uint)i);
        CollectionsMarshal.AsSpan(order).Sort();

        next.Count = 0;
        for (var i = 0; i < order.Count && next.Count < width; i++)
        {
            var candidate = candidates[(int)order[i]];
            if (!seen.Add(candidate.Hash)) continue;
            board.Load(layer[candidate.Parent]);
            board.Play(candidate.Step);
            Follow(next, layer.Nodes[candidate.Parent], candidate.Step);
        }
        (layer, next) = (next, layer);
    }
}
