using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Opens the results of the deal's mode. On a phone it swaps the results of a run when the device is turned.</summary>
public sealed class WinScreenProvider(
    CorvaneGame game, WindowsManager windows, HighScoreProvider highScore, OrientationProvider orientation, IDeviceTypeProvider device) : IDisposable
{
    /// <summary>The table needs these frames to fit the turned window, before its picture is taken.</summary>
    const int FramesToRefit = 2;

    Routine? swap;

    /// <summary>False while the screen is one that was reopened after a turn: it is neither reported nor counted again.</summary>
    public bool AllowAnalytics { get; private set; } = true;

    /// <summary>The results that were opened last.</summary>
    public IWinScreen? CurrentWinScreen { get; private set; }

    bool IsPhoneOnItsSide => !device.IsTablet() && orientation.CurrentOrientation == LumoScreenOrientation.Landscape;

    /// <summary>The templates of all results screens.</summary>
    public static UiSceneSettings GetTemplates(ResultsServices services) => new UiSceneSettings()
        .Add(window => WinScreenVc.Build(window, services))
        .Add(window => DailyWInScreenVc.Build(window, services))
        .Add(window => LiveOpsWinScreenVc.Build(window, services))
        .Add(window => EndlessModeWinScreenVc.Build(window, services))
        .Add(window => EndlessModeWinScreenVcNHS.Build(window, services))
        .Add(window => SpiderLandscapeWinScreen.Build(window, services));

    /// <summary>Opens the results and plays their opening. The tutorial has none.</summary>
    public IWinScreen? OpenWinScreen()
    {
        AllowAnalytics = true;
        CurrentWinScreen = game.GameMode switch
        {
            GameMode.Random => windows.Open<WinScreenVc>(),
            GameMode.HighScore when IsPhoneOnItsSide => windows.Open<SpiderLandscapeWinScreen>(),
            GameMode.HighScore when highScore.NhsEnabled => windows.Open<EndlessModeWinScreenVcNHS>(),
            GameMode.HighScore => windows.Open<EndlessModeWinScreenVc>(),
            GameMode.DailyChallenge => windows.Open<DailyWInScreenVc>(),
            GameMode.LiveOps => windows.Open<LiveOpsWinScreenVc>(),
            _ => CurrentWinScreen,
        };
        CurrentWinScreen?.PlayAnimations(instant: false);
        orientation.OrientationChanged -= HandleOrientationChanged;
        orientation.OrientationChanged += HandleOrientationChanged;
        return CurrentWinScreen;
    }

    public void Dispose() => orientation.OrientationChanged -= HandleOrientationChanged;

    void HandleOrientationChanged(LumoScreenOrientation newOrientation)
    {
        // The other results arrange themselves for any window, and would be replaced by those of a run that wasn't played.
        if (device.IsTablet() || game.GameMode != GameMode.HighScore) return;
        CurrentWinScreen?.StopAnimations();
        swap?.Stop();
        swap = Deferred.WaitFrames(FramesToRefit, Reopen, windows);
    }

    void Reopen()
    {
        AllowAnalytics = false;
        windows.CloseTopmost(withOpenPrevious: false);
        CurrentWinScreen = IsPhoneOnItsSide ? windows.Open<SpiderLandscapeWinScreen>() : windows.Open<EndlessModeWinScreenVc>();
        CurrentWinScreen.PlayAnimations(instant: true);
    }
}
