/*
 * Gathers a request's headers from the settings, the token and the test group. AddContentType only
 * sets a flag, so it has to be called before BuildHeaders, which fills a new dictionary that the
 * caller may extend.
 */
using Corvane.Platform;

namespace Corvane.Tournaments;

/// <summary>Makes the headers of one request; a header without a value is left out.</summary>
public sealed class RequestHeadersBuilder(string? authToken, ILumoAbProvider abProvider, TournamentsSettings settings)
{
    bool hasContentType;

    public RequestHeadersBuilder AddContentType()
    {
        hasContentType = true;
        return this;
    }

    public Dictionary<string, string> BuildHeaders()
    {
        var headers = new Dictionary<string, string>();
        if (hasContentType) headers["Content-Type"] = "application/json";
        TryAddItem("X-LUMO-VERSION", TournamentsSettings.AppVersion, headers);
        TryAddItem("X-LUMO-AUTH-TOKEN", authToken, headers);
        TryAddItem("X-LUMO-EAID", settings.AppId, headers);
        // The two test headers go out together or not at all: with no test set the provider is not
        // asked, and a null or empty group adds neither.
        if (!string.IsNullOrEmpty(settings.AbTest) && abProvider.GetGroup(settings.AbTest) is { Length: > 0 } group)
        {
            headers["X-Lumo-Ab-Test"] = settings.AbTest;
            headers["X-Lumo-Ab-Group"] = group;
        }
        return headers;
    }

    static void TryAddItem(string key, string? value, Dictionary<string, string> headers)
    {
        if (!string.IsNullOrEmpty(value)) headers[key] = value;
    }
}
