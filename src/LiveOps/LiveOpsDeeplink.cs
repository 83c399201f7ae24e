using System.Globalization;
using System.Text.RegularExpressions;

namespace Corvane.LiveOps;

/// <summary>The kinds of event that a link can ask for; the names are those in the link.</summary>
public enum LiveOpsDeeplinkType
{
    any,
    themed,
    universal,
}

/// <summary>A link like <c>corvane://liveops?eventid=12</c>, in lower case.</summary>
public sealed partial record LiveOpsDeeplink(string UrlScheme, string Target, IReadOnlyDictionary<string, string?>? Parameters)
{
    /// <summary>Whether a text is a link of an app; web addresses are not.</summary>
    public static bool IsValid(string? deeplink) => deeplink != null && AppLink().IsMatch(deeplink);

    /// <summary>Returns null for a text that is no link.</summary>
    public static LiveOpsDeeplink? Parse(string? deeplink)
    {
        if (deeplink == null || !IsValid(deeplink)) return null;
        var text = deeplink.ToLowerInvariant();
        var colon = text.IndexOf(':');
        var rest = text[(colon + "://".Length)..].Split('?', 2);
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

    public bool IsLiveOpsLink() => Target is "liveops" or "universal";

    public bool IsParameter(string key, out string? value)
    {
        value = null;
        return Parameters != null && Parameters.TryGetValue(key, out value);
    }

    public bool IsEventTypeParameter(out LiveOpsDeeplinkType type)
    {
        type = default;
        return IsParameter("eventtype", out var name) && Enum.GetNames<LiveOpsDeeplinkType>().Contains(name) && Enum.TryParse(name, out type);
    }

    public bool IsEventIdParameter(out int id)
    {
        id = 0;
        return IsParameter("eventid", out var text) && int.TryParse(text, CultureInfo.InvariantCulture, out id);
    }

    public override string ToString() =>
        $"{UrlScheme}://{Target}" + string.Concat(Parameters?.Select((pair, i) => $"{(i == 0 ? '?' : '&')}{pair.Key}={pair.Value}") ?? []);

    [GeneratedRegex(@"(?![https?])\w+:\/\/.+")]
    private static partial Regex AppLink();
}
