using System.Security.Cryptography;
using Corvane.Core;

namespace Corvane.LocalServer;

/// <summary>The content service: its resources are the files of a folder, and their names are the ids.</summary>
public sealed class ShippedContent(DataFolder folder) : ILocalService
{
    const string Mirror = "files";

    public Reply Answer(ServiceRequest request) => request.Path.Split('/', 2) switch
    {
        ["coord"] => Reply.Json(new { success = true, content = new { cdn = new[] { request.Root + Mirror } } }),
        ["content"] => Find(request),
        [Mirror, var id] => Reply.File(folder, id),
        _ => Reply.NotFound,
    };

    Reply Find(ServiceRequest request)
    {
        var id = request.Header("x-lumo-resource-id");
        if (Reply.File(folder, id).Body is not { } bytes) return Reply.NotFound;
        var tag = Convert.ToHexStringLower(SHA256.HashData(bytes));
        if (request.Header("If-None-Match") == tag) return Reply.NotModified;
        return Reply.Json(new { url = string.Join('/', id.Split('/').Select(Uri.EscapeDataString)) }).With("X-Lumo-Etag", tag);
    }
}
