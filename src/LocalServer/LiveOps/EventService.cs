/*
 * Answers three kinds of request: the list of events, the mirror's address, and the packs that the
 * list names. The list covers six weeks, each built by EventOf from its week number, and gives
 * each pack a url relative to the mirror. Answer later resolves those urls, so the urls written
 * here and its patterns must change together.
 */
using System.Globalization;
using System.Text.Json;
using Corvane.Core;

namespace Corvane.LocalServer;

/// <summary>The event service: configuration, coordinator and mirror. It keeps no state, and answers from the date alone.</summary>
public sealed class EventService(TimeProvider time, EventProgramme programme) : ILocalService
{
    // A client asks only at its start and in each new session. The week before stays listed because its event is on display for two more days.
    const int WeeksBefore = 1, WeeksAhead = 4;
    const int SecondsPerDay = 24 * 60 * 60;
    /// <summary>
    /// AwardsService divides an award's id by its own ten to find the event again, so the two
    /// numbers must agree: award 3 of week 105500 is 1055003.
    /// </summary>
    const int AwardIdsPerEvent = 10;
    const string Mirror = "files";

    public Reply Answer(ServiceRequest request) => request.Path.Split('/') switch
    {
        ["api", "v1", "event"] => Configuration(),
        ["api", "coord"] => Reply.Json(new { success = true, content = new { api = new[] { request.Root + Mirror } }, errors = Array.Empty<string>() }),
        [Mirror, "levels", var name] when int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var week) => new(LevelPack(week)),
        [Mirror, var name, var kind] when programme.Looks.FirstOrDefault(look => look.Name == name)?.GetPack(kind) is { } pack => new(pack),
        _ => Reply.NotFound,
    };

    Reply Configuration()
    {
        var week = EventProgramme.WeekOf(time.GetLocalNow().DateTime);
        var events = Enumerable.Range(week - WeeksBefore, WeeksBefore + 1 + WeeksAhead).Select(EventOf);
        // The tag changes when a new week begins or the stamp is raised.
        return Reply.Json(new { content = events }).With("ETag", $"\"{week}-{programme.UpdatedAt}\"");
    }

    object EventOf(int week)
    {
        var lookId = programme.LookIndexOf(week);
        var look = programme.Looks[lookId];
        // Weeks with the same look share this pack's bytes but have different award ids, so
        // custom_awards takes the week as its id in place of the look's.
        var awards = LookPack("awards");
        return new
        {
            id = week,
            updated_at = programme.UpdatedAt,
            local_prefix = look.TextKey,
            analytics_id = look.Name,
            duration = 7 * SecondsPerDay,
            // Who begins to play on a Sunday gets the next event: this one would be over before they know it.
            duration_min = SecondsPerDay,
            conditions = new { start_date = EventProgramme.StartOf(week).ToString("s", CultureInfo.InvariantCulture) + "Z" },
            seasonal_type = look.HasPostcards ? 1 : 0,
            custom_awards = new
            {
                id = week,
                awards.updated_at,
                awards.url,
                awards.size,
                in_pack_type = 0,
                awards = programme.AwardLevels.Select((level, i) =>
                    new { level_condition = level, id = week * AwardIdsPerEvent + i + 1, name = EventLook.AwardName(i + 1) }),
            },
            level_pack = new Resource(week, programme.UpdatedAt, $"levels/{week}", LevelPack(week).Length),
            resource_pack = LookPack("resources"),
            localization = LookPack("texts"),
            banner_pack = LookPack("banner"),
        };

        Resource LookPack(string kind) => new(lookId, programme.UpdatedAt, $"{look.Name}/{kind}", look.GetPack(kind)?.Length ?? 0);
    }

    /// <summary>
    /// The pack is built anew on each call, once for the size in the list and again for the
    /// download, so its content must follow from the week alone.
    /// </summary>
    byte[] LevelPack(int week)
    {
        // S and value count from 0, D from 1. With three stages of 5 levels, the awards stand at
        // levels 5, 10 and 15 with values 0, 1 and 2.
        var sequence = new
        {
            Levels = programme.LevelsOf(week).Select(level =>
                new { S = level.Stage, D = level.Stage + 1, Id = level.Deal.ToString(CultureInfo.InvariantCulture) }),
            Rewards = programme.AwardLevels.Select((level, index) => new { type = "award", level, value = index }),
        };
        return QZRPackageWriter.Pack([("LiveOpsSequence", JsonSerializer.SerializeToUtf8Bytes(sequence))]);
    }

    sealed record Resource(int id, string updated_at, string url, int size);
}
