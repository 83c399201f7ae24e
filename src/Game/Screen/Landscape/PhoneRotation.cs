using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>
/// Replaces the game screen when a phone is turned during a deal. Under any window but the new-game dialog, the replacement waits
/// until that window closes.
/// </summary>
public sealed class PhoneRotation(
    GameScreenProvider screens,
    WindowsManager windows,
    OrientationProvider orientation,
    GameScreenNavigation navigation,
    GameController table,
    DealFlow flow,
    AdsManagerCorvane ads,
    AudioManager audio) : Component
{
    protected override void OnCreated() => orientation.OrientationChanged += OnOrientationChanged;

    protected override void OnDestroyed() => orientation.OrientationChanged -= OnOrientationChanged;

    /// <summary>Catches up with a turn that happened under another window.</summary>
    protected override void OnLateUpdate()
    {
        if (windows.GetTop() is GameScreen { IsSubscribed: true }) Replace();
    }

    void OnOrientationChanged(LumoScreenOrientation _) => Replace();

    void Replace()
    {
        var top = windows.GetTop();
        if (flow.IsLeft || !screens.IsOutOfDate || top is not (GameScreen or DialogNewGameVc)) return;
        // The settings ask the same question, over a hidden game screen.
        if (screens.CurrentGameScreen is not GameScreen { IsShown: true }) return;
        audio.StopAllSounds();
        // The new screen shows it again, at the edge that suits it.
        ads.HideBanner();
        screens.ReopenGameScreenForCurrentOrientation();
        if (top is DialogNewGameVc) navigation.RepeatQuestion();
        // What follows a celebration waits for the question, so that comes first.
        table.WinAnimation.Skip();
    }
}
