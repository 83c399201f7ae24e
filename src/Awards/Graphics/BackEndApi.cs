using System.Globalization;
using System.Text.Json;
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Awards;

/// <summary>The HTTP client of the awards service. Each request reports once, with the whole seconds that it took.</summary>
sealed class BackEndApi(IWebRequestProvider requests, IJsonProvider json, AwardsManagerSettings settings) : IDisposable
{
    readonly List<WebRequest> open = [];

    public bool HasOpenRequests => open.Count > 0;

    /// <summary>Requests a JSON answer of the coordinator or the catalog. One that is not complete counts as unreadable.</summary>
    public void RequestConfig<T>(string url, Predicate<T> isComplete, Action<IFallbackData> onError, Action<T, int> onComplete, bool useEAid = false)
        where T : class =>
        Get(url, settings.ConfigsTimeOut, useEAid, (response, seconds) =>
        {
            if (!response.Success)
                onError(new AwardsConfigFallbackData { Url = url, ServerCode = response.Status, Message = response.Error, Time1s = seconds });
            else if (!json.TryFromJson<T>(Payload.Text(response.Bytes), out var answer, out var error))
                onError(new AwardsParseConfigFallback(error));
            else if (answer == null || !isComplete(answer))
                onError(new AwardsParseConfigFallback(new JsonException("The answer lacks its content.")));
            else
                onComplete(answer, seconds);
        });

    /// <summary>Requests the catalog and answers with its sound packages. One that has only bad ones counts as unreadable.</summary>
    public void RequestCatalog(string url, Action<IFallbackData> onError, Action<List<AwardsGraphicPackage>> onComplete) =>
        RequestConfig<AwardsGraphicCatalog>(url, catalog => catalog.content is [] || catalog.ReadPackages(json).Count > 0, onError,
            (catalog, _) => onComplete(catalog.ReadPackages(json)));

    /// <summary>Requests the file of a package.</summary>
    public void RequestResource(string url, Action<WebRequestResponse, int> onEnded) => Get(url, settings.ContentsTimeOut, useEAid: false, onEnded);

    /// <summary>Aborts every open request; none of them reports.</summary>
    public void Dispose()
    {
        foreach (var request in open) requests.Abort(request.Id);
        open.Clear();
    }

    void Get(string url, int timeOut, bool useEAid, Action<WebRequestResponse, int> onEnded)
    {
        var clock = Stage.Current.Time;
        var start = clock.Now;
        var headers = Cdn.KeepAlive(timeOut);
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
