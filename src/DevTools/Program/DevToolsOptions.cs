using Corvane.Stages;
using Corvane.Tournaments;

namespace Corvane.DevTools;

/// <summary>The command line of the developer tools: the game's own options, and one more.</summary>
/// <param name="Start">What the game takes too.</param>
/// <param name="Tournaments">The tournaments' server, or null while they are switched off.</param>
public sealed record DevToolsOptions(StartOptions Start, TournamentsServerLink? Tournaments)
{
    public const string Usage = StartOptions.Usage + "\n--tournaments [URL]     switch the tournaments on, with this server or the one inside the game";

    /// <summary>Reads a command line; a mistake in it is a <see cref="FormatException"/>.</summary>
    public static DevToolsOptions Parse(IEnumerable<string> arguments)
    {
        var rest = arguments.ToList();
        var at = rest.IndexOf("--tournaments");
        if (at < 0) return new(StartOptions.Parse(rest), null);

        var hasAddress = at + 1 < rest.Count && Uri.TryCreate(rest[at + 1], UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";
        var link = new TournamentsServerLink { ReleaseUrl = hasAddress ? rest[at + 1] : "" };
        rest.RemoveRange(at, hasAddress ? 2 : 1);
        return new(StartOptions.Parse(rest), link);
    }
}
