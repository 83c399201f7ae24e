namespace Corvane.Core;

/// <summary>The hash that names the entries of containers; the packing tool computes the same one.</summary>
public static class HashValue
{
    /// <summary>Bob Jenkins' lookup2 over the text's characters, each added where lookup2 takes a byte.</summary>
    public static uint Hash(string text)
    {
        uint a = 0x9E3779B9, b = a, c = 0;
        var rest = text.AsSpan();
        for (; rest.Length >= 12; rest = rest[12..])
        {
            a += Word(rest);
            b += Word(rest[4..]);
            c += Word(rest[8..]);
            Mix(ref a, ref b, ref c);
        }
        a += Word(rest);
        if (rest.Length > 4)
            b += Word(rest[4..]);
        // The length takes the lowest byte of the last word.
        c += (uint)text.Length;
        if (rest.Length > 8)
            c += Word(rest[8..]) << 8;
        Mix(ref a, ref b, ref c);
        return c;
    }

    static uint Word(ReadOnlySpan<char> units)
    {
        uint word = 0;
        for (var i = Math.Min(units.Length, 4) - 1; i >= 0; i--)
            word = (word << 8) + units[i];
        return word;
    }

    static void Mix(ref uint a, ref uint b, ref uint c)
    {
        a = (a - b - c) ^ (c >> 13);
        b = (b - c - a) ^ (a << 8);
        c = (c - a - b) ^ (b >> 13);
        a = (a - b - c) ^ (c >> 12);
        b = (b - c - a) ^ (a << 16);
        c = (c - a - b) ^ (b >> 5);
        a = (a - b - c) ^ (c >> 3);
        b = (b - c - a) ^ (a << 10);
        c = (c - a - b) ^ (b >> 15);
    }
}
