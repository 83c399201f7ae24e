using System.Buffers.Binary;

namespace Corvane.Core;

/// <summary>
/// Unpacks square blocks in the format ASTC. A block has up to four parts, each with two colours, and a grid of weights
/// that is stretched over its pixels. A weight says how many 64ths of a pixel are the second colour.
/// </summary>
static class AstcDecoder
{
    /// <summary>Shown for colours that need more than 8 bits a channel, and for invalid blocks.</summary>
    static readonly ulong Magenta = WideColor.Of(255, 0, 255, 255);

    /// <summary>The ranges of numbers. A number has a digit of three or five values, or none, and then some bits.</summary>
    static readonly (int Digit, int Bits)[] Ranges =
    [
        (1, 1), (3, 0), (1, 2), (5, 0), (3, 1), (1, 3), (5, 1), (3, 2), (1, 4), (5, 2), (3, 3),
        (1, 5), (5, 3), (3, 4), (1, 6), (5, 4), (3, 5), (1, 7), (5, 5), (3, 6), (1, 8),
    ];

    /// <summary>The weight for each number of the first twelve ranges.</summary>
    static readonly byte[][] Weights =
    [
        [0, 64],
        [0, 32, 64],
        [0, 21, 43, 64],
        [0, 16, 32, 48, 64],
        [0, 64, 12, 52, 25, 39],
        [0, 9, 18, 27, 37, 46, 55, 64],
        [0, 64, 7, 57, 14, 50, 21, 43, 28, 36],
        [0, 64, 17, 47, 5, 59, 23, 41, 11, 53, 28, 36],
        [0, 4, 8, 12, 17, 21, 25, 29, 35, 39, 43, 47, 52, 56, 60, 64],
        [0, 64, 16, 48, 3, 61, 19, 45, 6, 58, 23, 41, 9, 55, 26, 38, 13, 51, 29, 35],
        [0, 64, 8, 56, 16, 48, 24, 40, 2, 62, 11, 53, 19, 45, 27, 37, 5, 59, 13, 51, 22, 42, 30, 34],
        [0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 24, 26, 28, 30, 34, 36, 38, 40, 42, 44, 46, 48, 50, 52, 54, 56, 58, 60, 62, 64],
    ];

    /// <summary>By the number of bits: how much of a colour one step of a digit of three values is, and one of the bits without the last.</summary>
    static readonly (float Digit, float Bits)[] StepsOfThree = [default, (51, 0), (23.25f, 69.5f), (11, 33.25f), (5.5f, 16.25f), (2.75f, 8.0625f), (1.25f, 4.015625f)];

    /// <summary>The same for digits of five values.</summary>
    static readonly (float Digit, float Bits)[] StepsOfFive = [default, (28.25f, 0), (13.5f, 67), (6.5f, 32.625f), (3.25f, 16.125f), (1.5f, 8.03125f)];

    /// <summary>Unpacks a whole picture into red, green, blue and alpha. <paramref name="side"/> is that of a block.</summary>
    public static byte[] Decode(ReadOnlySpan<byte> data, int width, int height, int side)
    {
        var pixels = new byte[width * height * 4];
        Span<ulong> block = stackalloc ulong[side * side];
        for (var top = 0; top < height; top += side)
        {
            for (var left = 0; left < width; left += side)
            {
                block.Fill(Magenta);
                DecodeBlock(BinaryPrimitives.ReadUInt128LittleEndian(data), block, side);
                data = data[16..];
                for (var y = top; y < Math.Min(top + side, height); y++)
                    for (var x = left; x < Math.Min(left + side, width); x++)
                        WideColor.Write(block[(y - top) * side + x - left], pixels.AsSpan((y * width + x) * 4));
            }
        }
        return pixels;
    }

