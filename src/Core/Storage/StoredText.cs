using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Corvane.Core;

/// <summary>The text form of every value that is kept: plain for texts and single numbers, JSON for all others.</summary>
static partial class StoredText
{
    public static string Write<T>(T value, IJsonProvider json) =>
        IsSimpleType(typeof(T)) ? Convert.ToString(value, CultureInfo.InvariantCulture) ?? "" : json.ToJson(value);

    /// <exception cref="FormatException">The text is no T.</exception>
    /// <exception cref="OverflowException">The number is too large for a T.</exception>
    public static T Read<T>(string text, IJsonProvider json) =>
        IsSimpleType(typeof(T))
            ? (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture)
            : json.FromJson<T>(text);

    /// <summary>Reads a record without the members that hold wrong values; returns the fallback when more than that is damaged.</summary>
    public static T Salvage<T>(string text, IJsonProvider json, T fallback)
    {
        if (IsSimpleType(typeof(T))) return fallback;
        try
        {
            var record = JsonNode.Parse(text);
            while (true)
            {
                try
                {
                    return json.FromJson(record?.ToJsonString() ?? "", typeof(T)) is T value ? value : fallback;
                }
                catch (JsonException error)
                {
                    if (!RemoveMember(record, error.Path ?? "")) return fallback;
                }
            }
        }
        catch (Exception error) when (error is JsonException or ArgumentException or InvalidOperationException or FormatException)
        {
            return fallback;
        }
    }

    public static bool IsSimpleType(Type type) => type.IsPrimitive || type == typeof(string);

    /// <summary>Removes the member at a path like "$.Days[3].State". An item of a list stays, since the later ones would change their places.</summary>
    static bool RemoveMember(JsonNode? node, string path)
    {
        var steps = PathStep().Matches(path);
        foreach (var step in steps.SkipLast(1))
            node = step.Groups["name"].Success ? node?[step.Groups["name"].Value] : node?[int.Parse(step.Groups["index"].Value, CultureInfo.InvariantCulture)];
        return steps.Count > 0 && node is JsonObject owner && owner.Remove(steps[^1].Groups["name"].Value);
    }

    [GeneratedRegex(@"\['(?<name>.*?)'\]|\[(?<index>\d+)\]|\.(?<name>[^.\[]+)")]
    private static partial Regex PathStep();
}
