using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Platform;

/// <summary>
/// Offers a reward for watching a video. When there was none to show, it looks for another one,
/// and after some tries the player gets the reward for their patience.
/// </summary>
public sealed class RewardedPopupVc : AbstractWindowViewController
{
    RewardedManager rewards = null!;
    bool isAborted, isCompleted, isOffer;
    int triesUsed;
    Routine? waiting;

    public override string ScreenId => "rewarded_popup";

    /// <summary>Shows the video, or looks for one.</summary>
    public required Button Accept { get; init; }

    public required Button Cancel { get; init; }

    /// <summary>Counts down while a video is looked for.</summary>
    public required Caption Seconds { get; init; }

    public required SceneObject Spinner { get; init; }

    /// <summary>Says that there is no network.</summary>
    public required SceneObject NoNetwork { get; init; }

    /// <summary>Makes the popup's scene known. It lies over the present one, in front of the windows of a layer.</summary>
    public static void AddScene(Stage stage, RewardedManager rewards, ILocalizationListener localization) =>
        stage.Scenes.Add(RewardedManager.SceneName, scene =>
        {
            const int inFront = 1000;
            var windows = scene.Root.AddModuleWindows("Windows", inFront);
            windows.Object.Add(new Opener(() =>
            {
                windows.Initialize(new UiSceneSettings().Add(window => Build(window, rewards)), new DeviceTypeProvider(), localization);
                windows.Open<RewardedPopupVc>(isPopup: true);
            }));
        });

    public static RewardedPopupVc Build(SceneObject window, RewardedManager rewards)
    {
        var (offer, isOffer) = (rewards.RewardedItem, rewards.Reason == OpenReason.show_popup);
        var sheet = window.AddDialog();
        sheet.AddTitle(isOffer ? offer.TitleKey : "noads_title").Margins = new(0, isOffer ? 0 : 8, 0, 0);
        if (isOffer && offer.Sprite.Length > 0) AddPicture(sheet, offer);
        else if (isOffer) sheet.AddNote(offer.DescriptionLocalizationKey);
        var noNetwork = sheet.AddNote("um_no_internet_popup_text").Object;
        var spinner = sheet.AddChild("Search");
        spinner.Add(new Row { Align = new(0.5f), Padding = new(0, 12, 0, 0) });
        spinner.AddSpinner();
        var seconds = spinner.Children[0].AddText(null, ProjectFontStyle.HeadlineBold).Centred();
        seconds.Object.Fill();
        return window.Add(new RewardedPopupVc
        {
            Accept = sheet.AddFilledButton(isOffer ? offer.ButtonOkKey : "common_try_again"),
            Cancel = sheet.AddPlainButton(isOffer ? offer.ButtonCancelKey : "common_cancel"),
            Seconds = seconds,
            Spinner = spinner,
            NoNetwork = noNetwork,
            rewards = rewards,
            isOffer = isOffer,
            triesUsed = isOffer ? 0 : 1,
        });
    }

    protected override void OnInit() => Settle();

    protected override void OnSubscribe()
    {
        Accept.Clicked += OnAccept;
        Cancel.Clicked += OnCancel;
        Manager.OnEscape = OnCancel;
        if (!isOffer && rewards.NeedForceAttempt()) Try();
    }

    protected override void OnUnsubscribe()
    {
        Accept.Clicked -= OnAccept;
        Cancel.Clicked -= OnCancel;
    }

    protected override void ShowLogic(Action? onComplete)
    {
        rewards.OnAborted += OnAborted;
        base.ShowLogic(onComplete);
        rewards.PopupShown();
    }

    protected override void HideLogic(Action? onComplete)
    {
        base.HideLogic(onComplete);
        rewards.OnAborted -= OnAborted;
        rewards.PopupClosed(Object.Scene, isAborted);
    }

    static void AddPicture(SceneObject sheet, RewardedItem offer)
    {
        const float height = 120;
        var picture = sheet.AddChild("Picture");
        picture.Add(new Image(offer.Sprite) { TakesClicks = false, KeepAspect = true });
        picture.Add(new SizeHint { PreferredHeight = height });
        if (offer.WithCounter) sheet.AddNote().Text = $"× {offer.CountRewards}";
    }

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

    void OnAborted()
    {
        isAborted = true;
        Leave();
    }

    void Leave()
    {
        waiting?.Stop();
        Accept.Usable = Cancel.Usable = false;
        Manager.Close<RewardedPopupVc>(withOpenPrevious: false);
    }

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
        var isReady = rewards.IsFree || rewards.IsReachable();
        Show(canAccept: isReady, isOffline: !isReady);
        if (!isReady) waiting = Run(WaitForNetwork());
    }

    void Show(bool canAccept, bool isOffline = false, bool isLooking = false)
    {
        Accept.Usable = canAccept;
        NoNetwork.Active = isOffline;
        Spinner.Active = isLooking;
    }

    void ShowVideo()
    {
        Show(canAccept: false);
        Cancel.Usable = false;
        rewards.ShowReward(OnVideoChanged);
    }

    void OnVideoChanged(AdState state)
    {
        if (isAborted) return;
        if (state == AdState.completed) isCompleted = true;
        else if (state == AdState.closed && (isCompleted || !isOffer)) Leave();
        else if (state is AdState.closed or AdState.noads)
        {
            Cancel.Usable = true;
            Settle();
        }
    }

    IEnumerator<Wait> LookForVideo()
    {
        Show(canAccept: false, isLooking: true);
        for (var left = rewards.WaitSeconds; left > 0; left--)
        {
            Seconds.Text = $"{left}";
            yield return Wait.RealSeconds(1);
            if (!rewards.IsRewardedReady()) continue;
            ShowVideo();
            yield break;
        }
        triesUsed++;
        if (rewards.RewardedItem.FreeAfter == -1 || triesUsed < rewards.RewardedItem.FreeAfter)
        {
            Settle();
            yield break;
        }
        rewards.GiveAfterTries();
        Leave();
    }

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
