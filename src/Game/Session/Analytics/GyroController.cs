using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>Reports where a player turned a device that is locked to portrait. No gyroscope feeds it on a desktop.</summary>
public sealed class GyroController(EventManagerCorvane events, Func<bool> isAwardsOpen)
{
    public void OnLandscapeAttempt()
    {
        var scenes = Stage.Current.Scenes;
        var placement = scenes.Active.Name switch
        {
            CorvaneSceneManager.MenuScene when isAwardsOpen() => "awards",
            CorvaneSceneManager.MenuScene or CorvaneSceneManager.GameScene =>
                scenes.FindAll<WindowsManager>().Select(windows => windows.GetTop()?.ScreenId).FirstOrDefault(id => id != null),
            _ => "loading",
        };
        if (!string.IsNullOrEmpty(placement)) events.SendLandscape(placement);
    }
}
