namespace Corvane.Workshop.Levels;

/// <summary>A step of play: some cards from one pile to another, or ten cards from the stock.</summary>
readonly record struct Step(byte From, byte To, byte Count)
{
    public static readonly Step Deal = new(0, 0, 0);
    public bool IsDeal => Count == 0;

    /// <summary>Three characters: the pile taken from, the pile laid on, and the number of cards in hexadecimal.</summary>
    public override string ToString() => IsDeal ? "deal" : $"{From}{To}{Count:x}";
}

/// <summary>The weights of the search's heuristic; lower sums are better.</summary>
sealed record Taste(
    int Join, int LongJoin, int OtherSuit, int Break, int Rise, int King, int Empty, int Home, int[] Hidden);

/// <summary>
/// The table as the searcher sees it: bytes only, with sums kept for every prefix of a pile, so that taking cards off costs nothing.
/// </summary>
sealed class Board(Taste taste)
{
    public const int Piles = 10, Packed = 128, MostSteps = Piles * (Piles + 1);
    const int Shift = 7;

    readonly byte[] cards = new byte[Piles << Shift];
    readonly byte[] runs = new byte[Piles << Shift];
    readonly int[] costs = new int[Piles << Shift];
    readonly ulong[] hashes = new ulong[Piles << Shift];
    readonly int[] length = new int[Piles], hidden = new int[Piles];
    readonly int[] pileCost = new int[Piles];
    readonly ulong[] pileHash = new ulong[Piles];
    byte[] deal = [];

    int fromLength, fromHidden, toLength, toHidden, home, oldHome, oldCost;
    int fromCost, toCost;
    ulong oldHash, fromHash, toHash;

    /// <summary>The heuristic cost of the position.</summary>
    public int Cost { get; private set; }

    /// <summary>Tells positions apart; once the stock is empty, the order of the piles no longer counts.</summary>
    public ulong Hash { get; private set; }

    public int Deals { get; private set; }

    public bool IsWon => home == 8;

    /// <summary>Whether the stock has cards and every pile too. The game itself is less strict; a solution that is strict always holds.</summary>
    public bool CanDeal => Deals < 5 && length.AsSpan().IndexOf(0) < 0;

    /// <summary>How many cards on the table lie face down.</summary>
    public int Unknown => hidden.Sum();

    /// <summary>Lays out a new deal: piles of six and five, the last card of each face up.</summary>
    public void Start(Deal newDeal)
    {
        deal = newDeal.Cards;
        Deals = home = 0;
        var next = 0;
        for (var pile = 0; pile < Piles; pile++)
        {
            length[pile] = pile < 4 ? 6 : 5;
            hidden[pile] = length[pile] - 1;
            deal.AsSpan(next, length[pile]).CopyTo(cards.AsSpan(pile << Shift));
            next += length[pile];
        }
        Measure();
    }

    /// <summary>Writes the position into 128 bytes.</summary>
    public void Save(Span<byte> packed)
    {
        var next = 22;
        packed[0] = (byte)Deals;
        packed[1] = (byte)home;
        for (var pile = 0; pile < Piles; pile++)
        {
            packed[2 + pile] = (byte)length[pile];
            packed[12 + pile] = (byte)hidden[pile];
            cards.AsSpan(pile << Shift, length[pile]).CopyTo(packed[next..]);
            next += length[pile];
        }
    }

    public void Load(ReadOnlySpan<byte> packed)
    {
        var next = 22;
        Deals = packed[0];
        home = packed[1];
        for (var pile = 0; pile < Piles; pile++)
        {
            length[pile] = packed[2 + pile];
            hidden[pile] = packed[12 + pile];
            packed.Slice(next, length[pile]).CopyTo(cards.AsSpan(pile << Shift));
            next += length[pile];
        }
        Measure();
    }

    /// <summary>Lists the steps worth trying, without the deal.</summary>
    public int Steps(Span<Step> steps)
    {
        var count = 0;
        var empty = length.AsSpan().IndexOf(0);
        for (var from = 0; from < Piles; from++)
        {
            var run = Run(from);
            if (run == 0) continue;
            var top = Top(from) & 15;
            for (var to = 0; to < Piles; to++)
            {
                // The one card of the run that fits there decides how many cards go.
                var size = (Top(to) & 15) - top;
                if (size >= 1 && size <= run && to != from && length[to] > 0)
                    steps[count++] = new Step((byte)from, (byte)to, (byte)size);
            }
            if (empty >= 0 && run < length[from])
                steps[count++] = new Step((byte)from, (byte)empty, (byte)run);
        }
        return count;
    }

