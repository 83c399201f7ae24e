using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>What comes between the end of a deal and its results: the rate dialog, or else the ad placement.</summary>
public sealed class WayToResults(
    IDealScreens screens, ILumoUtils utils, AdsManagerCorvane ads, InterstitialPlacementGameWin gameWin, OrientationProvider orientation,
    IDeviceTypeProvider device, CurrentUIPlacementProvider placement, InputLocker inputLocker, WhiteUI white, Component scene)
{
    /// <summary>How long the last position of a run stays in sight.</summary>
    const float LastLookSeconds = 0.5f;

    /// <summary>Asks for the rate dialog or the interstitial, then calls <paramref name="openResults"/>.</summary>
    public void Lead(GameMode mode, Action openResults)
    {
        if (utils.ShowRateDialog(GetRateDelayMilliseconds(mode)))
        {
            Arrive(mode, openResults);
            return;
        }
        screens.HideHud();
        gameWin.ShowInterstitial(() => Arrive(mode, openResults));
    }

    /// <summary>A won stage has no results: the ad placement comes behind the white overlay, and then the next stage.</summary>
    public void LeadToNextStage(Action startStage) => white.FadeIn(() => gameWin.ShowInterstitial(startStage));

    public void HideBanner() => ads.HideBanner();

    /// <summary>The dialog waits until the results of the mode have come in.</summary>
    int GetRateDelayMilliseconds(GameMode mode) => mode switch
    {
        GameMode.HighScore when !device.IsTablet() && orientation.CurrentOrientation == LumoScreenOrientation.Landscape => 1100,
        GameMode.HighScore or GameMode.DailyChallenge => 900,
        GameMode.LiveOps => 700,
        _ => 0,
    };

    void Arrive(GameMode mode, Action openResults)
    {
        screens.PrepareForResults();
        placement.CurrentUIPlacement = "game_screen";
        if (mode != GameMode.HighScore)
        {
            openResults();
            return;
        }
        var inputLock = inputLocker.LockInput(lockGamePlayInput: true);
        Moves.Later(LastLookSeconds, openResults).On(scene).OnEnded(inputLock.Unlock);
    }
}
