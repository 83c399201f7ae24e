/*
 * Runs the postcard screen, from building a card per stage to the celebration of a finished one.
 * OnShow fills the strip, and BuildCard selects the first open tile on the way, which becomes the
 * level that Play starts. Every change of card goes through MoveContentToSlideIndex, which keeps
 * the strip, the visible button, the dimming and the level preview in agreement. When a stage has
 * just been finished, the won card is shown first, then the reward popup, and then the screen
 * moves on to the active card.
 */
using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The screen of a postcard event: one postcard for each stage, side by side, each uncovered tile by tile.</summary>
public sealed class PostcardScreenVc(LiveOpsController controller, LiveOpsBundleData bundle, PostcardScreenSettings settings, PostcardLevelViewSettings tiles)
    : LiveOpsEventScreenBase(controller)
{
    /// <summary>
    /// The real-time pause between the end of the card's win animation and the opening of the
    /// reward popup.
    /// </summary>
    const float WinPauseSeconds = 2;

    /// <summary>The part of the window's height that may stay free above the postcards for the level preview.</summary>
    const float MostPreviewRoom = 0.125f;

    /// <summary>
    /// Null while no tile has been selected; BuildCard relies on that to select just one while the
    /// strip is filled.
    /// </summary>
    PostcardLevelView? selectedLevelView;
    /// <summary>
    /// The card of the stage being played. It is one past the last card when the last one has just
    /// been won.
    /// </summary>
    int activeCardIndex;

    /// <summary>Whether the screen has lost its input, to a popup or an animation, since it was shown.</summary>
    bool wasCovered;

    public required PostcardStrip Strip { get; init; }

    public required PostcardButtons Buttons { get; init; }

    public required ParticleMaker ParticleMaker { get; init; }

    public IReadOnlyList<PostcardStageView> StageViews => Strip.Cards;

    /// <summary>The index of the postcard in view.</summary>
    public int CurrentSlideIndex => Strip.Index;

    /// <summary>The level of the selected tile.</summary>
    public override LiveOpsLevel? CurrentLevel => selectedLevelView?.Level;

    protected override int CurrentPage => CurrentSlideIndex;

    /// <summary>
    /// Awards without a sprite are left out, since OfType drops nulls.
    /// </summary>
    protected override IEnumerable<Picture> Scenery => bundle.GetCustomAwards().Select(award => award.Sprite).OfType<Picture>();

    public static PostcardScreenVc Build(
        SceneObject window, LiveOpsController controller, LiveOpsBundleData bundle, PostcardScreenSettings settings, PostcardLevelViewSettings tiles)
    {
        window.Fill().Add(new Panel());
        window.Add(new LiveOpsGradient(bundle) { IsReverse = true });
        return window.Add(new PostcardScreenVc(controller, bundle, settings, tiles)
        {
            Strip = PostcardStrip.AddTo(window),
            Buttons = PostcardButtons.AddTo(window, bundle),
            Header = EventHeader.AddTo(window, controller.Localization, onPlate: false),
            ParticleMaker = ParticleMaker.BuildConfetti(window.AddChild("LiveOps.ParticlesMaker")),
            PreviewTemplate = (preview, header) => LiveOpsInPackPreviewController.Build(preview, header, controller),
        });
    }

    /// <summary>Brings a postcard into view; an index past the last one wraps round.</summary>
    public void MoveContentToSlideIndex(int index, bool withAnimation = true)
    {
        if (StageViews.Count == 0) return;
        // Comes first, because the button, the dimming and the preview below all go by the new
        // CurrentSlideIndex.
        Strip.SlideTo(index % StageViews.Count, withAnimation);
        // With card 2 active, card 1 shows Next, card 2 shows Play and card 3 shows the way back.
        // In a won event each card shows Next.
        var isBehind = Event.State == LiveOpsEventState.Won || CurrentSlideIndex < activeCardIndex;
        Buttons.Show(isBehind ? Buttons.Next : CurrentSlideIndex == activeCardIndex ? Buttons.Play : Buttons.BackToActive);
        for (var i = 0; i < StageViews.Count; i++)
        {
            if (settings.AlphaForSlides) StageViews[i].SetUpAlpha(i == CurrentSlideIndex);
            if (settings.AlphaForSlideCounters) StageViews[i].SetupAlphaToCounter(i == CurrentSlideIndex, withAnimation);
        }
        // The preview belongs to the card that holds its level, so it is hidden while another card
        // is in view.
        if (Preview?.LevelStage == CurrentSlideIndex) Preview?.ShowAnimation(withAnimation);
        else Preview?.HideAnimation(withAnimation);
    }

    protected override void OnInit()
    {
        base.OnInit();
        // CurrentLevel is read at the click, so the button starts whichever tile is selected by
        // then.
        Buttons.Play.Clicked += () => RequestLevelStart(CurrentLevel, Buttons.Play.Object);
        // On the last card this passes an index one too high, which wraps round to the first card.
        Buttons.Next.Clicked += () => SlideWithClick(CurrentSlideIndex + 1);
        Buttons.BackToActive.Clicked += () => SlideWithClick(activeCardIndex);
        Strip.Swiped += MoveToNeighbour;
        Strip.MissClicked += () => Preview?.HideAnimation(animated: true);
    }

    protected override void OnShow()
    {
        wasCovered = false;
        // With no placement and cards already built, the screen is kept as it was. Only the
        // selected tile is selected again, as its pulse ends when the tile is disabled.
        if (ScreenSettings.Placement == LiveOpsAnalytics.OpenPlacement.none && StageViews.Count > 0)
        {
            selectedLevelView?.Select(true);
            return;
        }
        // Has to be cleared before the strip is filled, or BuildCard would take the old tile for a
        // selection and select none of the new ones.
        selectedLevelView = null;
        Strip.Fill(Event.Id, Event.Implementation.StagesCount, BuildCard);
        Resize();

        var stage = Event.Progress.EventStage;
        // The event's stage has already moved on when a card is won, so the card to celebrate is
        // the one before it.
        var isCardWon = IsRewardWaiting && HasJustFinishedStage(stage);
        // The upper bound is one higher after a win, so that the step back below finds the last
        // card: with 3 cards and stage 3, the index stays 3 and card 2 is shown.
        activeCardIndex = Math.Clamp(stage, 0, isCardWon ? StageViews.Count : StageViews.Count - 1);
        // A page that was asked for gives way to a waiting reward; a negative one means that none
        // was asked for.
        var asked = ScreenSettings.CurrentPage >= 0 && !IsRewardWaiting ? ScreenSettings.CurrentPage : activeCardIndex;
        MoveContentToSlideIndex(isCardWon ? activeCardIndex - 1 : asked, withAnimation: false);
        Preview?.ChangeView(animated: false);
        Preview?.HideAnimation(animated: false);

        // At most one of these happens, in this order of priority. The first three wait a frame,
        // so that OnShow has finished before a popup opens or input is taken away.
        if (isCardWon) this.DelayFrames(() => ShowRewardAnimation(StageViews[CurrentSlideIndex]), 1);
        else if (IsRewardWaiting) this.DelayFrames(() => OpenRewardPopup(OnRewardPopupClosed), 1);
        else if (IsTutorialDue) this.DelayFrames(() => OpenTutorialPopup(new() { IsOnBoarding = true }), 1);
        else Preview?.ShowAnimation(animated: true, delay: PreviewDelay);
    }

    protected override void OnSubscribe()
    {
        Strip.IsDraggable = true;
        // On the first showing wasCovered is still false and OnShow decides about the preview.
        // Later this brings back what OnUnsubscribe hid, unless a reward is waiting or another
        // card is in view.
        if (wasCovered && Preview?.LevelStage == CurrentSlideIndex && !IsRewardWaiting) Preview.ShowAnimation(animated: true);
        base.OnSubscribe();
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        wasCovered = true;
        Strip.IsDraggable = false;
        Preview?.HideAnimation(animated: true);
    }

    protected override void HideLogic(Action? onComplete)
    {
        ParticleMaker.StopRender();
        if (!IsAwaitHide) AnalyticsClosePopup(LiveOpsAnalytics.CloseAction.play);
        base.HideLogic(onComplete);
    }

    protected override void OnResized()
    {
        Resize();
        base.OnResized();
    }

    /// <summary>Whether the player has just reached this stage: it is not the first, and none of its levels is complete.</summary>
    bool HasJustFinishedStage(int stage) =>
        stage > 0 && Event.Implementation.GetLevels(stage)?.Any(level => level.State == LiveOpsLevelState.Complete) != true;

    /// <summary>Builds the postcard of a stage, and selects its first open tile unless an earlier postcard has one.</summary>
    PostcardStageView BuildCard(SceneObject place, int stage)
    {
        // Stages count from 0 but custom awards from 1, so stage 0 gets award 1.
        var card = PostcardStageView.Build(place, EventsController.GetCustomAward(stage + 1), bundle.EventBottomColor, settings.Blinks);
        // If the current stage has no open tile, the next later stage may provide the selection.
        // This depends on the cards being built in order of their stages.
        var isPlaying = stage == Event.Progress.EventStage || (stage > Event.Progress.EventStage && selectedLevelView == null);
        var open = card.Initialize(Event.Implementation.GetLevels(stage) ?? [], isPlaying, tiles, OnLevelClick);
        if (open != null && selectedLevelView == null) Select(open);
        return card;
    }

    void Resize()
    {
        var device = settings.GetSettings(ScreenUtils.IsTablet, Stage.Screen.IsWide ? LumoScreenOrientation.Landscape : LumoScreenOrientation.Portrait);
        // Set before the strip is resized, because Buttons.Top below depends on it.
        Buttons.Position.Percent = Math.Clamp(device.ButtonsPositionPercent, 0, 50);
        // In a window 800 high at most 100 is kept free: a preview of 150 gets 100, one of 80 gets
        // 80, and none gets 0.
        var previewRoom = Math.Min(Preview?.Height ?? 0, MostPreviewRoom * Object.Height);
        Strip.Resize(device.PostcardSize, Header.Height + previewRoom, Buttons.Top);
    }

    void SlideWithClick(int index)
    {
        SoundClick();
        MoveContentToSlideIndex(index);
    }

    /// <summary>Slides to the next (1) or previous (-1) postcard, or back into place when there is none.</summary>
    void MoveToNeighbour(int direction)
    {
        // Unlike the Next button, a swipe doesn't wrap round. At either end the index stays the
        // same, so there is no click sound, but the call below still slides the card back into
        // place.
        var index = Math.Clamp(CurrentSlideIndex + direction, 0, StageViews.Count - 1);
        if (index != CurrentSlideIndex) SoundClick();
        MoveContentToSlideIndex(index);
    }

    void Select(PostcardLevelView view)
    {
        // The old tile is released before the new one is marked, so that only one pulses and wears
        // the selection colours.
        selectedLevelView?.Select(false);
        selectedLevelView = view;
        view.Select(true);
        Preview?.SetData(view.Level, view.Parent.Face, view.Object);
    }

    void OnLevelClick(PostcardLevelView view)
    {
        SoundClick();
        // Another tile becomes the selected one and the preview changes to it; a click on the
        // selected tile only hides or shows the preview.
        if (view != selectedLevelView)
        {
            Select(view);
            Preview?.ChangeView(animated: true);
        }
        else if (Preview is { IsShown: true })
        {
            Preview.HideAnimation(animated: true);
        }
        else
        {
            Preview?.ShowAnimation(animated: true);
        }
    }

    /// <summary>Without input: the finished postcard pops in a shower of confetti, and then the reward popup opens.</summary>
    void ShowRewardAnimation(PostcardStageView card)
    {
        Unsubscribe();
        ParticleMaker.RenderForSecondsFromParticles(isRealtime: true);
        EventsController.Sounds.RequestSound(AudioPlacement.TrophySound);
        card.PostcardAnimation?.StartAnimation();
        card.StartWinAnimation(() => this.InvokeAction(() => OpenRewardPopup(OnRewardPopupClosed), WinPauseSeconds, isRealTime: true));
    }

    void OnRewardPopupClosed()
    {
        // A won event has no further card to play, so the finished one stays in view. Otherwise
        // the check for a lost event comes before the slide, which is left out if the event is
        // lost.
        if (Event.State == LiveOpsEventState.Won) return;
        CheckEventLost(showMethod: true);
        if (!IsLost) MoveContentToSlideIndex(activeCardIndex);
    }
}
