using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>What is shown over the table while a deal is played, as the table and the session see it.</summary>
public interface IGameScreen
{
    /// <summary>The height at which a background may put its decoration.</summary>
    SceneObject? MedievalImageAnchor { get; }

    /// <summary>The lessons of the first deal, while that is played.</summary>
    SceneObject? TutorialVc { get; }

    /// <summary>The highest point that cards may reach.</summary>
    SceneObject TopPoint { get; }

    /// <summary>The lowest point that cards may reach.</summary>
    SceneObject BottomPoint { get; }

    /// <summary>Whether the button that leads to the results has appeared.</summary>
    bool ToResultsButtonShown { get; }

    /// <summary>Whether everything stands in its place; the cards wait for it.</summary>
    bool ScreenReady { get; }

    /// <summary>What developers reach over the screen; none for players.</summary>
    SceneObject? DebugAccess => null;

    void HideFadeImage();

    void HideUI(bool instant, Action? onHidden);

    void ShowUI(bool instant, Action? onShown);

    void SetPlacement(string placement);

    /// <summary>Shows the text of a key for a while.</summary>
    void ShowHint(string hintKey);

    void ShowUndoTooltip(string locKey);

    void SetBannerWaferColor(Color color);

    /// <summary>Gives the words of a win their width and the height of their middle, both in table units.</summary>
    void ResizeWellDonePanel(float preferredWidth, float positionY);

    /// <summary>Called when the cards of the deal lie on the table.</summary>
    void OnGameFieldReady();

    void ShowLandscapeTutorial(bool instant);
}
