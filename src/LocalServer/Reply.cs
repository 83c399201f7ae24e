using System.Text.Json;
using Corvane.Core;

namespace Corvane.LocalServer;

/// <summary>What a service answers.</summary>
public sealed record Reply(byte[]? Body = null, int Status = 200, params (string Name, string Value)[] Headers)
{
    public static Reply NotModified { get; } = new(Status: 304);

    public static Reply BadRequest { get; } = new(Status: 400);

    public static Reply NotFound { get; } = new(Status: 404);

    /// <summary>Returns a record as JSON, with the names of its properties as they are.</summary>
    public static Reply Json(object value) => new(JsonSerializer.SerializeToUtf8Bytes(value));

    /// <summary>Returns a file of a folder; <see cref="NotFound"/> if it is missing or its name leads out of the folder.</summary>
    public static Reply File(DataFolder folder, string name)
    {
        try
        {
            return new(System.IO.File.ReadAllBytes(folder.GetPath(name)));
        }
        catch (Exception error) when (error is ArgumentException or IOException or UnauthorizedAccessException)
        {
            return NotFound;
        }
    }

    /// <summary>Returns this reply with one more header.</summary>
    public Reply With(string header, string value) => this with { Headers = [.. Headers, (header, value)] };
}
