using System.Runtime.InteropServices;

namespace Corvane.Workshop.Levels;

/// <summary>
/// Finds a way to win a deal, with all its cards in view. Between two deals from the stock it follows the most promising
/// positions step by step, and takes those over into the next stretch that look best with the ten new cards on them.
/// </summary>
sealed class Solver(int width, Taste taste)
{
    const int MostSteps = 10 * 11;

    readonly record struct Node(int Parent, Step Step);

    readonly record struct Candidate(int Cost, int Parent, Step Step, ulong Hash);

    /// <summary>Positions of one stretch, with the node that led to each.</summary>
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
    readonly List<Candidate> candidates = [], dealt = [];
    Layer layer = new(width), next = new(width);
    readonly Layer pool = new(4 * width);
    int[] order = [], buckets = [];

    /// <summary>The steps that win the deal, or null when the search ran dry.</summary>
    public Step[]? Solve(Deal deal)
    {
        nodes.Clear();
        board.Start(deal);
        board.Save(layer[0]);
        layer.Nodes[0] = Add(-1, Step.Deal);
        layer.Count = 1;
        for (var deals = 0; layer.Count > 0; deals++)
            if (Stretch(deals == 5) is { } last)
                return Way(last);
        return null;
    }

    int Add(int parent, Step step)
    {
        nodes.Add(new Node(parent, step));
        return nodes.Count - 1;
    }

    Step[] Way(int node)
    {
        var steps = new List<Step>();
        for (; nodes[node].Parent >= 0; node = nodes[node].Parent)
            steps.Add(nodes[node].Step);
        steps.Reverse();
        return [.. steps];
    }

    int? Stretch(bool isLast)
    {
        seen.Clear();
        dealt.Clear();
        pool.Count = 0;
        var best = int.MaxValue;
        Span<Step> steps = stackalloc Step[MostSteps];
        for (int depth = 0, idle = 0; layer.Count > 0 && idle < (isLast ? 60 : 12) && depth < 400; depth++, idle++)
        {
            candidates.Clear();
            for (var i = 0; i < layer.Count; i++)
            {
                board.Load(layer[i]);
                if (isLast && board.Cost < best)
                    (best, idle) = (board.Cost, 0);
                var count = board.Steps(steps);
                foreach (var step in steps[..count])
                {
                    board.Play(step);
                    if (board.IsWon)
                        return Add(layer.Nodes[i], step);
                    if (!seen.Contains(board.Hash))
                        candidates.Add(new Candidate(board.Cost, i, step, board.Hash));
                    board.TakeBack(step);
                }
                if (isLast || !board.CanDeal)
                    continue;
                board.Play(Step.Deal);
                if (board.IsWon)
                    return Add(layer.Nodes[i], Step.Deal);
                if (board.Cost < best)
                    (best, idle) = (board.Cost, 0);
                Keep(layer[i], layer.Nodes[i]);
            }
            Follow();
        }
        if (isLast)
        {
            layer.Count = 0;
            return null;
        }
        Trim(width);
        for (layer.Count = 0; layer.Count < dealt.Count; layer.Count++)
        {
            board.Load(pool[dealt[layer.Count].Parent]);
            board.Play(Step.Deal);
            board.Save(layer[layer.Count]);
            layer.Nodes[layer.Count] = Add(pool.Nodes[dealt[layer.Count].Parent], Step.Deal);
        }
        return null;
    }

    /// <summary>Remembers a position from which dealing looks good: the board shows it with the new cards.</summary>
    void Keep(ReadOnlySpan<byte> before, int node)
    {
        if (pool.Count == 4 * width)
            Trim(width);
        before.CopyTo(pool[pool.Count]);
        pool.Nodes[pool.Count] = node;
        dealt.Add(new Candidate(board.Cost, pool.Count++, Step.Deal, board.Hash));
    }

    void Trim(int count)
    {
        dealt.Sort((a, b) => a.Cost != b.Cost ? a.Cost.CompareTo(b.Cost) : a.Parent.CompareTo(b.Parent));
        if (dealt.Count > count)
            dealt.RemoveRange(count, dealt.Count - count);
        // Move the survivors to the front, in their old order so that none is overwritten.
        var places = dealt.Select((candidate, i) => (candidate.Parent, i)).Order().ToArray();
        pool.Count = 0;
        foreach (var (place, i) in places)
        {
            pool[place].CopyTo(pool[pool.Count]);
            pool.Nodes[pool.Count] = pool.Nodes[place];
            dealt[i] = dealt[i] with { Parent = pool.Count++ };
        }
    }

    /// <summary>Makes the next layer of the cheapest candidates not seen before.</summary>
    void Follow()
    {
        SortCandidates();
        next.Count = 0;
        var all = CollectionsMarshal.AsSpan(candidates);
        for (var i = 0; i < all.Length && next.Count < width; i++)
        {
            ref var candidate = ref all[order[i]];
            if (!seen.Add(candidate.Hash))
                continue;
            board.Load(layer[candidate.Parent]);
            board.Play(candidate.Step);
            board.Save(next[next.Count]);
            next.Nodes[next.Count++] = Add(layer.Nodes[candidate.Parent], candidate.Step);
        }
        (layer, next) = (next, layer);
    }

    void SortCandidates()
    {
        var all = CollectionsMarshal.AsSpan(candidates);
        if (order.Length < all.Length)
            order = new int[all.Length * 2];
        int low = int.MaxValue, high = int.MinValue;
        foreach (ref var candidate in all)
            (low, high) = (Math.Min(low, candidate.Cost), Math.Max(high, candidate.Cost));
        if (all.Length == 0)
            return;
        if (buckets.Length < high - low + 2)
            buckets = new int[high - low + 2];
        Array.Clear(buckets);
        foreach (ref var candidate in all)
            buckets[candidate.Cost - low + 1]++;
        for (var i = 1; i < buckets.Length; i++)
            buckets[i] += buckets[i - 1];
        for (var i = 0; i < all.Length; i++)
            order[buckets[all[i].Cost - low]++] = i;
    }
}
