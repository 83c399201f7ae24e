namespace Corvane.Core;

public static class EnumExt
{
    /// <summary>Every declared value, ascending by its number without sign.</summary>
    public static TEnum[] GetEnumValues<TEnum>() where TEnum : struct, Enum => Enum.GetValues<TEnum>();
}
