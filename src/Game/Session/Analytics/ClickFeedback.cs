using Corvane.Game.Shell;
using Corvane.Ui;

namespace Corvane.Game.Session;

/// <summary>Gives the game's buttons their click sound and reports their actions.</summary>
public sealed class ClickFeedback(AudioManager audio, EventManagerCorvane events) : IClickFeedback
{
    public void PlayClick() => audio.PlaySound(SoundType.ButtonClick);

    public void ReportAction(string screenId, string action, bool isPopup)
    {
        if (isPopup) events.SendAlertAction(screenId, action);
        else events.SendScreenAction(screenId, action);
    }
}
