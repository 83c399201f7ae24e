using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Platform;

/// <summary>The state of a request for a reward.</summary>
public enum RewardedState
{
    SceneLoaded,
    PopupShown,
    ShownAd,

    /// <summary>The player has earned it.</summary>
    CompletedAd,
    ClosedAd,
    ClosedPopup,
    SceneUnloaded,

    /// <summary>The request is over.</summary>
    FinallyDone,

    /// <summary>The request has failed.</summary>
    Error,
}

/// <summary>Why a reward was given without an ad, if it was.</summary>
public sealed record RewardedAdditionalData(bool IsFreeKey, bool IsFreeAfter);

/// <summary>Receives each state of a request: the amount with <see cref="RewardedState.CompletedAd"/>, the reason with <see cref="RewardedState.Error"/>.</summary>
public delegate void RewardCallback(RewardedState state, int count, IFallbackData? fallbackData, RewardedAdditionalData? additionalData);

/// <summary>Why the popup is open.</summary>
public enum OpenReason
{
    /// <summary>There was no ad to show.</summary>
    no_ads,

    /// <summary>The offer asks for a popup.</summary>
    show_popup,
}

/// <summary>Grants a reward after the player has watched an ad, or at once when it is free.</summary>
public sealed class RewardedManager(AdsManager ads, IConfigController config, RewardedManagerSettings settings)
{
    /// <summary>The scene of the popup, which lies over the current one.</summary>
    public const string SceneName = "Rewarded";

    readonly HashSet<string> freeKeys = [];
    RewardCallback? callback;
    Action<AdState>? popup;
    Scene? popupScene;
    bool isAccepted, isSpecial;
    int tries, attempts, aborted;
    AnalyticsPopup lastPopup;
    AnalyticsShowReason lastReason;

    /// <summary>Raised when a request ends early; its popup goes at once.</summary>
    public event Action? OnAborted;

    /// <summary>Raised when the click sound is to be played.</summary>
    public event Action? SoundRequested;

    /// <summary>The popup's actions in analytics.</summary>
    public enum AnalyticsAction
    {
        close,
        action,
        custom_button,
    }

    enum AnalyticsShowReason
    {
        no_ads,
        no_internet,
        success,
    }

    enum AnalyticsPopup
    {
        icon_based,
        text_based,
        no_ads,
        no_popup,
    }

    public OpenReason Reason { get; private set; }

    /// <summary>The offer that is asked for.</summary>
    public RewardedItem RewardedItem { get; private set; } = new();

    /// <summary>Whether that offer needs no ad.</summary>
    public bool IsFree => freeKeys.Contains(RewardedItem.Key);

    public int WaitSeconds => settings.WaitSeconds;

    /// <summary>The templates of extra buttons, by the names that offers use.</summary>
    public Dictionary<string, Func<SceneObject, RewardedSpecialButtonBase>> SpecialButtons { get; } = new() { ["Sample"] = RewardedSpecialButtonSample.Build };

    public void SetFreeStatus(string rewardKey, bool isFree)
    {
        if (isFree) freeKeys.Add(rewardKey);
        else freeKeys.Remove(rewardKey);
    }

    public bool IsRewardedReady() => ads.IsRewardedReady(RewardedItem.Placement);

    public bool IsReachable() => AdsManager.IsInternetAvailable;

    /// <summary>Whether the popup looks for an ad before the player asks it to.</summary>
    public bool NeedForceAttempt() => config.GetConfigValue("immediate_cash_attempt", 0) == 1;

    /// <summary>Asks for a reward. There is one request at a time: a new one ends the last.</summary>
    public void GetReward(string rewardKey, RewardCallback onStep)
    {
        if (callback != null) Abort();
        callback = onStep;
        isAccepted = isSpecial = false;
        if (settings.RewardedItems.Find(item => item.Key == rewardKey) is not { } found)
        {
            Fail($"reward key \"{rewardKey}\" not exist in settings");
            return;
        }
        RewardedItem = found;
        if (found.ShowPopup)
        {
            OpenScene(OpenReason.show_popup);
            return;
        }
        lastPopup = AnalyticsPopup.no_popup;
        tries = 1;
        ShowReward();
    }

    /// <summary>Shows the current offer's ad. The popup passes a callback to follow it.</summary>
    public void ShowReward(Action<AdState>? onCallback = null)
    {
        popup = onCallback;
        isAccepted = isSpecial = false;
        if (IsFree)
        {
            ForceComplete();
            return;
        }
        ads.RewardedStateChanged += OnAdStateChanged;
        if (!ads.ShowRewardedVideo(RewardedItem.Placement)) OnAdStateChanged(AdState.noads);
    }

    /// <summary>Gives the reward of the popup's extra button.</summary>
    public void ShowBySpecial(Action<AdState> onCallback)
    {
        popup = onCallback;
        isSpecial = true;
        ForceComplete();
    }

    /// <summary>Gives the reward because ads failed too often.</summary>
    public void GiveAfterTries() => Complete(new(IsFreeKey: false, IsFreeAfter: true));

    /// <summary>Aborts the current request. Its callback gets the final state and nothing more.</summary>
    public void Abort()
    {
        aborted++;
        ads.RewardedStateChanged -= OnAdStateChanged;
        popup = null;
        Drop(TakePopupScene());
        End();
        OnAborted?.Invoke();
    }

