using System.Text.Json.Serialization;

namespace Corvane.LiveOps;

/// <summary>The event configuration: every event that the server offers. Here and in its entries, names are the keys of the JSON document.</summary>
public sealed class LiveOpsConfig : IJsonOnDeserialized
{
    public List<LiveOpsEventConfig>? content { get; set; } = [];

    /// <summary>Whether two configurations offer the same versions of the same events, in whatever order.</summary>
    public static bool Equals(LiveOpsConfig? config1, LiveOpsConfig? config2)
    {
        if (config1?.content is not { } first) return config2?.content == null;
        return config2?.content is { } second && second.Count == first.Count && Versions(first).SetEquals(Versions(second));

        static HashSet<(int, string?)> Versions(List<LiveOpsEventConfig> entries) => [.. entries.Select(entry => (entry.id, entry.updated_at))];
    }

    /// <summary>Returns the first entry with an id, or null.</summary>
    public LiveOpsEventConfig? Find(int eventId) => content?.Find(entry => entry.id == eventId);

    void IJsonOnDeserialized.OnDeserialized() => content?.RemoveAll(entry => entry == null);
}
