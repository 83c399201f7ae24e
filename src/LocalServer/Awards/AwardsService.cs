using System.Globalization;
using Corvane.Core;

namespace Corvane.LocalServer;

/// <summary>
/// The awards service: coordinator, catalog and mirror. It answers from an award's id alone, so trophies keep their pictures for ever:
/// event n has the awards 10n + 1 to 10n + 3, and its pictures are those of its week's look.
/// </summary>
/// <param name="folder">Holds the container of each look.</param>
/// <param name="programme">Says which look an event has.</param>
public sealed class AwardsService(DataFolder folder, EventProgramme programme) : ILocalService
{
    const int AwardsInEvent = 3, IdsPerEvent = 10;
    const string Mirror = "files";

    /// <summary>Returns the name of a look's container.</summary>
    public static string FileOf(int look) => $"look-{look}.qzr";

    /// <summary>Returns the name of the entry for an award's quality, from 1.</summary>
    public static string EntryOf(int quality) => $"award{quality}";

    public Reply Answer(ServiceRequest request) => request.Path.Split('/') switch
    {
        ["api", "coord"] => Success(new { api = new[] { request.Root + Mirror } }),
        ["api", "v1", "awards"] => Success(EventsOf(request.Query("id")).Select(PackageOf)),
        [Mirror, var file] => Reply.File(folder, file),
        _ => Reply.NotFound,
    };

    static Reply Success(object content) => Reply.Json(new { success = true, content, errors = Array.Empty<string>() });

    static IEnumerable<int> EventsOf(string awardIds) => awardIds.Split(',')
        .Select(text => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var id) ? id : 0)
        .Where(id => id % IdsPerEvent is >= 1 and <= AwardsInEvent)
        .Select(id => id / IdsPerEvent)
        .Distinct();

    /// <summary>Each event has a package of its own: a client replaces a package, and with it the list of its awards, by its id.</summary>
    object PackageOf(int eventId)
    {
        var file = new FileInfo(folder.GetPath(FileOf(programme.LookIndexOf(eventId))));
        return new
        {
            id = eventId,
            updated_at = file.LastWriteTimeUtc.ToString("s", CultureInfo.InvariantCulture),
            url = file.Name,
            size = file.Exists ? file.Length : 0,
            awards = Enumerable.Range(1, AwardsInEvent).Select(quality => new { id = $"{eventId * IdsPerEvent + quality}", name = EntryOf(quality) }),
        };
    }
}
