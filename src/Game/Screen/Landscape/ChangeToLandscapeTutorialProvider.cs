using Corvane.Core;
using Corvane.Game.Engine;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Decides whether a phone's player is told that the game can be played on its side: once, and only if they haven't found out.</summary>
public sealed class ChangeToLandscapeTutorialProvider(
    IDataProvider dataProvider, GameModeProvider gameMode, IDeviceTypeProvider device, OrientationProvider orientation)
{
    const string LandscapeUsedKey = "landscape_used", ShowedTimesKey = "landscape_tutor_showed_times";
    const int MaxShowTimes = 1;

    public bool ShouldShowTutorial => IsEnabled
        && gameMode.CurrentGameMode != GameMode.Tutorial
        && !dataProvider.GetValue(LandscapeUsedKey, false)
        && ShowedTimes < MaxShowTimes;

    bool IsEnabled => !device.IsTablet() && orientation.OrientationChangeEnabled;

    int ShowedTimes => dataProvider.GetValue(ShowedTimesKey, 0);

    /// <summary>Begins to follow the orientation, once that is settled.</summary>
    public void Init()
    {
        OnOrientationChanged(orientation.CurrentOrientation);
        if (IsEnabled) orientation.OrientationChanged += OnOrientationChanged;
    }

    public void OnTutorialShown() => dataProvider.SetValue(ShowedTimesKey, ShowedTimes + 1);

    void OnOrientationChanged(LumoScreenOrientation now)
    {
        if (now == LumoScreenOrientation.Landscape) dataProvider.SetValue(LandscapeUsedKey, true);
    }
}