    /// <summary>Plays a step. Only the last one can be taken back.</summary>
    public void Play(Step step)
    {
        if (step.IsDeal)
        {
            for (var pile = 0; pile < Piles; pile++)
                Push(pile, deal[54 + Deals * 10 + pile]);
            Deals++;
            for (var pile = 0; pile < Piles; pile++)
                SendHome(pile);
            Measure();
            return;
        }
        int from = step.From, to = step.To;
        (fromLength, fromHidden, toLength, toHidden) = (length[from], hidden[from], length[to], hidden[to]);
        (oldHome, oldCost, oldHash) = (home, Cost, Hash);
        (fromCost, toCost, fromHash, toHash) = (pileCost[from], pileCost[to], pileHash[from], pileHash[to]);

        var first = (from << Shift) + length[from] - step.Count;
        for (var i = 0; i < step.Count; i++)
            Push(to, cards[first + i]);
        length[from] -= step.Count;
        Uncover(from);
        SendHome(to);
        Sum(from);
        Sum(to);
        Cost += pileCost[from] + pileCost[to] - fromCost - toCost - (home - oldHome) * taste.Home;
        Hash += pileHash[from] + pileHash[to] - fromHash - toHash;
    }

    /// <summary>Takes back the step just played, which was no deal.</summary>
    public void TakeBack(Step step)
    {
        int from = step.From, to = step.To;
        // The cards themselves still lie where they were, beyond the shortened piles.
        (length[from], hidden[from], length[to], hidden[to]) = (fromLength, fromHidden, toLength, toHidden);
        (home, Cost, Hash) = (oldHome, oldCost, oldHash);
        (pileCost[from], pileCost[to], pileHash[from], pileHash[to]) = (fromCost, toCost, fromHash, toHash);
    }

    int Run(int pile) => length[pile] == 0 ? 0 : runs[(pile << Shift) + length[pile] - 1];
    int Top(int pile) => length[pile] == 0 ? 0 : cards[(pile << Shift) + length[pile] - 1];

    void SendHome(int pile)
    {
        if (Run(pile) < 13) return;
        length[pile] -= 13;
        home++;
        Uncover(pile);
    }

    void Uncover(int pile)
    {
        if (length[pile] == 0 || hidden[pile] < length[pile]) return;
        hidden[pile]--;
        length[pile]--;
        Push(pile, cards[(pile << Shift) + length[pile]]);
    }

    void Push(int pile, byte card)
    {
        var at = (pile << Shift) + length[pile]++;
        var below = at - 1;
        cards[at] = card;
        var rank = card & 15;
        if (length[pile] == 1)
        {
            hashes[at] = Mix(card);
            costs[at] = rank == 13 ? -taste.King : 0;
            runs[at] = 1;
            return;
        }
        hashes[at] = Mix(hashes[below] + card);
        if (length[pile] - 1 == hidden[pile])
        {
            costs[at] = 0;
            runs[at] = 1;
        }
        else if (cards[below] == card + 1)
        {
            runs[at] = (byte)(runs[below] + 1);
            costs[at] = costs[below] - taste.Join - taste.LongJoin * runs[below];
        }
        else
        {
            runs[at] = 1;
            var lower = cards[below] & 15;
            costs[at] = costs[below] + (lower == rank + 1
                ? -taste.OtherSuit
                : taste.Break + (rank >= lower ? taste.Rise : 0));
        }
    }

    void Measure()
    {
        Cost = -home * taste.Home;
        Hash = (ulong)Deals;
        for (var pile = 0; pile < Piles; pile++)
        {
            var count = length[pile];
            length[pile] = 0;
            while (length[pile] < count)
                Push(pile, cards[(pile << Shift) + length[pile]]);
            Sum(pile);
            Cost += pileCost[pile];
            Hash += pileHash[pile];
        }
    }

    void Sum(int pile)
    {
        var top = (pile << Shift) + length[pile] - 1;
        var order = Deals < 5 ? (ulong)pile << 40 : 0;
        pileCost[pile] = length[pile] == 0 ? -taste.Empty : costs[top] + taste.Hidden[hidden[pile]];
        pileHash[pile] = length[pile] == 0 ? 0 : Mix(hashes[top] + ((ulong)hidden[pile] << 32) + order);
    }

    static ulong Mix(ulong x)
    {
        x = (x ^ (x >> 29)) * 0xBF58476D1CE4E5B9;
        return x ^ (x >> 32);
    }
}
