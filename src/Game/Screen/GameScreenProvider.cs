using Corvane.Core;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>Opens the game screen that suits device and orientation, replaces it when a phone is turned, and brings the player back to it.</summary>
public sealed class GameScreenProvider(WindowsManager windows, OrientationProvider orientation, IDeviceTypeProvider device) : IGameScreenProvider
{
    GameScreen? current;
    bool isBlocked;

    /// <summary>The game screen that was opened last.</summary>
    public IGameScreen? CurrentGameScreen => current;

    public bool IsCovered => current is { IsSubscribed: false };

    /// <summary>False while a game screen opens that only replaces another after a turn, so that it is not reported again.</summary>
    public bool AllowAnalytics { get; private set; } = true;

    /// <summary>Whether the phone was turned since the game screen was opened, and that may still be replaced.</summary>
    public bool IsOutOfDate => current != null && !isBlocked && current is SpiderLandscapeGameScreen != WantsLandscape;

    bool WantsLandscape => !device.IsTablet() && orientation.CurrentOrientation == LumoScreenOrientation.Landscape;

    /// <param name="placement">Where the player comes from.</param>
    /// <param name="transition">How it comes.</param>
    public IGameScreen OpenGameScreen(string placement, IWindowTransition? transition = null) => current = WantsLandscape
        ? windows.Open<SpiderLandscapeGameScreen, string>(placement, transition: transition)
        : windows.Open<GameScreenVc, string>(placement, transition: transition);

    /// <summary>Closes all windows and opens a new game screen, which analytics does not count.</summary>
    public void ReopenGameScreenForCurrentOrientation()
    {
        AllowAnalytics = false;
        Reopen(null);
        AllowAnalytics = true;
    }

    /// <summary>Closes whatever lies over the game screen.</summary>
    /// <param name="transition">How the screen on top leaves.</param>
    /// <param name="screenChanged">Whether a new game screen had to be opened.</param>
    public void BackToGameScreen(IWindowTransition? transition, out bool screenChanged)
    {
        screenChanged = current == null || IsOutOfDate;
        if (current == null) OpenGameScreen("back");
        else if (screenChanged) Reopen(transition);
        else windows.BackToSelectWindow<GameScreen>(transition);
    }

    /// <summary>Calls as soon as no window lies over the game screen, which may be at once.</summary>
    public void WhenUncovered(Action then) => Deferred.WaitFor(() => !IsCovered, then, windows);

    /// <summary>Keeps the present game screen for good: the deal is over.</summary>
    public void BlockGameScreenReopen() => isBlocked = true;

    void Reopen(IWindowTransition? transition)
    {
        if (isBlocked) return;
        var old = current;
        current = null;
        windows.CloseAll();
        if (old != null) windows.UnloadController(old);
        OpenGameScreen(GameScreen.OrientationChangedPlacement, transition);
    }
}
