/*
 * Listens for windows, cross-promotions and links from OnCreated on, and reacts to each. A window
 * that opens updates the tracker, the status bar and the banner; a cross-promotion takes an input
 * lock and gives it back after closing. Links are cleared as they come, and again when the game
 * resumes with a window open, so that none is acted on later.
 */
using Corvane.Game.Engine;
using Corvane.Game.Menus;
using Corvane.Game.Session;
using Corvane.Game.Shell;
using Corvane.Game.Table;
using Corvane.Platform;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.App;

/// <summary>Follows the windows over a deal for analytics and ads, and locks the input while a cross-promotion shows.</summary>
sealed class GameSceneWatcher(
    GameMode mode, WindowsManager windows, WindowTracker tracker, IWindowsInfoProvider windowsInfo, AdsManagerCorvane ads,
    DeeplinkReceiver links, InputLocker inputLocker, StatusBarProvider statusBar) : Component
{
    const double UnlockSeconds = 0.5;

    InputLocker.InputLock? crossPromoLock;

    protected override void OnCreated()
    {
        windows.OpenWindow += OnWindowOpened;
        ads.CrossPromoStateChanged += OnCrossPromoStateChanged;
        links.OnDeepLinkReceived += DropLink;
    }

    protected override void OnPauseChanged(bool paused)
    {
        if (paused || windows.GetTop() is not { } window) return;
        tracker.OnResumed(window.ScreenId);
        links.Clear();
    }

    protected override void OnDestroyed()
    {
        ads.CrossPromoStateChanged -= OnCrossPromoStateChanged;
        links.OnDeepLinkReceived -= DropLink;
    }

    void DropLink(string link) => links.Clear();

    void OnWindowOpened(IWindowController window)
    {
        if (mode != GameMode.Tutorial) windowsInfo.CurrentScreenId = window.ScreenId;
        tracker.OnWindowOpened(window, countsAlerts: true);
        var isPale = window is SettingsScreenVc or OptionScreen or CustomizationScreenVc;
        if (!windows.IsTablet()) statusBar.SetStyle(isPale ? StatusBarStyle.Dark : StatusBarStyle.Light);
        // In the tutorial the game screen leaves the banner as it is; other windows hide it in any
        // mode.
        if (window is not IGameScreen) ads.HideBanner();
        else if (mode != GameMode.Tutorial) ads.ShowBanner();
    }

    void OnCrossPromoStateChanged(CrossPromoState state)
    {
        // A repeated shown keeps the lock already held, since the field can give back only one.
        if (state == CrossPromoState.shown) crossPromoLock ??= inputLocker.LockInput(lockGamePlayInput: true);
        if (state != CrossPromoState.closed || crossPromoLock == null) return;
        // The delegate holds on to this lock, so the field can be cleared at once, and a promotion
        // shown within the half second takes a lock of its own.
        Moves.Later(UnlockSeconds, crossPromoLock.Unlock).On(this);
        crossPromoLock = null;
    }
}
