using Corvane.Game.Session;
using Corvane.Game.Shell;

namespace Corvane.Game.App;

/// <summary>Hands a link to the module that it names, unless this is a bad moment or the player's first session.</summary>
abstract class AbstractDeepLinkHandler(IEnumerable<IDeepLinkTarget> targets, AdsManagerCorvane ads, SessionCounter sessions)
{
    const string Body = "vantrelcorvanespider://", Liveops = "liveops", Tournament = "tournaments", Universal = "universal";

    protected abstract bool IsOpenedScreenWorksWithDeeplink { get; }

    /// <summary>Returns whether the link was acted on.</summary>
    public bool ProcessDeepLink(string link)
    {
        if (link.Length == 0 || ads.IsAdShowing || sessions.Session < 2 || !IsOpenedScreenWorksWithDeeplink) return false;
        if (Names(Liveops)) return Route(Liveops);
        if (Names(Tournament)) return Route(Tournament);
        return Names(Universal) && (Route(Liveops) || Route(Tournament));

        bool Names(string host) => link.Contains(Body + host, StringComparison.Ordinal);

        bool Route(string host) => targets.FirstOrDefault(target => target.LinkHost == host) is { AcceptsLinks: true } found && Execute(found, link);
    }

    protected abstract bool Execute(IDeepLinkTarget target, string link);
}
