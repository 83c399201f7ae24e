using Corvane.Core;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Menus;

/// <summary>The services that nearly every menu window needs.</summary>
public sealed record MenuServices(
    AudioManager Audio,
    EventManagerCorvane Events,
    InputLocker InputLocker,
    IUpdateManager Clock,
    CurrentUIPlacementProvider Placements,
    StatusBarProvider StatusBar,
    IDeviceTypeProvider Device,
    ITexts Texts,
    WhiteUI White)
{
    const double ClickDelay = 0.3;

    /// <summary>The longest wait for the end of a click. A sound that is stopped, or not played at all, never reports one.</summary>
    const double LongestClick = 0.4;

    const float SwipeSeconds = 0.4f;

    /// <summary>Plays the click sound after a short delay and then does the work, once. Input is locked meanwhile.</summary>
    /// <param name="window">The work is dropped if this is destroyed first.</param>
    /// <param name="work">What the click does.</param>
    public void AfterClick(Component window, Action work)
    {
        var inputLock = InputLocker.LockInput(lockGamePlayInput: true);
        var wait = Moves.Later(ClickDelay + LongestClick, () =>
        {
            inputLock.Unlock();
            if (!window.IsGone) work();
        }).RealTime();
        Audio.PlaySoundWithDelay(SoundType.ButtonClick, ClickDelay, wait.Complete);
    }

    /// <summary>Makes a window the placement that the next screen reports.</summary>
    public void SetCurrentPlacement(IWindowController window) => Placements.CurrentUIPlacement = window.ScreenId;

    /// <summary>Returns the transition that takes a screen away downwards on a phone; null on a tablet.</summary>
    public IWindowTransition? SwipeAway() => Device.IsTablet() ? null : new WindowSwipeTransitionBack(SwipeAnimationType.DownUp, SwipeSeconds);

    /// <summary>Returns the transition from the settings to an option screen. On a tablet one sheet takes the place of the other, and the screen behind stays dimmed.</summary>
    public IWindowTransition SwipeOn() =>
        Device.IsTablet() ? new EmptyTransition() : new WindowSwipeTransitionForward(SwipeAnimationType.FromRightToLeft, SwipeSeconds);

    /// <summary>Returns the transition from an option screen to the one before.</summary>
    public IWindowTransition SwipeBack() =>
        Device.IsTablet() ? new EmptyTransition() : new WindowSwipeTransitionBack(SwipeAnimationType.FromLeftToRight, SwipeSeconds);
}
