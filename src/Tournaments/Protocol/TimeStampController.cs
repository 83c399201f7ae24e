namespace Corvane.Tournaments;

/// <summary>The server's clock, kept as its distance from the device's. All times are Unix seconds.</summary>
public sealed class TimeStampController
{
    long offsetFromServer;

    /// <summary>Whether the server has told its time in this session.</summary>
    public bool HasServerTimeStamp { get; private set; }

    /// <summary>The server's present time; until it has told it, by the last known offset.</summary>
    public long ServerTimeStamp => ApplyServerTimeStamp(Optimize.Now);

    public void UpdateTimeStamp(long serverTime)
    {
        offsetFromServer = Optimize.Now - serverTime;
        HasServerTimeStamp = true;
    }

    /// <summary>Moves a time from the device's clock onto the server's.</summary>
    public long ApplyServerTimeStamp(long localTime) => localTime - offsetFromServer;

    /// <summary>Marks the server's time as unknown until the next answer; the offset keeps its value.</summary>
    public void ResetTimeStamp() => HasServerTimeStamp = false;
}
