namespace Corvane.Game.App;

/// <summary>Stands where advertisements would be shown. There are none, and whoever waits for one goes on at once.</summary>
public sealed class AdsManagerCorvane
{
    public void ShowInterstitial(Action onFinished) => onFinished();
}
