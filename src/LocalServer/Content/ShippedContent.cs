using System.Security.Cryptography;
using Corvane.Core;

namespace Corvane.LocalServer;

/// <summary>The content service: its resources are the files of a folder, whose names are the ids, and those that are made on demand.</summary>
public sealed class ShippedContent(DataFolder folder) : ILocalService
{
    const string Mirror = "files";

    readonly Dictionary<string, Lazy<byte[]>> made = [];

    /// <summary>Adds a resource that is made when it is first asked for.</summary>
    public void Add(string id, Func<byte[]> make) => made[id] = new(make);

    public Reply Answer(ServiceRequest request) => request.Path.Split('/', 2) switch
    {
        ["coord"] => Reply.Json(new { success = true, content = new { cdn = new[] { request.Root + Mirror } } }),
        ["content"] => Find(request),
        [Mirror, var id] => Resource(id),
        _ => Reply.NotFound,
    };

    Reply Resource(string id) => made.TryGetValue(id, out var bytes) ? new(bytes.Value) : Reply.File(folder, id);

    Reply Find(ServiceRequest request)
    {
        var id = request.Header("x-lumo-resource-id");
        if (Resource(id).Body is not { } bytes) return Reply.NotFound;
        var tag = Convert.ToHexStringLower(SHA256.HashData(bytes));
        if (request.Header("If-None-Match") == tag) return Reply.NotModified;
        return Reply.Json(new { url = string.Join('/', id.Split('/').Select(Uri.EscapeDataString)) }).With("X-Lumo-Etag", tag);
    }
}
