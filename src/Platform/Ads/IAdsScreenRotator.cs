namespace Corvane.Platform;

/// <summary>Turns the screen back after an advertisement has turned it. A desktop needs none.</summary>
public interface IAdsScreenRotator
{
    /// <summary>Called before the plug-in is asked to show an advertisement over the whole screen.</summary>
    void BeforeShowCall();

    /// <summary>Called with each state of such an ad, before any other listener.</summary>
    void OnAdsStateChanged(AdState state);
}
