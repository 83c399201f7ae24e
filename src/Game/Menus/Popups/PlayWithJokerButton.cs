using Corvane.Core;
using Corvane.Game.Session;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>A button that grants a reward at once. It is disabled while there is neither a network nor a video ready, and checks again every second.</summary>
public sealed class PlayWithJokerButton(Button button, AdsManagerCorvane ads) : Component
{
    Routine? poll;

    /// <param name="parent">Where the button stands.</param>
    /// <param name="key">Its text.</param>
    /// <param name="ads">Knows whether a video is ready.</param>
    /// <param name="completed">Takes the reward; it runs first.</param>
    /// <param name="clicked">Sounds and reports the click, and then closes the popup.</param>
    public static PlayWithJokerButton Build(SceneObject parent, string key, AdsManagerCorvane ads, Action completed, Action clicked)
    {
        var button = parent.AddFilledButton(key, completed + clicked);
        return button.Object.Add(new PlayWithJokerButton(button, ads));
    }

    protected override void OnEnabled() => UpdateState();

    protected override void OnFocusChanged(bool focused)
    {
        if (focused && IsActive) UpdateState();
    }

    void UpdateState()
    {
        poll?.Stop();
        poll = Run(WaitForConnection());
    }

    IEnumerator<Wait> WaitForConnection()
    {
        while (!Stage.Get<WebAccess>().IsReachable && !ads.IsRewardedReady("game_joker"))
        {
            button.Usable = false;
            yield return Wait.RealSeconds(1);
        }
        button.Usable = true;
    }
}
