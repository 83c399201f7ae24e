/*
 * Turns ETC data into RGBA bytes, one block at a time, row by row from the top left. Decode fills
 * a 64-byte scratch block, lets DecodeAlpha set the alphas where the format stores them, has
 * DecodeColors write the colours, and copies out what lies inside the picture. DecodeColors picks
 * the kind of block from its bits, and every kind ends in Put, which clamps the channels. Bits are
 * counted from the lowest of a big-endian 64-bit number.
 */
using System.Buffers.Binary;

namespace Corvane.Core;

/// <summary>Unpacks blocks of 4 by 4 pixels in the formats ETC1 and ETC2.</summary>
static class EtcDecoder
{
    /// <summary>
    /// Shares its 3-bit table number with LargeSteps: a half with table 0 shifts its colour by 2 or
    /// 8, up or down.
    /// </summary>
    static readonly int[] SmallSteps = [2, 5, 9, 13, 18, 24, 33, 47];
    static readonly int[] LargeSteps = [8, 17, 29, 42, 60, 80, 106, 183];
    static readonly int[] Distances = [3, 6, 11, 16, 23, 32, 41, 64];

    /// <summary>For each of the 16 tables the four steps down; the steps up are one less.</summary>
    static readonly int[] AlphaSteps =
    [
        3, 6, 9, 15, 3, 7, 10, 13, 2, 5, 8, 13, 2, 4, 6, 13, 3, 6, 8, 12, 3, 7, 9, 11, 4, 7, 8, 11, 3, 5, 8, 11,
        2, 6, 8, 10, 2, 5, 8, 10, 2, 4, 8, 10, 2, 5, 7, 10, 3, 4, 7, 10, 1, 2, 3, 10, 4, 6, 8, 9, 3, 5, 7, 9,
    ];

    /// <summary>Unpacks a whole picture into red, green, blue and alpha.</summary>
    public static byte[] Decode(ReadOnlySpan<byte> data, int width, int height, PixelFormat format)
    {
        var pixels = new byte[width * height * 4];
        Span<byte> block = stackalloc byte[64];
        for (var top = 0; top < height; top += 4)
        {
            for (var left = 0; left < width; left += 4)
            {
                // Writing a colour leaves alpha alone, so pixels without a stored alpha are opaque
                // only through this fill.
                block.Fill(255);
                if (format == PixelFormat.ETC2_RGBA)
                {
                    DecodeAlpha(data, block);
                    data = data[8..];
                }
                DecodeColors(data, block, format == PixelFormat.ETC2_RGB_A1);
                data = data[8..];
                var columns = Math.Min(4, width - left);
                for (var y = 0; y < Math.Min(4, height - top); y++)
                    block.Slice(y * 16, columns * 4).CopyTo(pixels.AsSpan(((top + y) * width + left) * 4));
            }
        }
        return pixels;
    }

    static void DecodeColors(ReadOnlySpan<byte> data, Span<byte> block, bool mayBeClear)
    {
        var bits = BinaryPrimitives.ReadUInt64BigEndian(data);
        // Where clear pixels are allowed, the second bit says that there are none, and blocks always hold differences.
        var hasClear = mayBeClear && Bits(bits, 33, 1) == 0;
        // Here each half has its own colour of 4 bits a channel. No sum is formed, so none of the
        // newer kinds can occur.
        if (!mayBeClear && Bits(bits, 33, 1) == 0)
        {
            DecodeHalves(bits, block, Wide(bits, 60, 52, 44, 4), Wide(bits, 56, 48, 40, 4), false);
            return;
        }

        var first = new Rgb(Bits(bits, 59, 5), Bits(bits, 51, 5), Bits(bits, 43, 5));
        // The differences run from -4 to 3. A red of 30 with a difference of 3 gives 33, so the
        // block goes to DecodeT. The order of the tests matters, since the first channel out of
        // range decides the kind.
        var second = first + new Rgb(Signed(Bits(bits, 56, 3)), Signed(Bits(bits, 48, 3)), Signed(Bits(bits, 40, 3)));
        // A sum that no colour can have marks one of the newer kinds of blocks.
        if (second.R is < 0 or > 31) DecodeT(bits, block, hasClear);
        else if (second.G is < 0 or > 31) DecodeH(bits, block, hasClear);
        else if (second.B is < 0 or > 31) DecodePlane(bits, block);
        else DecodeHalves(bits, block, first.Widened(5), second.Widened(5), hasClear);
    }

