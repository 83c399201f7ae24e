using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>What is shown over the table while a deal is played, as the table and the session see it.</summary>
public interface IGameScreen
{
    /// <summary>The highest point that cards may reach.</summary>
    SceneObject TopPoint { get; }

    /// <summary>The lowest point that cards may reach.</summary>
    SceneObject BottomPoint { get; }

    /// <summary>Whether everything stands in its place; the cards wait for it.</summary>
    bool ScreenReady { get; }

    void HideFadeImage();

    void HideUI(bool instant, Action? onHidden);

    void ShowUI(bool instant, Action? onShown);

    /// <summary>Shows the text of a key for a while.</summary>
    void ShowHint(string hintKey);

    void ResizeWellDonePanel(float preferredWidth, float positionY);
}

/// <summary>Shows how a deal has ended.</summary>
public interface IWinScreenProvider
{
    /// <summary>Opens the results of the present deal.</summary>
    void OpenWinScreen();
}
