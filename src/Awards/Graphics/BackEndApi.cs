using System.Globalization;
using System.Text;
using System.Text.Json;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>The HTTP client of the awards service. Each request reports once, with the whole seconds that it took.</summary>
sealed class BackEndApi(IWebRequestProvider requests, IJsonProvider json, AwardsManagerSettings settings) : IDisposable
{
    readonly List<WebRequest> open = [];

    public bool HasOpenRequests => open.Count > 0;

    /// <summary>Requests a JSON answer of the coordinator or the catalog.</summary>
    public void RequestConfig<T>(string url, Action<IFallbackData> onError, Action<T, int> onComplete, bool useEAid = false) where T : class, IServiceAnswer =>
        Get(url, settings.ConfigsTimeOut, useEAid, (response, seconds) =>
        {
            if (!response.Success)
                onError(new AwardsConfigFallbackData { Url = url, ServerCode = response.Status, Message = response.Error, Time1s = seconds });
            else if (Parse<T>(response.Bytes ?? [], onError) is { } answer)
                onComplete(answer, seconds);
        });

    /// <summary>Requests the file of a package.</summary>
    public void RequestResource(string url, Action<WebRequestResponse, int> onEnded) => Get(url, settings.ContentsTimeOut, useEAid: false, onEnded);

    /// <summary>Aborts every open request; none of them reports.</summary>
    public void Dispose()
    {
        foreach (var request in open) requests.Abort(request.Id);
        open.Clear();
    }

    T? Parse<T>(byte[] body, Action<IFallbackData> onError) where T : class, IServiceAnswer
    {
        try
        {
            return json.FromJson(Encoding.UTF8.GetString(body), typeof(T)) is T { IsComplete: true } answer
                ? answer
                : throw new JsonException("The answer lacks its content.");
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            onError(new AwardsParseConfigFallback(error));
            return null;
        }
    }

    void Get(string url, int timeOut, bool useEAid, Action<WebRequestResponse, int> onEnded)
    {
        var clock = Stage.Current.Time;
        var start = clock.Now;
        var headers = new Dictionary<string, string> { ["keep-alive"] = $"timeout={timeOut}, max=1000" };
        if (useEAid) headers["X-Lumo-EAID"] = settings.EAID.ToString(CultureInfo.InvariantCulture);
        WebRequest? request = null;
        request = requests.Get(url, timeOut, headers, response =>
        {
            open.RemoveAll(known => known == request);
            onEnded(response, (int)(clock.Now - start).TotalSeconds);
        });
        if (request != null) open.Add(request);
    }
}
