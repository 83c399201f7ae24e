/*
 * Reads the record through a JsonElement instead of binding it to types, so a missing or mistyped
 * value falls back to a default while its neighbours survive. Member and IsTrue do the lookups,
 * and ReadMonth and ReadDay rebuild the months. Write must keep the names that Read looks up.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Corvane.DailyChallenges;

/// <summary>Writes the stored record, and reads it value by value, so that a damaged day or month costs only itself.</summary>
sealed class DailyChallengeCommonDataConverter : JsonConverter<DailyChallengeCommonData>
{
    public override DailyChallengeCommonData Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        var stored = JsonElement.ParseValue(ref reader);
        var data = new DailyChallengeCommonData
        {
            InstallDateRaw = Member(stored, "InstallDateRaw").ToString(),
            FirstMonthRaw = Member(stored, "FirstMonthRaw").ToString(),
            IsTutorialShown = IsTrue(stored, "IsTutorialShown"),
        };
        // Write stores null for an empty set of months, so this return is also the normal path of
        // a new record.
        if (Member(stored, "Months") is not { ValueKind: JsonValueKind.Object } months) return data;
        // GetDateFromKey throws on a key that names no month, so such entries are dropped here.
        foreach (var month in months.EnumerateObject().Where(month => DailyChallengeMonthData.ParseKey(month.Name) != null))
            data.Months[month.Name] = ReadMonth(month.Name, month.Value);
        return data;
    }

    public override void Write(Utf8JsonWriter writer, DailyChallengeCommonData data, JsonSerializerOptions options)
    {
        // Days is internal and wouldn't be serialized by itself, so it is copied out under the
        // name "_days". Key and Count are written too, but Read ignores them.
        var months = data.Months.ToDictionary(
            month => month.Key,
            month => new { month.Value.Key, month.Value.IsAwardReceived, month.Value.IsCompletedMonth, _days = month.Value.Days, month.Value.Count });
        JsonSerializer.Serialize(writer, new { data.InstallDateRaw, data.FirstMonthRaw, data.IsTutorialShown, Months = months.Count > 0 ? months : null });
    }

    static DailyChallengeMonthData ReadMonth(string key, JsonElement month)
    {
        var days = Member(month, "_days");
        // Null days give a Count of -1, which makes GetProgressForMonth replace them with an empty
        // month.
        return new(key, days.ValueKind == JsonValueKind.Array ? [.. days.EnumerateArray().Select(ReadDay)] : null)
        {
            IsAwardReceived = IsTrue(month, "IsAwardReceived"),
            IsCompletedMonth = IsTrue(month, "IsCompletedMonth"),
        };
    }

    /// <summary>
    /// A damaged day becomes 0 instead of being skipped, since skipping would shift the later days
    /// and change the month's length.
    /// </summary>
    static float ReadDay(JsonElement day) =>
        day.ValueKind == JsonValueKind.Number && day.TryGetSingle(out var progress) ? Math.Clamp(progress, 0, 1) : 0;

    static bool IsTrue(JsonElement owner, string name) => Member(owner, name).ValueKind == JsonValueKind.True;

    static JsonElement Member(JsonElement owner, string name) =>
        owner.ValueKind == JsonValueKind.Object && owner.TryGetProperty(name, out var member) ? member : default;
}