    /// <summary>Two halves, each one colour in four brightnesses.</summary>
    static void DecodeHalves(ulong bits, Span<byte> block, Rgb first, Rgb second, bool hasClear)
    {
        var (firstTable, secondTable, lieAbove) = (Bits(bits, 37, 3), Bits(bits, 34, 3), Bits(bits, 32, 1) == 1);
        for (var i = 0; i < 16; i++)
        {
            // Pixels are counted down the columns, so i / 4 is the column and i % 4 the row: pixel
            // 6 is in column 1, row 2, which is in the left half but also in the lower one.
            var inFirst = (lieAbove ? i % 4 : i / 4) < 2;
            var table = inFirst ? firstTable : secondTable;
            var choice = Choice(bits, i);
            // Choices 0 to 3 mean small step up, large step up, small step down and large step
            // down. With clear pixels the small step is 0, so choice 0 is the plain colour and
            // choice 2 is free to mean clear.
            var step = choice % 2 == 1 ? LargeSteps[table] : hasClear ? 0 : SmallSteps[table];
            Put(block, i, (inFirst ? first : second).Shifted(choice < 2 ? step : -step), hasClear && choice == 2);
        }
    }

    /// <summary>One colour, and another one in three brightnesses.</summary>
    static void DecodeT(ulong bits, Span<byte> block, bool hasClear)
    {
        // Red's four bits lie on both sides of bit 58. That bit and bits 61 to 63 are left out, as
        // they serve to push red's sum out of range.
        var alone = new Rgb((Bits(bits, 59, 2) << 2) | Bits(bits, 56, 2), Bits(bits, 52, 4), Bits(bits, 48, 4)).Widened(4);
        var other = Wide(bits, 44, 40, 36, 4);
        var distance = Distances[(Bits(bits, 34, 2) << 1) | Bits(bits, 32, 1)];
        Paint(bits, block, [alone, other.Shifted(distance), other, other.Shifted(-distance)], hasClear);
    }

    /// <summary>Two colours, each in two brightnesses.</summary>
    static void DecodeH(ulong bits, Span<byte> block, bool hasClear)
    {
        var first = new Rgb(Bits(bits, 59, 4), (Bits(bits, 56, 3) << 1) | Bits(bits, 52, 1), (Bits(bits, 51, 1) << 3) | Bits(bits, 47, 3));
        var second = new Rgb(Bits(bits, 43, 4), Bits(bits, 39, 4), Bits(bits, 35, 4));
        // Compared before widening, because Packed needs channels of 4 bits. The order of the two
        // colours supplies the lowest bit of the distance's index, so swapping unequal colours
        // changes the distance.
        var order = first.Packed >= second.Packed ? 1 : 0;
        var distance = Distances[(Bits(bits, 34, 1) << 2) | (Bits(bits, 32, 1) << 1) | order];
        (first, second) = (first.Widened(4), second.Widened(4));
        Paint(bits, block, [first.Shifted(distance), first.Shifted(-distance), second.Shifted(distance), second.Shifted(-distance)], hasClear);
    }

