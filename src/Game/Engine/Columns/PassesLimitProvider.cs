namespace Corvane.Game.Engine;

/// <summary>Knows whether the stock may be turned over once more; without a limit it always may.</summary>
public sealed class PassesLimitProvider(GameStats stats, int? limit = null)
{
    public bool IsPassesLimitReached => stats.WastePassesCount >= limit;
}
