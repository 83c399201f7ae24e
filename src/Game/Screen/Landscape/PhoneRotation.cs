using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Replaces the game screen when a phone is turned during a deal. Under any window but the new-game dialog that waits for the player's return.</summary>
public sealed class PhoneRotation(
    GameScreenProvider screens,
    WindowsManager windows,
    OrientationProvider orientation,
    GameScreenNavigation navigation,
    GameController table,
    DealFlow flow,
    AudioManager audio) : Component
{
    protected override void OnCreated() => orientation.OrientationChanged += OnOrientationChanged;

    protected override void OnDestroyed() => orientation.OrientationChanged -= OnOrientationChanged;

    void OnOrientationChanged(LumoScreenOrientation _)
    {
        var top = windows.GetTop();
        if (flow.IsLeft || !screens.IsOutOfDate || top is not (GameScreen or DialogNewGameVc)) return;
        audio.StopAllSounds();
        screens.ReopenGameScreenForCurrentOrientation();
        table.WinAnimation.Skip();
        if (top is DialogNewGameVc) navigation.AskForNewGame();
    }
}
