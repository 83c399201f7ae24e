using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;

namespace Corvane.Game.Adapters;

/// <summary>A daily deal: the id of its level, and the text of its cards.</summary>
public sealed record CorvaneDCLevel(ushort LevelId, string Level);

/// <summary>The base for a game whose daily deals come from a database of their own. Spider's come from <see cref="SpiderDailyChallengeConfig"/>.</summary>
public abstract class DailyLevelProvider(EventManagerCorvane events, int maxLevelsCount)
{
    /// <summary>Returns the deal of a day, or null when it has none.</summary>
    public virtual CorvaneDCLevel? GetLevel(DateTime selectedDate) => null;

    protected int GetRandomLevelId() => Stage.Current.Random.Next(1, maxLevelsCount + 1);

    protected void SendGameDataError(ErrorSource errorSource, ErrorType errorType, string paramName, string errorMessage) =>
        events.SendGameDataError(errorSource, errorType, paramName, errorMessage);
}
