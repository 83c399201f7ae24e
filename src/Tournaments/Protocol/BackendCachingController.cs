using System.Text.Json;
using Corvane.Core;

namespace Corvane.Tournaments;

/// <summary>An endpoint whose last usable answer is kept, across restarts too.</summary>
public class BackendCachingController<T>(string endpoint, string infoKey, BackendServices services) : BackendBaseController(endpoint, services)
    where T : class
{
    int timesCleared;

    /// <summary>The kept answer, or null.</summary>
    public T? Info { get; private set; } = services.Store.GetValue<T?>(infoKey, null);

    /// <summary>Forgets the kept answer. One that is still on its way fails: it belongs to the same tournament or player.</summary>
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

    T? Parse(byte[]? bytes)
    {
        try
        {
            return (T?)Services.Json.FromJson(Services.Serializer.Deserialize(bytes, ""), typeof(T));
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            return null;
        }
    }
}
