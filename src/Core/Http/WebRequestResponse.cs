namespace Corvane.Core;

/// <summary>The result of a request.</summary>
/// <param name="Success">The response is complete and its status is below 400.</param>
/// <param name="Headers">The response headers; for a failed request only its status, under "responseCode".</param>
/// <param name="Bytes">The body, decompressed.</param>
/// <param name="ClientTimedOut">The request took too long, or the download stalled.</param>
/// <param name="ServerTimedOut">The first byte did not come in time.</param>
public sealed record WebRequestResponse(
    bool Success,
    IReadOnlyDictionary<string, string>? Headers = null,
    byte[]? Bytes = null,
    bool ClientTimedOut = false,
    bool ServerTimedOut = false)
{
    /// <summary>The HTTP status, like 304; 0 without a response.</summary>
    public int Status { get; init; }

    /// <summary>Why the request failed; "" after a success.</summary>
    public string Error { get; init; } = "";
}
