using System.Globalization;
using Corvane.Core;

namespace Corvane.LiveOps;

/// <summary>The kinds of event that a link can ask for; the names are those in the link.</summary>
public enum LiveOpsDeeplinkType
{
    any,
    themed,
    universal,
}

/// <summary>A link like <c>corvane://liveops?eventid=12</c>, in lower case.</summary>
public sealed record LiveOpsDeeplink : BaseDeepLink
{
    LiveOpsDeeplink(BaseDeepLink link) : base(link) { }

    /// <summary>Returns null for a text that is no link.</summary>
    public static LiveOpsDeeplink? Parse(string? deeplink) => ParseDeepLink(deeplink) is { } link ? new(link) : null;

    public bool IsLiveOpsLink() => Target is "liveops" or "universal";

    public bool IsEventTypeParameter(out LiveOpsDeeplinkType type)
    {
        type = default;
        return TryGetParameter("eventtype", out var name) && Enum.GetNames<LiveOpsDeeplinkType>().Contains(name) && Enum.TryParse(name, out type);
    }

    public bool IsEventIdParameter(out int id)
    {
        id = 0;
        return TryGetParameter("eventid", out var text) && int.TryParse(text, CultureInfo.InvariantCulture, out id);
    }
}
