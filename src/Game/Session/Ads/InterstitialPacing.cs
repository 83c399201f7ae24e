using Corvane.Game.Engine;
using Corvane.Game.Shell;

namespace Corvane.Game.Session;

/// <summary>Decides whether enough was played for an interstitial in the middle of a deal. Time out of focus doesn't count.</summary>
public sealed class InterstitialPacing(TimeProvider time, Func<int> wonScreens, FinishedDealsProvider finishedDeals) : IApplicationFocusListener
{
    long? leftAt;

    public bool InterstitialsInProgressEnabled { get; private set; }

    /// <summary>The least number of seconds between two of them.</summary>
    public int InterstitialInProgressDelay { get; private set; }

    public int MinSolved { get; private set; }

    public int MinDeals { get; private set; }

    /// <summary>When the clock was last reset, in Unix seconds.</summary>
    public long GsInterTimestamp { get; private set; }

    /// <summary>The seconds spent out of focus since then.</summary>
    public long BackgroundGsInterDiff { get; private set; }

    public bool IsProgressInterstitialReady => wonScreens() >= MinSolved
        && finishedDeals.Count >= MinDeals
        && SecondsNow - GsInterTimestamp - BackgroundGsInterDiff >= InterstitialInProgressDelay;

    long SecondsNow => time.GetUtcNow().ToUnixTimeSeconds();

    public void ReadConfig(IRemoteValues config)
    {
        InterstitialsInProgressEnabled = config.GetValue(ConfigKeys.GsInterState, 0, state => state is 0 or 1, "gsinter_state != 0 && != 1") == 1;
        InterstitialInProgressDelay = NotNegative(ConfigKeys.GsInterDelay, 7200);
        MinSolved = NotNegative(ConfigKeys.GsInterMinSolved, 1);
        MinDeals = NotNegative(ConfigKeys.GsInterMinDeals, 0);

        int NotNegative(string key, int usual) => config.GetValue(key, usual, value => value >= 0, key + " < 0");
    }

    /// <summary>Resets the clock.</summary>
    public void SetGsInterTimestamp()
    {
        GsInterTimestamp = SecondsNow;
        BackgroundGsInterDiff = 0;
        leftAt = null;
    }

    public void OnApplicationFocusChanged(bool hasFocus)
    {
        if (!InterstitialsInProgressEnabled) return;
        if (hasFocus && leftAt is { } left) BackgroundGsInterDiff += SecondsNow - left;
        leftAt = hasFocus ? null : SecondsNow;
    }
}
