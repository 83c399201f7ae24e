namespace Corvane.Game.Engine;

/// <summary>How long a record stands. The names are part of the stored keys.</summary>
public enum HighScorePeriod
{
    Day = 1,
    Week = 2,
    Month = 3,
    AllTime = 4,
}
