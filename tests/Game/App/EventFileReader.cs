using System.Text.Json.Nodes;
using Corvane.Stages;

namespace Corvane.Tests;

/// <summary>Reads the analytics events that the desktop's plug-ins have written.</summary>
static class EventFileReader
{
    public static IEnumerable<(string Name, JsonObject Values)> SentEvents(this HeadlessHost host) =>
        from line in File.ReadLines(Path.Combine(host.UserFolder, "events.jsonl"))
        let sent = JsonNode.Parse(line)!
        select ($"{sent["event"]}", sent["values"]!.AsObject());

    /// <summary>Returns the values of each event of a name.</summary>
    public static IEnumerable<JsonObject> SentEvents(this HeadlessHost host, string name) =>
        host.SentEvents().Where(sent => sent.Name == name).Select(sent => sent.Values);
}
