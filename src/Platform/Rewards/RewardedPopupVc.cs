/*
 * Runs the reward popup from its scene's start to its closing, either as an offer or as the notice
 * that there was no ad. AddScene registers the scene, Build fills the window and wires the
 * buttons, and a press on the video button leads to Try, which shows a video, polls for one or
 * waits for the network. RewardedManager owns the request: it answers through OnVideoChanged,
 * sometimes before ShowReward or ShowBySpecial has returned, and learns from ShowLogic and
 * HideLogic when the popup appears and goes.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Platform;

/// <summary>
/// Offers a reward for watching a video. When there was none to show, it looks for another one,
/// and after several failed tries grants the reward anyway.
/// </summary>
public sealed class RewardedPopupVc(RewardedManager rewards) : AbstractWindowViewController
{
    /// <summary>
    /// Read once and kept, because the manager's Reason changes when a later request opens a popup.
    /// </summary>
    readonly bool isOffer = rewards.Reason == OpenReason.show_popup;
    bool isCompleted;
    int triesUsed;
    /// <summary>
    /// The running LookForVideo or WaitForNetwork, kept so that a lock or a new try can stop it.
    /// </summary>
    Routine? waiting;

    public override string ScreenId => "rewarded_popup";

    /// <summary>Shows the video, or looks for one.</summary>
    public required RewardedAdButton Accept { get; init; }

    public required Button Cancel { get; init; }

    /// <summary>The offer's extra button, if it has one.</summary>
    public RewardedSpecialButtonBase? Special { get; init; }

    /// <summary>Says that there is no network.</summary>
    public required SceneObject NoNetwork { get; init; }

    /// <summary>Registers the popup's scene, which is loaded on top of the current one.</summary>
    public static void AddScene(Stage stage, RewardedManager rewards, ILocalizationListener localization) =>
        stage.Scenes.Add(RewardedManager.SceneName, scene =>
        {
            const int inFront = 1000;
            var windows = scene.Root.AddModuleWindows("Windows", inFront);
            // Build runs only when the loaded scene starts. The manager has set RewardedItem and
            // Reason before loading it, so both can be read there.
            windows.Object.Add(new Opener(() =>
            {
                windows.Initialize(new UiSceneSettings().Add(window => Build(window, rewards)), new DeviceTypeProvider(), localization);
                windows.Open<RewardedPopupVc>(isPopup: true);
            }));
        });

    public static RewardedPopupVc Build(SceneObject window, RewardedManager rewards)
    {
        var offer = rewards.RewardedItem;
        var isOffer = rewards.Reason == OpenReason.show_popup;
        var sheet = window.AddDialog();
        window.Find("Back")!.Get<Panel>()!.Themed(RewardedThemeColorsKey.rw_background_transparent).Shaded();
        sheet.Get<Panel>()!.Themed(RewardedThemeColorsKey.rw_popup_bg);
        if (ThemeManager.GetSpriteStatic(RewardedThemeSpritesKey.rw_popup_bg, out var pattern)) sheet.Add(new Image(pattern));
        if (isOffer) RewardedPopupContent.AddOffer(sheet, offer);
        else RewardedPopupContent.AddNoAds(sheet);
        var title = sheet.AddTitle(isOffer ? offer.TitleKey : nameof(RewardedLocalizationKeys.noads_title)).Themed(RewardedThemeColorsKey.rw_title);
        title.Margins = new(Bottom: 8);

        // Initializers run in the order written, and each adds its object to the sheet: the note,
        // the extra button, the video button, then cancel. A name that is not in SpecialButtons
        // gives null, and the popup has no extra button.
        var popup = window.Add(new RewardedPopupVc(rewards)
        {
            NoNetwork = sheet.AddNote("um_no_internet_popup_text").Object,
            Special = rewards.SpecialButtons.GetValueOrDefault(offer.SpecialButton)?.Invoke(sheet),
            Accept = new(sheet, isOffer ? offer.ButtonOkKey : nameof(RewardedLocalizationKeys.noads_tryagain_button), rewards.IsFree),
            Cancel = sheet.AddPlainButton(isOffer ? offer.ButtonCancelKey : nameof(RewardedLocalizationKeys.noads_cancel_button)),
        });
        popup.Accept.Button.Does(popup.OnAccept);
        popup.Cancel.Does(popup.OnCancel).Get<Panel>()!.Themed(RewardedThemeColorsKey.rw_btn_cancel_highlighted);
        popup.Special?.RewardedAccepted += popup.OnSpecialAccepted;
        popup.Special?.RequestFromButton += popup.OnLockRequested;
        return popup;
    }

    protected override void OnInit()
    {
        // The failed ad that opened a no-ads popup already counts as one try.
        triesUsed = isOffer ? 0 : 1;
        Special?.Show(!isOffer, rewards.RewardedItem, rewards);
    }

    protected override void OnSubscribe()
    {
        Manager.OnEscape = OnCancel;
        if (!isOffer && rewards.NeedForceAttempt()) Try();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        Settle();
        rewards.PopupShown();
    }

    protected override void HideLogic(Action? onComplete)
    {
        base.HideLogic(onComplete);
        rewards.PopupClosed(Object.Scene);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Only the scene of an aborted request goes while its popup is shown.
        if (IsShown) Special?.Cancel();
    }

    /// <summary>
    /// Only a press comes through here. Tries that start by themselves call Try directly and so
    /// don't raise the manager's counts for analytics.
    /// </summary>
    void OnAccept()
    {
        rewards.Clicked(RewardedManager.AnalyticsAction.action);
        Try();
    }

    void OnCancel()
    {
        // Escape comes here, too, whether or not the button can be used.
        if (!Cancel.Usable) return;
        rewards.Clicked(RewardedManager.AnalyticsAction.close);
        Leave();
    }

    /// <summary>
    /// ShowBySpecial reports completed and then closed within the call, so the popup is already
    /// leaving when it returns.
    /// </summary>
    void OnSpecialAccepted()
    {
        Lock();
        rewards.ShowBySpecial(OnVideoChanged);
    }

    /// <summary>
    /// A search that is stopped here doesn't count as a failed try and isn't resumed on release:
    /// Settle lets the player press again, or waits for the network.
    /// </summary>
    void OnLockRequested(bool locksAccept, bool locksCancel)
    {
        waiting?.Stop();
        if (locksAccept) Show(RewardedButtonAdState.good_stub);
        else Settle();
        Cancel.Usable = !locksCancel;
    }

    void Leave()
    {
        // With Cancel locked, Escape can't start a second close while this one runs.
        Lock();
        Manager.Close<RewardedPopupVc>(withOpenPrevious: false);
    }

    void Lock()
    {
        waiting?.Stop();
        Accept.Button.Usable = false;
        Cancel.Usable = false;
        Special?.SetLockState(true);
    }

    /// <summary>
    /// A free offer goes straight to ShowVideo, where the manager completes it without an ad, so it
    /// needs neither a ready video nor a network.
    /// </summary>
    void Try()
    {
        waiting?.Stop();
        if (rewards.IsFree || rewards.IsRewardedReady()) ShowVideo();
        else if (rewards.IsReachable()) waiting = Run(LookForVideo());
        else Settle();
    }

    /// <summary>Lets the player choose, as soon as there is a network.</summary>
    void Settle()
    {
        // A network is enough for the button to be offered; whether a video is ready is only
        // checked in Try.
        var isReady = rewards.IsFree || rewards.IsReachable();
        Show(isReady ? RewardedButtonAdState.good : RewardedButtonAdState.no_wifi);
        if (!isReady) waiting = Run(WaitForNetwork());
    }

    void Show(RewardedButtonAdState state)
    {
        Accept.SetButtonState(state);
        NoNetwork.Active = state == RewardedButtonAdState.no_wifi;
    }

    void ShowVideo()
    {
        Show(RewardedButtonAdState.good_stub);
        // Must come before ShowReward, which may call OnVideoChanged at once, as when there is no
        // ad. Locking afterwards would undo the unlocking done there and leave the player stuck.
        Lock();
        rewards.ShowReward(OnVideoChanged);
    }

    /// <summary>
    /// A video closed early leaves an offer open for another try, but closes a no-ads popup without
    /// a reward. If no ad could be shown, both forms unlock and stay open.
    /// </summary>
    void OnVideoChanged(AdState state)
    {
        if (state == AdState.completed) isCompleted = true;
        else if (state == AdState.closed && (isCompleted || !isOffer)) Leave();
        else if (state is AdState.closed or AdState.noads)
        {
            Cancel.Usable = true;
            Special?.SetLockState(false);
            Settle();
        }
    }

    IEnumerator<Wait> LookForVideo()
    {
        Show(RewardedButtonAdState.loading);
        Accept.SetSeconds(rewards.WaitSeconds);
        // With 7 seconds the button starts at 7, then counts from 6 to 0, with a check after each
        // second: seven checks in all. A video found on the way ends the search without counting a
        // try.
        for (var left = rewards.WaitSeconds - 1; left >= 0; left--)
        {
            yield return Wait.RealSeconds(1);
            Accept.SetSeconds(left);
            if (!rewards.IsRewardedReady()) continue;
            ShowVideo();
            yield break;
        }
        triesUsed++;
        // With FreeAfter 3, an offer gives the reward after three failed searches, but a no-ads
        // popup after two, since it starts at 1. With -1 the player can go on searching without
        // ever getting it this way.
        if (rewards.RewardedItem.FreeAfter == -1 || triesUsed < rewards.RewardedItem.FreeAfter)
        {
            Settle();
            yield break;
        }
        rewards.GiveAfterTries();
        Leave();
    }

    /// <summary>
    /// Checks once a second, first after a full second. When the network is back, a no-ads popup
    /// with the forced attempt configured goes on searching by itself; otherwise the button is
    /// offered again.
    /// </summary>
    IEnumerator<Wait> WaitForNetwork()
    {
        do yield return Wait.RealSeconds(1);
        while (!rewards.IsReachable());
        if (!isOffer && rewards.NeedForceAttempt()) Try();
        else Settle();
    }

    /// <summary>Opens the popup when its scene has started.</summary>
    sealed class Opener(Action open) : Component
    {
        protected override void OnStarted() => open();
    }
}
