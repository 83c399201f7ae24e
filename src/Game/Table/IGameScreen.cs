using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>What is shown over the table while a deal is played, as the table and the session see it.</summary>
public interface IGameScreen
{
    /// <summary>The height at which a background may put its decoration.</summary>
    SceneObject? MedievalImageAnchor { get; }

    /// <summary>The tutorial's view, while the tutorial is played.</summary>
    SceneObject? TutorialVc { get; }

    /// <summary>The highest point that cards may reach.</summary>
    SceneObject TopPoint { get; }

    /// <summary>The lowest point that cards may reach.</summary>
    SceneObject BottomPoint { get; }

    /// <summary>Whether the button that leads to the results has appeared.</summary>
    bool ToResultsButtonShown { get; }

    /// <summary>Whether the screen is laid out; the cards are dealt only then.</summary>
    bool ScreenReady { get; }

    /// <summary>The object that gives developers access to debug tools; null for players.</summary>
    SceneObject? DebugAccess => null;

    void HideFadeImage();

    void HideUI(bool instant, Action? onHidden);

    void ShowUI(bool instant, Action? onShown);

    void SetPlacement(string placement);

    /// <summary>Shows the text of a key for a while.</summary>
    void ShowHint(string hintKey);

    void ShowUndoTooltip(string locKey);

    void SetBannerWaferColor(Color color);

    /// <summary>Sets the width and the vertical centre of the "well done" text, in table units.</summary>
    void ResizeWellDonePanel(float preferredWidth, float positionY);

    /// <summary>Called when the cards of the deal lie on the table.</summary>
    void OnGameFieldReady();

    void ShowLandscapeTutorial(bool instant);
}
