using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>Marks the windows of a deal from which a long absence leads back to the menu.</summary>
public interface ITimedWindow;

/// <summary>Takes the player to the menu when the program was in the background for a long time.</summary>
public sealed class TimeoutController(
    CorvaneGame game, GameAnalytics analytics, WindowsManager windows, DealFlow flow, GameSceneOnlyModeProvider gameSceneOnly,
    AdsManagerCorvane ads, IRemoteValues remote) : Component
{
    const int DefaultTimeout = 900;

    readonly TimeSpan timeout = TimeSpan.FromSeconds(remote.GetValue(ConfigKeys.ForceQuit, DefaultTimeout, seconds => seconds >= 0, "force quit < 0"));
    DateTime? leftAt;

    /// <summary>Whether the window on top is one that a deal is left from. A lost run isn't left before its results.</summary>
    bool ShouldTimeout =>
        game.GameMode != GameMode.Tutorial && game is not { GameMode: GameMode.HighScore, Result: GameResult.Lost }
        && !gameSceneOnly.GameSceneOnlyModeEnabled && !ads.IsAdShowing && windows.GetTop() is ITimedWindow;

    protected override void OnPauseChanged(bool paused)
    {
        // Its end has been reported, and the next deal has not begun.
        if (flow.IsLeft) return;
        if (paused)
        {
            analytics.OnGameQuit();
            leftAt = ShouldTimeout ? Stage.Time.UtcNow : null;
            return;
        }
        analytics.OnGameContinue();
        if (leftAt is { } departure && Stage.Time.UtcNow - departure > timeout && ShouldTimeout) flow.GoToMenu(uiPlacement: "game_screen");
        leftAt = null;
    }
}
