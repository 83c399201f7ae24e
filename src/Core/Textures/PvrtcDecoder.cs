using System.Buffers.Binary;
using System.Numerics;

namespace Corvane.Core;

/// <summary>
/// Unpacks the first version of the format PVRTC. A block has two colours, which change smoothly into those of the blocks around it,
/// and weights: how many eighths of a pixel are the second colour.
/// </summary>
static class PvrtcDecoder
{
    static readonly int[] Weights = [0, 3, 5, 8];

    /// <summary>Unpacks a whole picture into red, green, blue and alpha. A block is 4 pixels high, and 4 or 8 wide.</summary>
    /// <exception cref="InvalidDataException">A side is no power of two.</exception>
    public static byte[] Decode(ReadOnlySpan<byte> data, int width, int height, int blockWidth)
    {
        if (!BitOperations.IsPow2(width) || !BitOperations.IsPow2(height)) throw new InvalidDataException("The texture's sides are no powers of two.");
        var (columns, rows) = (Math.Max(2, width / blockWidth), Math.Max(2, height / 4));
        var blocks = new Block[columns * rows];
        for (var i = 0; i < blocks.Length; i++)
        {
            var place = PlaceOf(i % columns, i / columns, columns, rows);
            blocks[i] = new(BinaryPrimitives.ReadUInt64LittleEndian(data[(place * 8)..]));
        }

        var pixels = new byte[width * height * 4];
        var mixed = new (ulong First, ulong Second)[columns];
        for (var y = 0; y < height; y++)
        {
            // A colour is pure in the middle of its block. The first and the last block are neighbours.
            var (row, down) = Math.DivRem(y + 2, 4);
            for (var i = 0; i < columns; i++)
            {
                var (above, below) = (blocks[(row + rows - 1) % rows * columns + i], blocks[row % rows * columns + i]);
                mixed[i] = (Mix(above.First, below.First, down, 4), Mix(above.Second, below.Second, down, 4));
            }
            for (var x = 0; x < width; x++)
            {
                var (column, across) = Math.DivRem(x + blockWidth / 2, blockWidth);
                var (left, right) = (mixed[(column + columns - 1) % columns], mixed[column % columns]);
                var first = Widen(Mix(left.First, right.First, across, blockWidth), blockWidth);
                var second = Widen(Mix(left.Second, right.Second, across, blockWidth), blockWidth);
                var (weight, isClear) = blockWidth == 4
                    ? ReadWeight(blocks[y / 4 * columns + x / 4], x % 4, y % 4)
                    : (FindWeight(blocks, columns, x, y), false);
                var color = Mix(first, second, weight, 8) >> 3;
                WideColor.Write(isClear ? color & 0xFFFF_FFFF_FFFF : color, pixels.AsSpan((y * width + x) * 4));
            }
        }
        return pixels;
    }

    /// <summary>The bits of a block's row and column take turns in its place, until the shorter side has no more.</summary>
    static int PlaceOf(int column, int row, int columns, int rows)
    {
        var (place, next) = (0, 0);
        for (var bit = 0; 1 << bit < Math.Max(columns, rows); bit++)
        {
            if (1 << bit < rows) place |= (row >> bit & 1) << next++;
            if (1 << bit < columns) place |= (column >> bit & 1) << next++;
        }
        return place;
    }

    /// <summary>Returns the weight of a pixel in a block of 4 by 4, and whether the pixel is clear.</summary>
    static (int Weight, bool IsClear) ReadWeight(Block block, int x, int y)
    {
        var choice = (int)(block.Bits >> (y * 8 + x * 2) & 3);
        return block.IsOfSecondKind && choice is 1 or 2 ? (4, choice == 2) : (Weights[choice], false);
    }

    /// <summary>
    /// Returns the weight of a pixel where blocks are 8 by 4. Those of the second kind store it only for every other pixel;
    /// the rest take the mean of their neighbours.
    /// </summary>
    static int FindWeight(Block[] blocks, int columns, int x, int y)
    {
        x &= columns * 8 - 1;
        y &= blocks.Length / columns * 4 - 1;
        var block = blocks[y / 4 * columns + x / 8];
        var at = y % 4 * 8 + x % 8;
        if (!block.IsOfSecondKind) return block.Bit(at) * 8;

        // Two of the stored weights have only one bit. Their other one says which neighbours count.
        var (isOneWay, isDown) = (block.Bit(0) == 1, block.Bit(20) == 1);
        if ((x + y) % 2 == 0)
        {
            var (high, low) = (block.Bit(at | 1), block.Bit(at & ~1));
            return Weights[high * 2 + (at < 2 || (isOneWay && at / 2 == 10) ? high : low)];
        }
        var across = isOneWay && isDown ? 0 : FindWeight(blocks, columns, x - 1, y) + FindWeight(blocks, columns, x + 1, y);
        var down = isOneWay && !isDown ? 0 : FindWeight(blocks, columns, x, y - 1) + FindWeight(blocks, columns, x, y + 1);
        return isOneWay ? (across + down + 1) / 2 : (across + down + 2) / 4;
    }

    static ulong Mix(ulong first, ulong second, int weight, int all) => first * (ulong)(all - weight) + second * (ulong)weight;

    /// <summary>Turns sums of 4 times <paramref name="blockWidth"/> channels with 5 bits, or 4 for alpha, into channels with 8.</summary>
    static ulong Widen(ulong sum, int blockWidth)
    {
        var color = (sum >> (blockWidth / 4)) & WideColor.Mask;
        return color + ((color >> 5) & 0x0007_0007_0007) + ((color >> 4) & 0x000F_0000_0000_0000);
    }

    readonly record struct Block(ulong Bits)
    {
        public bool IsOfSecondKind => Bit(32) == 1;

        public ulong First => ReadColor((int)(Bits >> 32), 4);

        public ulong Second => ReadColor((int)(Bits >> 48), 5);

        public int Bit(int index) => (int)(Bits >> index & 1);

        /// <summary>Gives each channel 5 bits. The last one of alpha is always 0.</summary>
        static ulong ReadColor(int bits, int blueBits) => (bits & 0x8000) != 0
            ? WideColor.Of(bits >> 10 & 31, bits >> 5 & 31, Widen((bits & 31) >> (5 - blueBits), blueBits), 30)
            : WideColor.Of(Widen(bits >> 8 & 15, 4), Widen(bits >> 4 & 15, 4), Widen((bits & 15) >> (5 - blueBits), blueBits - 1), (bits >> 12 & 7) << 2);

        static int Widen(int value, int bits) => (value << (5 - bits)) | (value >> (2 * bits - 5));
    }
}