    /// <summary>Leaves the pixels of an invalid block as they are.</summary>
    static void DecodeBlock(UInt128 bits, Span<ulong> block, int side)
    {
        if (Bits(bits, 0, 9) == 0x1FC)
        {
            FillEvenly(bits, block);
            return;
        }

        var (columns, rows, planes, range) = ReadGrid(Bits(bits, 0, 11));
        var parts = Bits(bits, 11, 2) + 1;
        var weightCount = columns * rows * planes;
        var weightBits = CountBits(weightCount, range);
        if (columns > side || rows > side || weightCount > 64 || weightBits is < 24 or > 96 || (parts == 4 && planes == 2)) return;

        // The weights are stored backwards from the last bit. Before them lies what the head has no room for.
        var kindsAt = 128 - weightBits - (parts > 1 && Bits(bits, 23, 2) > 0 ? 3 * parts - 4 : 0);
        var end = kindsAt - (planes == 2 ? 2 : 0);
        Span<ulong> colors = stackalloc ulong[parts * 2];
        if (!ReadColors(bits, kindsAt, end, colors)) return;

        // What is read beyond the last column and row has a share of zero.
        Span<byte> weights = stackalloc byte[96];
        ReadNumbers(Reversed(bits), range, weights[..weightCount]);
        for (var i = 0; i < weightCount; i++) weights[i] = Weights[range][weights[i]];
        Span<byte> partOf = stackalloc byte[block.Length];
        if (parts > 1) FindParts(Bits(bits, 13, 10), parts, side, partOf);

        // With two planes, one channel has weights of its own.
        var ownChannel = 0xFFFFUL << (16 * Bits(bits, end, 2));
        var scale = (1024 + side / 2) / (side - 1);
        for (var i = 0; i < block.Length; i++)
        {
            var (y, x) = Math.DivRem(i, side);
            var (down, right) = ((scale * y * (rows - 1) + 32) >> 6, (scale * x * (columns - 1) + 32) >> 6);
            var (first, second) = (colors[partOf[i] * 2], colors[partOf[i] * 2 + 1]);
            block[i] = Mix(first, second, WeightAt(weights, right, down, columns, planes));
            if (planes == 2) block[i] = (block[i] & ~ownChannel) | (Mix(first, second, WeightAt(weights[1..], right, down, columns, planes)) & ownChannel);
        }
    }

    /// <summary>Unpacks a block of one colour. It may name a larger area that has the same colour.</summary>
    static void FillEvenly(UInt128 bits, Span<ulong> block)
    {
        var hasArea = (~bits >> 12 & 0xF_FFFF_FFFF_FFFF) != 0;
        var isAreaEmpty = Bits(bits, 12, 13) >= Bits(bits, 25, 13) || Bits(bits, 38, 13) >= Bits(bits, 51, 13);
        // The first of these bits stands for more than 8 bits a channel; the other two are always set.
        if (Bits(bits, 9, 3) != 0b110 || (hasArea && isAreaEmpty)) return;
        block.Fill(WideColor.Of(Bits(bits, 72, 8), Bits(bits, 88, 8), Bits(bits, 104, 8), Bits(bits, 120, 8)));
    }

    /// <summary>Returns the size of the grid of weights and their range. A reserved mode has no grid.</summary>
    static (int Columns, int Rows, int Planes, int Range) ReadGrid(int mode)
    {
        if ((mode & 15) == 0) return default;
        var (a, b) = (mode >> 5 & 3, mode >> 7 & 3);
        var (columns, rows) = (mode & 3, mode >> 2 & 3, b) switch
        {
            (0, _, 0) => (12, a + 2),
            (0, _, 1) => (a + 2, 12),
            (0, _, 2) => (a + 6, (mode >> 9) + 6),
            (0, _, _) => a == 0 ? (6, 10) : a == 1 ? (10, 6) : (0, 0),
            (_, 0, _) => (b + 4, a + 2),
            (_, 1, _) => (b + 8, a + 2),
            (_, 2, _) => (a + 2, b + 8),
            (_, _, < 2) => (a + 2, b + 6),
            _ => (b, a + 2),
        };
        var range = ((mode & 3) == 0 ? mode >> 2 & 3 : mode & 3) * 2 + (mode >> 4 & 1) - 2;
        // Where the two highest bits are part of the rows, there is one plane and a low range.
        return (mode & 3, b) == (0, 2) ? (columns, rows, 1, range) : (columns, rows, 1 + (mode >> 10), range + 6 * (mode >> 9 & 1));
    }

    /// <summary>Reads two colours for each part. Returns false if the block is invalid.</summary>
    static bool ReadColors(UInt128 bits, int kindsAt, int end, Span<ulong> colors)
    {
        var parts = colors.Length / 2;
        Span<int> kinds = stackalloc int[parts];
        var count = 0;
        for (var i = 0; i < parts; i++)
        {
            kinds[i] = ReadKind(bits, kindsAt, i, parts);
            count += CountNumbers(kinds[i]);
        }

        // The numbers have the widest range for which there is room.
        var start = parts == 1 ? 17 : 29;
        var range = Ranges.Length - 1;
        while (range > 3 && CountBits(count, range) > end - start) range--;
        if (count > 18 || range == 3) return false;

        Span<byte> numbers = stackalloc byte[count];
        ReadNumbers(bits >> start, range, numbers);
        for (var i = 0; i < count; i++) numbers[i] = ChannelOf(numbers[i], range);
        for (var i = 0; i < parts; i++)
        {
            (colors[i * 2], colors[i * 2 + 1]) = ReadPair(kinds[i], numbers[..CountNumbers(kinds[i])]);
            numbers = numbers[CountNumbers(kinds[i])..];
        }
        return true;
    }

