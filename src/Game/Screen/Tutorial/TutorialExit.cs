using Corvane.Game.Session;

namespace Corvane.Game.Screen;

/// <summary>Ends the tutorial and hands the player over to normal play.</summary>
public sealed class TutorialExit(
    DealFlow flow, TutorialProvider provider, GameSceneOnlyModeProvider gameSceneOnly, InterstitialPlacementStartGame startPlacement)
{
    /// <summary>Raised when the won deal has been celebrated.</summary>
    public event Action WinAnimationEnded
    {
        add => flow.WinAnimationEnded += value;
        remove => flow.WinAnimationEnded -= value;
    }

    /// <summary>Whether the player is on the way out already.</summary>
    public bool IsLeft => flow.IsLeft;

    /// <summary>Stores that the player needs no tutorial any more.</summary>
    public void FinishTutorial() => provider.FinishTutorial();

    /// <summary>Leaves for the menu; a game without a menu goes to its run, with no interstitial before it.</summary>
    public void HandleTutorialCompleted()
    {
        FinishTutorial();
        startPlacement.Disabled |= gameSceneOnly.GameSceneOnlyModeEnabled;
        flow.GoToMenu(uiPlacement: gameSceneOnly.GameSceneOnlyModeEnabled ? "tutorial" : "");
    }
}
