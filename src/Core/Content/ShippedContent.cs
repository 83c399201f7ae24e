/*
 * Answers the content client's HTTP requests out of a local folder. Answer cuts the service
 * address off the URL and switches on the rest: "coord" names a single mirror, which is this same
 * address plus "files"; "content" goes to Find, which turns an id into a path and an ETag; a path
 * under "files/" returns the bytes. The files are read anew for each request, so nothing is kept
 * between calls.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text.Json;

namespace Corvane.Core;

/// <summary>The content service as it ships: the resources are the files of a folder, and their names are the ids.</summary>
/// <param name="address">The service's address, with a slash at the end.</param>
/// <param name="folder">Where the files are.</param>
public sealed class ShippedContent(string address, DataFolder folder)
{
    const string Files = "files";

    /// <summary>
    /// The address is cut off by length, not compared, so the request's URL must begin with it.
    /// </summary>
    public HttpResponseMessage Answer(HttpRequestMessage request) => request.RequestUri!.AbsoluteUri[address.Length..] switch
    {
        "coord" => Json(new { success = true, content = new { cdn = new[] { address + Files } } }),
        "content" => Find(request),
        var path when path.StartsWith(Files + "/") && Read(Uri.UnescapeDataString(path[(Files.Length + 1)..])) is { } bytes => new() { Content = new ByteArrayContent(bytes) },
        _ => new(HttpStatusCode.NotFound),
    };

    HttpResponseMessage Find(HttpRequestMessage request)
    {
        var id = Header(request, "x-lumo-resource-id");
        if (Read(id) is not { } bytes) return new(HttpStatusCode.NotFound);
        // The tag depends on the bytes alone, so an edited file gets a new one and an unchanged
        // file is answered with 304 and no body.
        var tag = Convert.ToHexStringLower(SHA256.HashData(bytes));
        if (Header(request, "If-None-Match") == tag) return new(HttpStatusCode.NotModified);
        // Segments are escaped one by one to keep the slashes: "a b/c" becomes "a%20b/c", which
        // Answer unescapes again.
        var answer = Json(new { url = string.Join('/', id.Split('/').Select(Uri.EscapeDataString)) });
        answer.Headers.Add("X-Lumo-Etag", tag);
        return answer;
    }

    /// <summary>
    /// Null stands for a missing or unreadable file, which both callers turn into a 404.
    /// </summary>
    byte[]? Read(string id)
    {
        try
        {
            return File.ReadAllBytes(folder.GetPath(id));
        }
        catch (Exception error) when (error is ArgumentException or IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static string Header(HttpRequestMessage request, string name) => request.Headers.TryGetValues(name, out var values) ? string.Concat(values) : "";

    static HttpResponseMessage Json(object answer) => new() { Content = new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(answer)) };
}
