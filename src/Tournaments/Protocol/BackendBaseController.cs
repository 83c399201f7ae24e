using System.Globalization;
using Corvane.Core;

namespace Corvane.Tournaments;

/// <summary>
/// Sends the requests of one endpoint, signs those with a body and learns the server's time from each answer.
/// Every request reports exactly once whether a usable answer came.
/// </summary>
public abstract class BackendBaseController(string endpoint, BackendServices services)
{
    const string HashHeader = "X-LUMO-HASH";
    const string TimeStampHeader = "X-Lumo-Timestamp";

    protected BackendServices Services { get; } = services;

    /// <summary>The path of the next request.</summary>
    protected virtual string Endpoint => endpoint;

    string Url => Services.ServerLink.GetLink() + Endpoint;

    /// <summary>Returns the signature by which the server recognises the app.</summary>
    public static string GetHash(string key, string? token, string json) =>
        HashUtils.GetHashUtf8Encoding(key + json + token, HashAlgorithmType.SHA256);

    /// <summary>Sends a GET.</summary>
    public void Request(string? token, Action<bool>? callback = null)
    {
        if (IsValidEndPoint(Endpoint)) Services.Requests.Get(Url, Services.ServerLink.GetTimeout(), Headers(token).BuildHeaders(), Reporting(callback));
        else callback?.Invoke(false);
    }

    public void RequestPut(string? token, object body, Action<bool>? callback = null) => Send(HttpMethod.Put, token, body, callback);

    public void RequestPost(string? token, object body, Action<bool>? callback = null) => Send(HttpMethod.Post, token, body, callback);

    /// <summary>Reads the body of a successful answer; returns whether it is usable.</summary>
    protected abstract bool ProceedResponseData(byte[]? bytes);

    protected virtual bool IsValidEndPoint(string path) => path.Length > 0;

    /// <summary>Returns what handles the answer to a request that is sent now.</summary>
    protected virtual Action<WebRequestResponse> Reporting(Action<bool>? callback) => response =>
    {
        var isUsable = OnResponse(response);
        callback?.Invoke(isUsable);
    };

    void Send(HttpMethod method, string? token, object body, Action<bool>? callback)
    {
        if (!IsValidEndPoint(Endpoint))
        {
            callback?.Invoke(false);
            return;
        }
        var json = Services.Json.ToJson(body).Trim();
        var headers = Headers(token).AddContentType().BuildHeaders();
        headers[HashHeader] = GetHash(Services.Settings.HashPrefix, token, json);
        var bytes = Services.Serializer.Serialize(json);
        if (method == HttpMethod.Put) Services.Requests.Put(Url, Services.ServerLink.GetTimeout(), headers, bytes, Reporting(callback));
        else Services.Requests.Post(Url, Services.ServerLink.GetTimeout(), headers, bytes, Reporting(callback));
    }

    RequestHeadersBuilder Headers(string? token) => new(token, Services.AbProvider, Services.Settings);

    bool OnResponse(WebRequestResponse response)
    {
        if (!response.Success) return false;
        if (long.TryParse(response.Headers?.GetValueOrDefault(TimeStampHeader), CultureInfo.InvariantCulture, out var serverTime))
            Services.Clock.UpdateTimeStamp(serverTime);
        return ProceedResponseData(response.Bytes);
    }
}
