using Corvane.Game.Engine;

namespace Corvane.Game.Adapters;

/// <summary>The helps that the player used in earlier attempts at one event level.</summary>
public sealed record LiveOpsStatsSave(string? Key = null, int UsedHintsCount = 0, int UsedUndoCount = 0, int JokersCount = 0)
{
    public static string KeyOf(int eventId, string levelId) => $"liveops_booster_save_{eventId}_{levelId}";

    /// <summary>Returns the sums with one more attempt.</summary>
    public LiveOpsStatsSave Add(GameStats attempt) =>
        new(Key, UsedHintsCount + attempt.UsedHintsCount, UsedUndoCount + attempt.UsedUndoCount, JokersCount + attempt.JokersCount);
}
