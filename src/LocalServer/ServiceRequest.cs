using System.Text.Json;
using System.Web;
using Corvane.Core;

namespace Corvane.LocalServer;

/// <summary>A request as a service sees it.</summary>
/// <param name="Root">The address at which the service was reached, ending in a slash. Addresses in replies begin with it.</param>
/// <param name="Method">"GET", "POST", "PUT" or "DELETE".</param>
/// <param name="Url">The whole address.</param>
/// <param name="Headers">The headers; case does not matter in their names.</param>
/// <param name="Body">The body, unpacked.</param>
public sealed record ServiceRequest(string Root, string Method, Uri Url, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    /// <summary>The unescaped path below <see cref="Root"/> without the query, like "api/coord".</summary>
    public string Path => Uri.UnescapeDataString(Url.AbsolutePath[new Uri(Root).AbsolutePath.Length..]);

    /// <summary>Makes a request of what came over the wire.</summary>
    public static ServiceRequest Read(string root, string method, Uri url, IEnumerable<KeyValuePair<string, string>> headers, byte[] body)
    {
        var named = new Dictionary<string, string>(headers, StringComparer.OrdinalIgnoreCase);
        var isPacked = named.GetValueOrDefault("Content-Encoding") == "gzip";
        return new(root, method == "HEAD" ? "GET" : method, url, named, isPacked ? GZipUtils.DecompressWeb(body) ?? body : body);
    }

    /// <summary>Returns a value of the query, or "".</summary>
    public string Query(string name) => HttpUtility.ParseQueryString(Url.Query)[name] ?? "";

    /// <summary>Returns a header, or "".</summary>
    public string Header(string name) => Headers.GetValueOrDefault(name, "");

    /// <summary>Returns the body as a record, or null if it is none.</summary>
    public T? Json<T>() where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(Body);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
