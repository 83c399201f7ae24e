namespace Corvane.Ui;

/// <summary>Plays the click sound and reports the analytics action of a button. The game binds one; a module may give its manager another.</summary>
public interface IClickFeedback
{
    void PlayClick();

    /// <summary>Reports an action of the player in the window with this screen id.</summary>
    void ReportAction(string screenId, string action, bool isPopup);
}
