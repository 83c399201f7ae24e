using System.Text.RegularExpressions;

namespace Corvane.Tournaments;

/// <summary>A link like "scheme://target?key=value", in lower case. Of a repeated key the last value counts.</summary>
public sealed partial record BaseDeepLink(string UrlScheme, string Target, IReadOnlyDictionary<string, string?> Parameters)
{
    /// <summary>Returns the link in a text if it leads to one of the targets; otherwise, and for a web address, null.</summary>
    public static BaseDeepLink? ParseDeepLink(string? text, IEnumerable<string> supportedTargets)
    {
        var link = Link().Match(text?.ToLowerInvariant() ?? "").Groups;
        if (!link[0].Success || !supportedTargets.Contains(link["target"].Value)) return null;
        var parameters = new Dictionary<string, string?>();
        foreach (var item in link["query"].Value.Split('&'))
        {
            var pair = item.Split('=', 2);
            if (pair[0] != "") parameters[pair[0]] = pair is [_, { Length: > 0 } value] ? value : null;
        }
        return new(link["scheme"].Value, link["target"].Value, parameters);
    }

    public bool TryGetParameter(string key, out string? value) => Parameters.TryGetValue(key, out value);

    [GeneratedRegex(@"^(?!https?:)(?<scheme>[^:]+)://(?<target>[^?]+)(\?(?<query>.*))?$")]
    private static partial Regex Link();
}
