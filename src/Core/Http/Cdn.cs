namespace Corvane.Core;

/// <summary>The answer of a coordinator, which lists the mirrors that hold a service's files. The names are the keys of its JSON.</summary>
public sealed record CdnResponse(bool success, CdnResponseUrls? content, string[]? errors);

/// <summary>The base addresses of the mirrors, the preferred one first.</summary>
public sealed record CdnResponseUrls(string[]? api);

/// <summary>What the clients of the event service and of the awards service have in common.</summary>
public static class Cdn
{
    /// <summary>Returns the address of a file on a mirror, with exactly one slash between the two.</summary>
    public static string FileUrl(string? mirror, string? path) => $"{mirror?.TrimEnd('/')}/{path?.TrimStart('/')}";

    /// <summary>Returns the headers that ask a server to keep the connection for so many seconds.</summary>
    public static Dictionary<string, string> KeepAlive(int timeOut) => new() { ["keep-alive"] = $"timeout={timeOut}, max=1000" };
}
