using System.Globalization;

namespace Corvane.Core;

/// <summary>The text form of every value that is kept: plain for texts and single numbers, JSON for all others.</summary>
static class StoredText
{
    public static string Write<T>(T value, IJsonProvider json) =>
        IsSimpleType(typeof(T)) ? Convert.ToString(value, CultureInfo.InvariantCulture) ?? "" : json.ToJson(value);

    /// <exception cref="FormatException">The text is no T.</exception>
    /// <exception cref="OverflowException">The number is too large for a T.</exception>
    public static T Read<T>(string text, IJsonProvider json) =>
        IsSimpleType(typeof(T))
            ? (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture)
            : json.FromJson<T>(text);

    public static bool IsSimpleType(Type type) => type.IsPrimitive || type == typeof(string);
}