    /// <summary>Returns in which of 16 ways the colours of a part are written.</summary>
    static int ReadKind(UInt128 bits, int kindsAt, int part, int parts)
    {
        if (parts == 1) return Bits(bits, 13, 4);
        var first = Bits(bits, 23, 2);
        if (first == 0) return Bits(bits, 25, 4);
        var rest = Bits(bits, 25, 4) | (Bits(bits, kindsAt, 8) << 4);
        return (first - 1 + (rest >> part & 1)) * 4 + (rest >> (parts + 2 * part) & 3);
    }

    static int CountNumbers(int kind) => (kind / 4 + 1) * 2;

    static (ulong First, ulong Second) ReadPair(int kind, ReadOnlySpan<byte> numbers)
    {
        switch (kind)
        {
            case 2 or 3 or 7 or 11 or 14 or 15:
                return (Magenta, Magenta);
            case 1:
                var gray = (numbers[0] >> 2) | (numbers[1] & 0xC0);
                return (Gray(gray, 255), Gray(gray + (numbers[1] & 0x3F), 255));
            case 6 or 10:
                var (r, g, b, share) = (numbers[0], numbers[1], numbers[2], numbers[3]);
                var (alpha, secondAlpha) = kind == 6 ? (255, 255) : (numbers[4], numbers[5]);
                return (WideColor.Of(r * share >> 8, g * share >> 8, b * share >> 8, alpha), WideColor.Of(r, g, b, secondAlpha));
        }

        Span<int> first = [255, 255, 255, 255], second = [255, 255, 255, 255];
        for (var i = 0; i < numbers.Length / 2; i++)
        {
            (first[i], second[i]) = (numbers[i * 2], numbers[i * 2 + 1]);
            if (kind % 2 == 0) continue;
            // The second number is a difference from -32 to 31, and holds the highest bit of the first.
            first[i] = (first[i] >> 1) | (second[i] & 0x80);
            second[i] = first[i] + ((sbyte)(second[i] << 1) >> 2);
        }
        if (kind < 8) return (Gray(first[0], first[1]), Gray(second[0], second[1]));
        if (first[0] + first[1] + first[2] <= second[0] + second[1] + second[2])
            return (WideColor.Of(first[0], first[1], first[2], first[3]), WideColor.Of(second[0], second[1], second[2], second[3]));
        // The wrong order says that red and green are stored twice as far from blue.
        return (NearBlue(second), NearBlue(first));

        static ulong Gray(int brightness, int alpha) => WideColor.Of(brightness, brightness, brightness, alpha);
        static ulong NearBlue(ReadOnlySpan<int> color) => WideColor.Of((color[0] + color[2]) >> 1, (color[1] + color[2]) >> 1, color[2], color[3]);
    }

    /// <summary>Spreads the numbers of a range over 0 to 255. The last bit says from which end they count.</summary>
    static byte ChannelOf(int number, int range)
    {
        var (digit, bits) = Ranges[range];
        if (digit == 1) return (byte)(number * ((1 << (2 * bits)) | (1 << bits) | 1) >> (3 * bits - 8));
        var steps = digit == 3 ? StepsOfThree[bits] : StepsOfFive[bits];
        var low = number & ((1 << bits) - 1);
        var channel = (int)((number >> bits) * steps.Digit + (low >> 1) * steps.Bits);
        return (byte)(low % 2 == 0 ? channel : 255 - channel);
    }

    /// <summary>Returns how many bits the numbers take. Five digits of three values share 8, and three of five values 7.</summary>
    static int CountBits(int count, int range) =>
        count * Ranges[range].Bits + Ranges[range].Digit switch { 3 => (count * 8 + 4) / 5, 5 => (count * 7 + 2) / 3, _ => 0 };

    static void ReadNumbers(UInt128 bits, int range, Span<byte> numbers)
    {
        var (digit, lowBits) = Ranges[range];
        // The bits that digits share lie between the numbers, in these portions.
        ReadOnlySpan<byte> portions = digit switch { 3 => [2, 2, 1, 2, 1], 5 => [3, 2, 2], _ => [0] };
        for (var start = 0; start < numbers.Length; start += portions.Length)
        {
            var group = numbers[start..Math.Min(start + portions.Length, numbers.Length)];
            var (shared, sharedBits) = (0, 0);
            for (var i = 0; i < group.Length; i++)
            {
                group[i] = (byte)Bits(bits, 0, lowBits);
                shared |= Bits(bits, lowBits, portions[i]) << sharedBits;
                sharedBits += portions[i];
                bits >>= lowBits + portions[i];
            }
            if (digit == 1) continue;
            var digits = digit == 3 ? ReadThrees(shared) : ReadFives(shared);
            for (var i = 0; i < group.Length; i++) group[i] |= (byte)((digits >> (3 * i) & 7) << lowBits);
        }
    }

