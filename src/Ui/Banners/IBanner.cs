namespace Corvane.Ui;

/// <summary>A banner as its start screen sees it: shown and hidden with the screen, and listening while the screen has input.</summary>
public interface IBanner
{
    void Show();

    void Hide();

    void Subscribe();

    void Unsubscribe();

    /// <summary>The screen has become tall or wide.</summary>
    void OnOrientationChanged(LumoScreenOrientation orientation) { }
}
