using Corvane.Game.Engine;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>Marks the windows of a deal from which a long absence leads back to the menu.</summary>
public interface ITimedWindow;

/// <summary>Takes the player to the menu when the program was in the background for a long time.</summary>
public sealed class TimeoutController : Component
{
    const int DefaultTimeout = 900;

    CorvaneGame? game;
    GameAnalytics analytics = null!;
    WindowsManager windows = null!;
    DealFlow flow = null!;
    GameSceneOnlyModeProvider gameSceneOnly = null!;
    TimeSpan timeout;
    DateTime? leftAt;

    /// <summary>Whether the window on top is one that a deal is left from.</summary>
    bool ShouldTimeout => game is { GameMode: not GameMode.Tutorial } && !gameSceneOnly.GameSceneOnlyModeEnabled && windows.GetTop() is ITimedWindow;

    public void Init(
        CorvaneGame game, GameAnalytics analytics, WindowsManager windows, DealFlow flow, GameSceneOnlyModeProvider gameSceneOnly, IRemoteValues remote)
    {
        (this.game, this.analytics, this.windows, this.flow, this.gameSceneOnly) = (game, analytics, windows, flow, gameSceneOnly);
        timeout = TimeSpan.FromSeconds(remote.GetValue(ConfigKeys.ForceQuit, DefaultTimeout, seconds => seconds >= 0, "force quit < 0"));
    }

    protected override void OnPauseChanged(bool paused)
    {
        if (game == null) return;
        if (paused)
        {
            analytics.OnGameQuit();
            leftAt = ShouldTimeout ? Stage.Time.UtcNow : null;
            return;
        }
        analytics.OnGameContinue();
        if (leftAt is { } departure && Stage.Time.UtcNow - departure > timeout && ShouldTimeout)
            flow.GoToMenu(uiPlacement: "game_screen");
        leftAt = null;
    }
}
