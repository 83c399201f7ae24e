using System.Globalization;

namespace Corvane.Tournaments;

/// <summary>Walks through all pages of the trophies, and keeps them as one record.</summary>
public sealed class BackendTrophiesController(string endpoint, string infoKey, BackendServices services)
    : BackendCachingController<TrophiesResponseData>(endpoint, infoKey, services)
{
    List<TrophyResponseData?> collected = [];

    /// <summary>The page to ask for; null once the last one has come.</summary>
    int? nextPage;

    protected override string Endpoint => string.Format(CultureInfo.InvariantCulture, base.Endpoint, nextPage);

    /// <summary>Reports once: true after the last page, false as soon as one fails.</summary>
    public void TrophyRequest(string? token, Action<bool> onTrophies)
    {
        collected = [];
        nextPage = 1;
        Request(token, OnPage);

        void OnPage(bool success)
        {
            if (success && nextPage != null) Request(token, OnPage);
            else onTrophies(success);
        }
    }

    protected override bool Accept(TrophiesResponseData page)
    {
        if (page.items is not { Count: > 0 }) return false;
        collected.AddRange(page.items);
        if (page.current_page >= page.total_pages)
        {
            nextPage = null;
            return base.Accept(new(collected));
        }
        // A server that answers with an earlier page would be asked for the same one for ever.
        if (page.current_page < nextPage) return false;
        nextPage = page.current_page + 1;
        return true;
    }
}
