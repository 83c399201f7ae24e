namespace Corvane.Core;

/// <summary>A request that has been sent.</summary>
public sealed class WebRequest
{
    readonly WebExchange exchange;

    internal WebRequest(long id, WebExchange exchange)
    {
        Id = id;
        this.exchange = exchange;
    }

    public long Id { get; }

    /// <summary>From 0 to 1.</summary>
    public float DownloadProgress => exchange.DownloadProgress;

    /// <summary>From 0 to 1.</summary>
    public float UploadProgress => exchange.UploadProgress;
}
