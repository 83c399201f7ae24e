using System.Text.Json;
using System.Text.Json.Nodes;
using Corvane.Core;

namespace Corvane.Tournaments;

/// <summary>An endpoint whose last usable answer is cached, across restarts too.</summary>
public class BackendCachingController<T>(string endpoint, string infoKey, BackendServices services) : BackendBaseController(endpoint, services)
    where T : class
{
    int timesCleared;

    /// <summary>The cached answer, or null.</summary>
    public T? Info { get; private set; } = services.Store.GetValue<T?>(infoKey, null);

    /// <summary>Deletes the cached answer. A request that is still running fails, as it is about the old tournament or player.</summary>
    public void ClearCache()
    {
        timesCleared++;
        Info = null;
        Services.Store.Delete<T>(infoKey);
    }

    protected void UpdateCache(T info)
    {
        Info = info;
        Services.Store.SetValue(infoKey, info);
    }

    protected override Action<WebRequestResponse> Reporting(Action<bool>? callback)
    {
        var report = base.Reporting(callback);
        var clearedBefore = timesCleared;
        return response => report(timesCleared == clearedBefore ? response : new(Success: false));
    }

    protected override bool ProceedResponseData(byte[]? bytes) => Parse(bytes) is { } record && Accept(record);

    /// <summary>Takes a record that could be read; returns whether it is usable.</summary>
    protected virtual bool Accept(T record)
    {
        UpdateCache(record);
        return true;
    }

    static JsonNode? WithoutNulls(JsonNode? node) => node switch
    {
        JsonObject members => new JsonObject(members
            .Where(member => member.Value != null)
            .Select(member => KeyValuePair.Create(member.Key, WithoutNulls(member.Value)))),
        JsonArray items => new JsonArray([.. items.Select(WithoutNulls)]),
        _ => node?.DeepClone(),
    };

    /// <summary>A server may write null for a number or a flag that has no value; the second attempt leaves these at their defaults.</summary>
    T? Parse(byte[]? bytes)
    {
        // A JSON parser refuses the mark that some tools write before UTF-8.
        var text = Services.Serializer.Deserialize(bytes, "").TrimStart('\uFEFF');
        return TryParse(() => text) ?? TryParse(() => WithoutNulls(JsonNode.Parse(text))?.ToJsonString() ?? "null");
    }

    T? TryParse(Func<string> json)
    {
        try
        {
            return (T?)Services.Json.FromJson(json(), typeof(T));
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            return null;
        }
    }
}
