using System.Runtime.InteropServices;

namespace Corvane.Game.Engine;

/// <summary>
/// Looks for the fewest moves that turn up a card or complete a run. Without a stock nothing else changes a deal for good,
/// so the deal is over when there is no such way, and only then.
/// </summary>
sealed class ProgressSearch
{
    /// <summary>How many moves each half of the search tries at once: a millisecond or two. Nearly every search ends within them.</summary>
    const int MovesAtOnce = 5_000;

    /// <summary>Where a half gives up, after about a second. The few that take longer may take minutes.</summary>
    const int MostMoves = 2_000_000;

    /// <summary>The numbers of an empty pile, and of one that has only face-down cards left.</summary>
    const int Empty = 0, Closed = 1;

    readonly ColumnRuleProvider rules;

    /// <summary>The face-up cards, each once. The first stands for none: the top of an empty pile.</summary>
    readonly List<CardModel> cards = [default];

    /// <summary>Whether the second card may be laid on the first.</summary>
    readonly bool[,] fits;

    /// <summary>All piles that came about so far. Each is one card on another pile of the list.</summary>
    readonly List<Pile> piles = [default, default];
    readonly Dictionary<(int Below, int Card), int> numbers = [];

    /// <summary>The piles of the columns as they lie.</summary>
    readonly int[] start;

    int moves;
    volatile int mostMoves = MovesAtOnce;

    /// <summary>Reads the columns and searches for a moment; if that decides nothing, a worker thread goes on.</summary>
    public ProgressSearch(IReadOnlyList<ICardsColumn> tableaux, ColumnRuleProvider rules)
    {
        this.rules = rules;
        start = [.. tableaux.Select(Read)];
        fits = new bool[cards.Count, cards.Count];
        for (var top = 0; top < cards.Count; top++)
        {
            var column = new ColumnModel(0, ColumnType.Tableau, top == 0 ? [] : [cards[top]]);
            for (var card = 1; card < cards.Count; card++)
                fits[top, card] = rules.CanMove(column, cards[card]);
        }
        Run();
        if (IsDeadEnd || Way != null) return;
        mostMoves = MostMoves;
        Completion = SearchOn();
    }

    /// <summary>The rest of the search. The result may be read when it has completed.</summary>
    public Task Completion { get; } = Task.CompletedTask;

    /// <summary>Whether there is certainly no way. Without this and a way, the search has given up.</summary>
    public bool IsDeadEnd { get; private set; }

    /// <summary>The first move of a shortest way.</summary>
    public Step? Way { get; private set; }

    bool IsExhausted => moves >= mostMoves;

    /// <summary>Gives up, for the position has changed.</summary>
    public void Stop() => mostMoves = 0;

