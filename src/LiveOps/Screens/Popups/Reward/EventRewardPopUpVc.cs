/*
 * Runs the popup in which a player claims the rewards of an event. Build creates the window once
 * with a view for each supported reward type, and Open then stores the settings that the later
 * steps read. ShowLogic fills the views, starts the sparkles and marks the reward as visited. The
 * button and the escape key both end in OnActiveButtonPressed, which goes back, reopens an event
 * screen if one lies below, and runs the callback. Open has to come before ShowLogic, which
 * otherwise shows no rewards.
 */
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The rewards of an event that the popup shows, in order.</summary>
public sealed record EventRewardPopupSettings(LiveOpsEvent Event, IReadOnlyList<LiveOpsRewardItem> Rewards)
{
    /// <summary>Where it was opened from, for analytics.</summary>
    public LiveOpsAnalytics.OpenPlacement Placement { get; init; }

    /// <summary>
    /// Decides whether the rays turn, whether the sparkles take time to fly out, and whether the
    /// hint badge grows.
    /// </summary>
    public bool IsAnimated { get; init; } = true;

    /// <summary>Called when the player has claimed the rewards.</summary>
    public Action? OnCloseCallback { get; init; }
}

/// <summary>Shows the rewards that the player has won and not yet seen, and marks them as seen.</summary>
public sealed class EventRewardPopUpVc(LiveOpsController controller) : AbstractWindowViewController, IOpen<EventRewardPopupSettings>
{
    const double RaysTurnSeconds = 40;

    /// <summary>
    /// Null until Open is called; until then ShowLogic does no more than its base, and a press on
    /// the button does nothing.
    /// </summary>
    EventRewardPopupSettings? settings;

    public override string ScreenId => "event_reward_popup";

    public required LoaderRotationAnimation Rays { get; init; }

    public required EventRewardPopupAnimationParticles Particles { get; init; }

    /// <summary>The row that holds one <see cref="LiveOpsRewardPopupItem"/> for each kind of reward.</summary>
    public required SceneObject Items { get; init; }

    public required LiveOpsLocalizedConditionalRewardValue RewardText { get; init; }

    /// <summary>Says where a trophy is kept.</summary>
    public required Caption TrophyNote { get; init; }

    public required Button CloseButton { get; init; }

    public static EventRewardPopUpVc Build(SceneObject window, LiveOpsController controller, LiveOpsBundleData bundle)
    {
        var sheet = window.AddDialog();
        var art = sheet.AddArt();
        var rays = art.AddEventBack(bundle).AddRays().Add(new LoaderRotationAnimation { CycleTime = RaysTurnSeconds });
        var particles = EventRewardPopupAnimationParticles.Build(art.AddChild("Particles"));
        var items = art.AddChild("Items").Fill(16, 16, 16, 16);
        items.Add(new Row());
        LiveOpsMedalRewardPopupItem.Build(items.AddChild("Medal"), controller);
        LiveOpsPostcardRewardPopupItem.Build(items.AddChild("Postcard"), controller);
        LiveOpsHintsRewardPopupItem.Build(items.AddChild("Hints"), controller.Localization);
        return window.Add(new EventRewardPopUpVc(controller)
        {
            Rays = rays,
            Particles = particles,
            Items = items,
            RewardText = sheet.AddTitle().InEventFont().Object.Add(new LiveOpsLocalizedConditionalRewardValue(
                (RewardValue.None, "liveops_reward_title"),
                (RewardValue.Bronze, "liveops_reward_bronze"),
                (RewardValue.Silver, "liveops_reward_silver"),
                (RewardValue.Gold, "liveops_reward_gold"))),
            TrophyNote = sheet.AddNote("liveops_postcard_rewads_text").InEventFont(),
            CloseButton = sheet.AddFilledButton("liveops_postcard_rewads_button_ok").InEventFont(),
        });
    }

    public void Open(EventRewardPopupSettings data)
    {
        settings = data;
        controller.Analytics.LiveopsPopupOpen(data.Event, LiveOpsAnalytics.PopupType.g_event_reward, data.Placement);
        Rays.Enabled = data.IsAnimated;
    }

    protected override void OnInit() => CloseButton.Clicked += OnActiveButtonPressed;

    /// <summary>
    /// Escape counts as claiming too, so the callback and the analytics can't be bypassed with that
    /// key.
    /// </summary>
    protected override void OnSubscribe() => Manager.OnEscape = OnActiveButtonPressed;

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        if (settings == null) return;
        ShowRewards(settings.Rewards, settings.IsAnimated);
        // A flight of 0 seconds puts the sparkles in their places without the visible burst.
        Particles.Play(settings.IsAnimated ? 1 : 0);
        // While IsScreenCasting is set the visit isn't recorded, so showing the popup then doesn't
        // use up the reward.
        if (!controller.Settings.IsScreenCasting) settings.Event.VisitReward();
        controller.Sounds.RequestSound(AudioPlacement.WinSound);
    }

    protected override void HideLogic(Action? onComplete)
    {
        // The flicker repeats without end, so it has to be stopped here and not left to run out.
        Particles.Stop();
        base.HideLogic(onComplete);
    }

    void ShowRewards(IReadOnlyList<LiveOpsRewardItem> rewards, bool animated)
    {
        // Hidden views are inactive, so without this flag a view that was hidden once would not be
        // found at the next showing.
        var items = Items.GetAllBelow<LiveOpsRewardPopupItem>(withInactive: true);
        // The window can be shown again with other rewards, so views, title and note go back to
        // their neutral state first.
        foreach (var item in items) item.Hide();
        RewardText.SetCondition(RewardValue.None);
        TrophyNote.Object.Active = false;
        foreach (var reward in rewards)
        {
            // A type without a view is logged and skipped, and the remaining rewards still appear.
            // Two rewards of one type share a view, so the later one replaces the earlier.
            if (items.Find(item => item.RewardType == reward.Type) is not { } item)
            {
                Stage.Log.Warning($"[liveops] LiveOpsRewardPopupItem for type: {reward.Type} is not found");
                continue;
            }
            item.Show(reward, animated);
            // Only a reward with graphic data, and never a hint, turns on the note and sets the
            // title. If there are several, the last one decides: silver followed by gold gives the
            // gold title.
            if (reward.Type == LiveOpsRewardType.Hint || reward.GetGraphicData() is not { } graphic) continue;
            TrophyNote.Object.Active = true;
            RewardText.SetCondition(graphic.RewardValue);
        }
    }

    void OnActiveButtonPressed()
    {
        if (settings == null) return;
        controller.Sounds.RequestSound(AudioPlacement.ButtonClick);
        controller.Analytics.LiveopsPopupClose(settings.Event, LiveOpsAnalytics.PopupType.g_event_reward, LiveOpsAnalytics.CloseAction.claim);
        (Manager.Back() as LiveOpsEventScreenBase)?.Open(new() { OpenPlacement = LiveOpsScreenPlacement.RewardPopup });
        // Runs last, when the window has already gone back and the event screen has been reopened,
        // so the callback may open something on top of it.
        settings.OnCloseCallback?.Invoke();
    }
}
