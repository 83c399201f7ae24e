namespace Corvane.Core;

/// <summary>Short forms for writing, reading and copying objects with <see cref="LibraryJsonProvider"/> and <see cref="EngineJsonProvider"/>.</summary>
public static class JsonExt
{
    static readonly LibraryJsonProvider Library = new();
    static readonly EngineJsonProvider Engine = new();

    public static string ToLibraryJson(this object? obj) => Library.ToJson(obj);

    public static string ToEngineJson(this object? obj) => Engine.ToJson(obj);

    /// <summary>Reads an object; an empty text gives the default.</summary>
    public static T? ParseLibraryJson<T>(this string? str) => string.IsNullOrEmpty(str) ? default : Library.FromJson<T>(str);

    public static T ParseEngineJson<T>(this string str) => Engine.FromJson<T>(str);

    /// <summary>Makes a deep copy.</summary>
    public static T? CopyByLibraryJson<T>(this T obj) => obj.ToLibraryJson().ParseLibraryJson<T>();

    /// <summary>Makes a deep copy of the fields only.</summary>
    public static T CopyByEngineJson<T>(this T obj) => obj.ToEngineJson().ParseEngineJson<T>();
}
