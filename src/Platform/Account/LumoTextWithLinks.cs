using System.Text.Json.Serialization;

namespace Corvane.Platform;

/// <summary>A link in a text: where it leads, and the words that stand for it.</summary>
public sealed record LumoUrl(string key, string value);

/// <summary>A consent text with links. Its fields are named as the plug-in sends them.</summary>
public sealed class LumoTextWithLinks
{
    public string message = "";
    public LumoUrl[]? urls;

    [JsonIgnore]
    public string[] Urls => [.. (urls ?? []).Select(url => url.key)];

    /// <summary>The text, with the first occurrence of each link's words marked as a link.</summary>
    [JsonIgnore]
    public string Message => (urls ?? []).Aggregate(message, (text, url) => Mark(text, url.value.Trim()));

    static string Mark(string text, string words)
    {
        var at = words == "" ? -1 : text.IndexOf(words, StringComparison.Ordinal);
        return at < 0 ? text : $"{text[..at]}<a>{words}</a>{text[(at + words.Length)..]}";
    }
}