    /// <summary>Returns five digits of three values, with 3 bits for each.</summary>
    static int ReadThrees(int shared)
    {
        var (low, d, e) = (shared & 31, shared >> 5 & 3, shared >> 7);
        if ((shared >> 2 & 7) == 7) (low, d, e) = ((shared >> 5 << 2) | (shared & 3), 2, 2);
        else if (d == 3) (d, e) = (e, 2);
        var (a, b, c) = (low & 3, low >> 2 & 3, low >> 4);
        if (a == 3) (a, b, c) = (Math.Min(b, 2), c, 2);
        else if (b == 3) (b, c) = (2, 2);
        return a | (b << 3) | (c << 6) | (d << 9) | (e << 12);
    }

    /// <summary>Returns three digits of five values, with 3 bits for each.</summary>
    static int ReadFives(int shared)
    {
        var (a, b, c) = (shared & 7, shared >> 3 & 3, shared >> 5);
        if (a >= 6 && c == 0) (a, b, c) = (4, 4, a == 7 ? 4 : b);
        else
        {
            if (a >= 6) (a, c) = (((3 - c) << 1) | (a & 1), 4);
            if (a == 5) (a, b) = (b, 4);
        }
        return a | (b << 3) | (c << 6);
    }

    /// <summary>Finds the part of each pixel: the one that is highest there. How they rise comes from a hash of the pattern's number.</summary>
    static void FindParts(int pattern, int parts, int side, Span<byte> partOf)
    {
        var hash = Hash((uint)(pattern + (parts - 1) * 1024));
        var (across, down) = ((pattern & 2) == 0 ? 5 : 4, parts == 3 ? 6 : 5);
        if (pattern % 2 == 0) (across, down) = (down, across);
        Span<int> slopes = stackalloc int[8];
        for (var i = 0; i < slopes.Length; i++)
        {
            var root = (int)(hash >> (4 * i) & 15);
            slopes[i] = root * root >> (i % 2 == 0 ? across : down);
        }

        // Small blocks show every other pixel of a pattern.
        var step = side < 6 ? 2 : 1;
        for (var i = 0; i < partOf.Length; i++)
        {
            var (y, x) = Math.DivRem(i, side);
            var highest = -1;
            for (var part = 0; part < parts; part++)
            {
                var height = (slopes[part * 2] * x * step + slopes[part * 2 + 1] * y * step + (int)(hash >> (14 - 4 * part))) & 63;
                if (height > highest) (highest, partOf[i]) = (height, (byte)part);
            }
        }
    }

    static uint Hash(uint value)
    {
        value ^= value >> 15;
        value *= 0xEEDE_0891;
        value ^= value >> 5;
        value += value << 16;
        value ^= value >> 7;
        value ^= value >> 3;
        value ^= value << 6;
        return value ^ (value >> 17);
    }

    /// <summary>Returns the weight at a place between four points of the grid, given in 16ths.</summary>
    static int WeightAt(ReadOnlySpan<byte> weights, int right, int down, int columns, int planes)
    {
        var at = ((down >> 4) * columns + (right >> 4)) * planes;
        (right, down) = (right & 15, down & 15);
        var both = (right * down + 8) >> 4;
        return (weights[at] * (16 - right - down + both) + weights[at + planes] * (right - both)
            + weights[at + columns * planes] * (down - both) + weights[at + (columns + 1) * planes] * both + 8) >> 4;
    }

    static ulong Mix(ulong first, ulong second, int weight) =>
        ((first * (ulong)(64 - weight) + second * (ulong)weight + 0x0020_0020_0020_0020) >> 6) & WideColor.Mask;

    static int Bits(UInt128 bits, int from, int count) => (int)(bits >> from) & ((1 << count) - 1);

    static UInt128 Reversed(UInt128 bits)
    {
        return new(Reversed((ulong)bits), Reversed((ulong)(bits >> 64)));

        static ulong Reversed(ulong half)
        {
            half = ((half >> 1) & 0x5555_5555_5555_5555) | ((half & 0x5555_5555_5555_5555) << 1);
            half = ((half >> 2) & 0x3333_3333_3333_3333) | ((half & 0x3333_3333_3333_3333) << 2);
            half = ((half >> 4) & 0x0F0F_0F0F_0F0F_0F0F) | ((half & 0x0F0F_0F0F_0F0F_0F0F) << 4);
            return BinaryPrimitives.ReverseEndianness(half);
        }
    }
}
