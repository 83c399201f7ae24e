using System.Text.Json.Serialization;

namespace Corvane.Core;

public delegate void FallbackDelegate(IFallbackData data);

/// <summary>A failure that prints as one line of JSON.</summary>
public abstract record FallbackData(int Code) : IFallbackData
{
    public sealed override string ToString() => new LibraryJsonProvider().ToJson(this);
}

/// <summary>There is too little room on the disk.</summary>
public record StorageFallbackData() : FallbackData(10001)
{
    public long RequiredStorageSpace { get; init; }
    public long AvailableSpace { get; init; }
}

/// <summary>There is no network.</summary>
public record NetworkFallbackData() : FallbackData(10002);

/// <summary>An error was caught.</summary>
public record ExceptionFallbackData([property: JsonIgnore] Exception? Exception = null) : FallbackData(10003)
{
    [JsonPropertyName("Exception")]
    public string? Error => Exception?.ToString();
}

/// <summary>Any other failure, described by a message.</summary>
public record MessageFallbackData(string? Message = null) : FallbackData(10004);

/// <summary>A server gave no usable answer.</summary>
public record ServerFallbackData() : FallbackData(10005)
{
    public string? Url { get; init; }

    /// <summary>The HTTP status.</summary>
    public int ServerCode { get; init; }

    public string? Message { get; init; }

    /// <summary>Whole seconds from the request to the failure.</summary>
    public int Time1s { get; init; }
}