    internal void Clicked(AnalyticsAction action)
    {
        SoundRequested?.Invoke();
        if (action == AnalyticsAction.action) tries++;
        if (action != AnalyticsAction.close) attempts++;
        VantrelAnalytics.Create("rewarded_popup_action")
            .AddParam("action", action)
            .AddParam("attempt", attempts)
            .AddParam("reason", lastReason)
            .AddParam("placement", RewardedItem.Placement)
            .AddParam("is_ready", IsRewardedReady() ? 1 : 0)
            .AddParam("type", lastPopup)
            .Send();
    }

    /// <summary>The popup is on screen.</summary>
    internal void PopupShown()
    {
        var isOffer = Reason == OpenReason.show_popup;
        var isReady = IsRewardedReady();
        tries = isOffer ? 0 : 1;
        attempts = 0;
        lastReason = isOffer && isReady ? AnalyticsShowReason.success : IsReachable() ? AnalyticsShowReason.no_ads : AnalyticsShowReason.no_internet;
        lastPopup = !isOffer ? AnalyticsPopup.no_ads : RewardedItem.Sprite.Length > 0 ? AnalyticsPopup.icon_based : AnalyticsPopup.text_based;
        VantrelAnalytics.Create("rewarded_popup_open")
            .AddParam("reason", lastReason)
            .AddParam("placement", RewardedItem.Placement)
            .AddParam("is_ready", isReady ? 1 : 0)
            .AddParam("type", lastPopup)
            .Send();
        Report(RewardedState.PopupShown);
    }

    /// <summary>Unloads the closed popup's scene. For an aborted request there is no callback left to call.</summary>
    internal void PopupClosed(Scene scene)
    {
        if (scene != popupScene) return;

        TakePopupScene();
        var before = aborted;
        Report(RewardedState.ClosedPopup);
        Stage.Current.Scenes.Unload(scene).Done += change =>
        {
            if (aborted != before) return;
            if (change.Error != null) Fail("Scene Unloading: Something went wrong");
            Report(RewardedState.SceneUnloaded);
            End();
        };
    }

    void OpenScene(OpenReason reason)
    {
        Reason = reason;
        var scenes = Stage.Current.Scenes;
        if (!scenes.Names.Contains(SceneName))
        {
            Fail($"Scene {SceneName} not exists in build list");
            return;
        }
        var before = aborted;
        scenes.LoadOnTop(SceneName).Done += change =>
        {
            if (aborted != before) Drop(change.Scene);
            else if (change.Scene == null) Fail("Scene Loading: Something went wrong");
            else OnSceneLoaded(change.Scene);
        };
    }

    void OnSceneLoaded(Scene scene)
    {
        popupScene = scene;
        // A scene change destroys the popup, so it aborts the request.
        Stage.Current.Scenes.ScenesEnded += Abort;
        Report(RewardedState.SceneLoaded);
    }

    Scene? TakePopupScene()
    {
        Stage.Current.Scenes.ScenesEnded -= Abort;
        var scene = popupScene;
        popupScene = null;
        return scene;
    }

    /// <summary>Removes the popup of an ended request, in whatever phase it is.</summary>
    static void Drop(Scene? scene)
    {
        if (scene == null || scene.Root.IsGone) return;

        scene.Root.Active = false;
        Stage.Current.Scenes.Unload(scene);
    }

    void OnAdStateChanged(AdState state)
    {
        switch (state)
        {
            case AdState.noads:
                ads.RewardedStateChanged -= OnAdStateChanged;
                if (popup != null)
                {
                    popup(state);
                }
                else if (RewardedItem.FreeAfter == 1)
                {
                    GiveAfterTries();
                    End();
                }
                else
                {
                    OpenScene(OpenReason.no_ads);
                }
                break;
            case AdState.shown:
                popup?.Invoke(state);
                Report(RewardedState.ShownAd);
                break;
            case AdState.completed:
                Complete(new(IsFreeKey: false, IsFreeAfter: false), state);
                break;
            case AdState.closed:
                ads.RewardedStateChanged -= OnAdStateChanged;
                Close();
                break;
        }
    }

    void ForceComplete()
    {
        Complete(new(IsFreeKey: IsFree, IsFreeAfter: false), AdState.completed);
        Close();
    }

    void Complete(RewardedAdditionalData why, AdState? told = null)
    {
        isAccepted = true;
        if (told is { } state) popup?.Invoke(state);
        SendStatus();
        callback?.Invoke(RewardedState.CompletedAd, isSpecial ? RewardedItem.SpecialCountReward : RewardedItem.CountRewards, null, why);
    }

    void Close()
    {
        Report(RewardedState.ClosedAd);
        if (popup != null) popup(AdState.closed);
        else End();
    }

    void Report(RewardedState state) => callback?.Invoke(state, 0, null, null);

    void End()
    {
        if (callback == null) return;
        if (!isAccepted) SendStatus();
        Finish(RewardedState.FinallyDone);
    }

    void Fail(string reason) => Finish(RewardedState.Error, new MessageFallbackData("[Rewarded] " + reason));

    /// <summary>Calls the callback for the last time. It may request the next reward from within that call.</summary>
    void Finish(RewardedState state, IFallbackData? reason = null)
    {
        var caller = callback;
        callback = null;
        caller?.Invoke(state, 0, reason, null);
    }

    void SendStatus() => VantrelAnalytics.Create("rewarded_popup_status")
        .AddParam("placement", RewardedItem.Placement)
        .AddParam("type", lastPopup)
        .AddParam("state", !isAccepted ? 0 : isSpecial ? 2 : 1)
        .AddParam("attempt", tries)
        .Send();
}
