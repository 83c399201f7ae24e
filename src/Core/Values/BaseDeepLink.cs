using System.Text.RegularExpressions;

namespace Corvane.Core;

/// <summary>A link like <c>scheme://target?key=value</c>, in lower case.</summary>
public partial record BaseDeepLink(string UrlScheme, string Target, IReadOnlyDictionary<string, string?>? Parameters)
{
    /// <summary>Whether a text is a link of an app; web addresses are not.</summary>
    public static bool IsValid(string? deeplink) => deeplink != null && AppLink().IsMatch(deeplink);

    /// <summary>Returns null for a text that is no link, and for a link to another than the supported targets, if any are named.</summary>
    public static BaseDeepLink? ParseDeepLink(string? deeplink, IEnumerable<string>? supportedTargets = null)
    {
        if (deeplink == null || !IsValid(deeplink)) return null;
        var text = deeplink.ToLowerInvariant();
        var colon = text.IndexOf(':');
        var rest = text[(colon + "://".Length)..].Split('?', 2);
        if (supportedTargets?.Contains(rest[0]) == false) return null;
        return new(text[..colon], rest[0], GetDeeplinkParameters(rest.ElementAtOrDefault(1)));
    }

    /// <summary>Splits a query into keys and values; of a repeated key the first value stays.</summary>
    public static IReadOnlyDictionary<string, string?>? GetDeeplinkParameters(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        var parameters = new OrderedDictionary<string, string?>();
        foreach (var piece in text.Split('&').Where(piece => !piece.StartsWith('=')))
        {
            var pair = piece.Split('=', 2);
            parameters.TryAdd(pair[0], pair is [_, { Length: > 0 } value] ? value : null);
        }
        return parameters;
    }

    public bool TryGetParameter(string key, out string? value)
    {
        value = null;
        return Parameters != null && Parameters.TryGetValue(key, out value);
    }

    public sealed override string ToString() =>
        $"{UrlScheme}://{Target}" + string.Concat(Parameters?.Select((pair, i) => $"{(i == 0 ? '?' : '&')}{pair.Key}={pair.Value}") ?? []);

    [GeneratedRegex(@"(?![https?])\w+:\/\/.+")]
    private static partial Regex AppLink();
}