    /// <summary>A smooth change from corner to corner.</summary>
    static void DecodePlane(ulong bits, Span<byte> block)
    {
        var origin = new Rgb(
            Widen(Bits(bits, 57, 6), 6),
            Widen((Bits(bits, 56, 1) << 6) | Bits(bits, 49, 6), 7),
            Widen((Bits(bits, 48, 1) << 5) | (Bits(bits, 43, 2) << 3) | Bits(bits, 39, 3), 6));
        var right = new Rgb(Widen((Bits(bits, 34, 5) << 1) | Bits(bits, 32, 1), 6), Widen(Bits(bits, 25, 7), 7), Widen(Bits(bits, 19, 6), 6));
        var below = new Rgb(Widen(Bits(bits, 13, 6), 6), Widen(Bits(bits, 6, 7), 7), Widen(Bits(bits, 0, 6), 6));
        for (var i = 0; i < 16; i++)
        {
            var (x, y) = (i / 4, i % 4);
            Put(block, i, new(Mix(origin.R, right.R, below.R), Mix(origin.G, right.G, below.G), Mix(origin.B, right.B, below.B)), false);

            // The three colours belong to the origin, x = 4 and y = 4. With o = 100, r = 200 and b
            // = 100, x = 1 gives (100 + 400 + 2) >> 2 = 125. Results can leave 0 to 255, which Put
            // corrects.
            int Mix(int o, int r, int b) => (x * (r - o) + y * (b - o) + 4 * o + 2) >> 2;
        }
    }

    static void DecodeAlpha(ReadOnlySpan<byte> data, Span<byte> block)
    {
        var bits = BinaryPrimitives.ReadUInt64BigEndian(data);
        var (middle, factor, table) = (Bits(bits, 56, 8), Bits(bits, 52, 4), Bits(bits, 48, 4));
        for (var i = 0; i < 16; i++)
        {
            // Pixel 0 has the highest three of the 48 bits. In table 0, choice 0 goes down by 3
            // and choice 4 up by 2, times the factor; a factor of 0 gives all pixels the middle
            // value.
            var choice = Bits(bits, 45 - 3 * i, 3);
            var step = AlphaSteps[table * 4 + choice % 4];
            block[At(i) + 3] = Clamp(middle + factor * (choice < 4 ? -step : step - 1));
        }
    }

    static void Paint(ulong bits, Span<byte> block, ReadOnlySpan<Rgb> colors, bool hasClear)
    {
        for (var i = 0; i < 16; i++) Put(block, i, colors[Choice(bits, i)], hasClear && Choice(bits, i) == 2);
    }

    static void Put(Span<byte> block, int index, Rgb color, bool isClear)
    {
        var at = At(index);
        // A clear pixel loses its alpha along with its colour; the others keep the alpha set
        // before.
        if (isClear) block.Slice(at, 4).Clear();
        else (block[at], block[at + 1], block[at + 2]) = (Clamp(color.R), Clamp(color.G), Clamp(color.B));
    }

    /// <summary>Blocks count their pixels downwards, pictures across.</summary>
    static int At(int index) => (index % 4 * 4 + index / 4) * 4;

    static int Choice(ulong bits, int index) => (Bits(bits, 16 + index, 1) << 1) | Bits(bits, index, 1);

    static int Bits(ulong bits, int from, int count) => (int)(bits >> from) & ((1 << count) - 1);

    static int Signed(int threeBits) => threeBits < 4 ? threeBits : threeBits - 8;

    static Rgb Wide(ulong bits, int r, int g, int b, int count) => new Rgb(Bits(bits, r, count), Bits(bits, g, count), Bits(bits, b, count)).Widened(count);

    /// <summary>
    /// Repeats the highest bits below the value, so that the largest one becomes 255: 31 in 5 bits
    /// gives 248 | 7. The shifts need 4 to 8 bits.
    /// </summary>
    static int Widen(int value, int bits) => (value << (8 - bits)) | (value >> (2 * bits - 8));

    static byte Clamp(int value) => (byte)Math.Clamp(value, 0, 255);

    readonly record struct Rgb(int R, int G, int B)
    {
        public int Packed => (R << 8) | (G << 4) | B;

        public Rgb Widened(int bits) => new(Widen(R, bits), Widen(G, bits), Widen(B, bits));

        public Rgb Shifted(int step) => new(R + step, G + step, B + step);

        public static Rgb operator +(Rgb a, Rgb b) => new(a.R + b.R, a.G + b.G, a.B + b.B);
    }
}
