namespace Corvane.Game.Engine;

/// <summary>Encodes positions as bytes, so that the hint searches can recognise visited ones.</summary>
static class PositionKey
{
    const int FirstCode = 101;
    const int OpenedOffset = 75;

    /// <summary>One byte for a card and the way it lies; never 0, which ends a column.</summary>
    public static byte GetCode(CardModel card)
    {
        var rank = card.IsJoker ? CorvaneConst.Ranks.Length : CorvaneConst.GetRankIndex(card.Rank);
        return (byte)(FirstCode + rank * CorvaneConst.Suits.Length + CorvaneConst.Suits.IndexOf(card.Suit) + (card.IsOpened ? OpenedOffset : 0));
    }
}

/// <summary>The positions that were visited in a deal.</summary>
sealed class PositionSet
{
    readonly HashSet<byte[]> keys = new(new KeyComparer());
    readonly HashSet<byte[]>.AlternateLookup<ReadOnlySpan<byte>> lookup;

    public PositionSet() => lookup = keys.GetAlternateLookup<ReadOnlySpan<byte>>();

    public bool Contains(ReadOnlySpan<byte> key) => lookup.Contains(key);

    public void Add(byte[] key) => keys.Add(key);

    public void Remove(ReadOnlySpan<byte> key) => lookup.Remove(key);

    sealed class KeyComparer : IEqualityComparer<byte[]>, IAlternateEqualityComparer<ReadOnlySpan<byte>, byte[]>
    {
        public bool Equals(byte[]? x, byte[]? y) => x.AsSpan().SequenceEqual(y);

        public bool Equals(ReadOnlySpan<byte> alternate, byte[] other) => alternate.SequenceEqual(other);

        public int GetHashCode(byte[] key) => GetHashCode(key.AsSpan());

        public int GetHashCode(ReadOnlySpan<byte> key)
        {
            var hash = new HashCode();
            hash.AddBytes(key);
            return hash.ToHashCode();
        }

        public byte[] Create(ReadOnlySpan<byte> key) => key.ToArray();
    }
}