    /// <summary>Ends on the stage's own queue, so that nobody finds the search unfinished and finished in one frame.</summary>
    async Task SearchOn() =>
        await Task.Run(Run).ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding);

    void Run() => IsDeadEnd = !CouldProgress() || !FindWay();

    /// <summary>
    /// Collects all piles that could come about if each move left the old ones where they were. When none of these moves is progress, no real one can be.
    /// That settles nearly every dead end, most of them at once.
    /// </summary>
    bool CouldProgress()
    {
        moves = 0;
        var found = new HashSet<int>(start);
        var open = new Queue<int>(found);
        var tops = cards.Select(_ => new List<int>()).ToArray();
        var runs = cards.Select(_ => new List<(int Pile, int Count)>()).ToArray();
        while (open.TryDequeue(out var pile))
        {
            var top = piles[pile].Card;
            tops[top].Add(pile);
            for (int count = 1, lowest = pile; count <= piles[pile].Run; count++, lowest = piles[lowest].Below)
            {
                var card = piles[lowest].Card;
                runs[card].Add((pile, count));
                for (var other = 0; other < cards.Count; other++)
                {
                    if (!fits[other, card]) continue;
                    foreach (var target in tops[other])
                        if (Combine(pile, count, target)) return true;
                }
            }
            for (var card = 1; card < cards.Count; card++)
            {
                if (!fits[top, card]) continue;
                foreach (var (source, count) in runs[card])
                    if (Combine(source, count, pile)) return true;
            }
        }
        return false;

        bool Combine(int source, int count, int target)
        {
            var progresses = Move(source, count, target, out var left, out var joined);
            if (found.Add(left)) open.Enqueue(left);
            if (found.Add(joined)) open.Enqueue(joined);
            return progresses || IsExhausted;
        }
    }

    /// <summary>Examines the positions that can be reached, the nearest first; false when there are no more and none has a way.</summary>
    bool FindWay()
    {
        moves = 0;
        var positions = new PositionList(start.Length);
        positions.Add(start, default);
        Span<int> position = stackalloc int[start.Length], next = stackalloc int[start.Length];
        for (var index = 0; index < positions.Count; index++)
        {
            positions[index].CopyTo(position);
            for (var source = 0; source < position.Length; source++)
            {
                for (var target = 0; target < position.Length; target++)
                {
                    if (target == source || IsTwin(position, source) || IsTwin(position, target)) continue;
                    var lowest = position[source];
                    for (var count = 1; count <= piles[position[source]].Run; count++, lowest = piles[lowest].Below)
                    {
                        if (!fits[piles[position[target]].Card, piles[lowest].Card]) continue;
                        var first = index > 0 ? positions.GetFirst(index) : new(start.IndexOf(position[source]), start.IndexOf(position[target]), count);
                        if (Move(position[source], count, position[target], out var left, out var joined))
                        {
                            Way = first;
                            return true;
                        }
                        if (IsExhausted) return true;
                        position.CopyTo(next);
                        next[source] = left;
                        next[target] = joined;
                        positions.Add(next, first);
                    }
                }
            }
        }
        return false;

        // Of equal piles one is enough.
        static bool IsTwin(ReadOnlySpan<int> position, int place) => place > 0 && position[place] == position[place - 1];
    }

    /// <summary>Moves cards from the top of one pile to another; true when that turns up a card or completes a run.</summary>
    bool Move(int source, int count, int target, out int left, out int joined)
    {
        moves++;
        (left, joined) = Take(source, count, target);
        return left == Closed || piles[joined].Stack >= CorvaneConst.Ranks.Length;
    }

    (int Left, int Joined) Take(int source, int count, int target)
    {
        if (count == 0) return (source, target);
        var (left, joined) = Take(piles[source].Below, count - 1, target);
        return (left, Lay(piles[source].Card, joined));
    }

    int Read(ICardsColumn tableau)
    {
        var pile = Empty;
        foreach (var card in tableau.Cards)
        {
            if (card.IsOpened && !cards.Contains(card.Model)) cards.Add(card.Model);
            pile = card.IsOpened ? Lay(cards.IndexOf(card.Model), pile) : Closed;
        }
        return pile;
    }

    /// <summary>Returns the pile that a card makes of another.</summary>
    int Lay(int card, int below)
    {
        if (numbers.TryGetValue((below, card), out var number)) return number;
        var (lower, upper) = (cards[piles[below].Card], cards[card]);
        var joins = piles[below].Stack > 0 && rules.AreCardsStackable(lower, upper);
        // A joker never moves with other cards, but it can complete a run.
        var run = joins && lower.IsJoker == upper.IsJoker ? piles[below].Run : 0;
        piles.Add(new(below, card, run + 1, joins ? piles[below].Stack + 1 : 1));
        return numbers[(below, card)] = piles.Count - 1;
    }

    /// <summary>So many cards from one column to another, both by their index.</summary>
    public readonly record struct Step(int Source, int Target, int Count);

    /// <summary>A card on another pile, how many cards up to it move as one, and how many lie in order.</summary>
    readonly record struct Pile(int Below, int Card, int Run, int Stack);

    /// <summary>
    /// The positions that were reached, each once and with the first step that led there. A position is the sorted numbers of its piles,
    /// because the order of the columns doesn't matter. All lie in one list: a million arrays would keep the garbage collector busy.
    /// </summary>
    sealed class PositionList : IEqualityComparer<int>
    {
        readonly int columns;
        readonly List<int> piles = [];
        readonly List<Step> firsts = [];
        readonly HashSet<int> known;

        public PositionList(int columns)
        {
            this.columns = columns;
            known = new(this);
        }

        public int Count => firsts.Count;

        public Span<int> this[int index] => CollectionsMarshal.AsSpan(piles).Slice(index * columns, columns);

        public Step GetFirst(int index) => firsts[index];

        public void Add(ReadOnlySpan<int> position, Step first)
        {
            piles.AddRange(position);
            this[Count].Sort();
            if (known.Add(Count)) firsts.Add(first);
            else piles.RemoveRange(piles.Count - columns, columns);
        }

        public bool Equals(int one, int other) => this[one].SequenceEqual(this[other]);

        public int GetHashCode(int index)
        {
            var hash = new HashCode();
            hash.AddBytes(MemoryMarshal.AsBytes(this[index]));
            return hash.ToHashCode();
        }
    }
}
