namespace Corvane.LiveOps;

/// <summary>Appends query parameters to an address.</summary>
public sealed class UrlBuilder(string url)
{
    readonly List<string> parameters = [];

    /// <summary>Adds a parameter, unless its key or its value is empty.</summary>
    public UrlBuilder AddParameter(string? key, string? value)
    {
        if (!string.IsNullOrEmpty(key) && !string.IsNullOrEmpty(value)) parameters.Add($"{key}={Uri.EscapeDataString(value)}");
        return this;
    }

    public override string ToString() => parameters.Count == 0 ? url : $"{url}?{string.Join('&', parameters)}";
}
