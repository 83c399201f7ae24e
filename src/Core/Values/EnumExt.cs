using System.Globalization;
using System.Numerics;

namespace Corvane.Core;

public static class EnumExt
{
    /// <summary>Every declared value, ascending by its number without sign.</summary>
    public static TEnum[] GetEnumValues<TEnum>() where TEnum : struct, Enum => Enum.GetValues<TEnum>();

    /// <summary>Whether two values have a bit in common; unlike .NET's own test, none has one in common with 0.</summary>
    public static bool HasFlag(Enum e, Enum flag) =>
        (Convert.ToInt64(e, CultureInfo.InvariantCulture) & Convert.ToInt64(flag, CultureInfo.InvariantCulture)) != 0;

    /// <summary>How many of the lowest bits are set.</summary>
    public static byte CountBits(long value, byte significantBytes) =>
        (byte)BitOperations.PopCount((ulong)value & (significantBytes < 64 ? (1ul << significantBytes) - 1 : ulong.MaxValue));
}
