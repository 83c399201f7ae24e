namespace Corvane.Core;

/// <summary>Formats parts of a request for the log.</summary>
public static class WebRequestHelper
{
    /// <summary>Returns a line for each header. Values are written as they are, so leave out those that are secret.</summary>
    public static string HeadersToString(IReadOnlyDictionary<string, string>? headers) =>
        headers == null ? "null" : string.Concat(headers.Select(header => $"|{header.Key} : {header.Value}| \n"));
}
