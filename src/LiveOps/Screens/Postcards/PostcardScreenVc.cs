using Corvane.Core;
using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>The screen of a postcard event: one postcard for each stage, side by side, each uncovered tile by tile.</summary>
public sealed class PostcardScreenVc(LiveOpsController controller, PostcardScreenSettings settings, PostcardLevelViewSettings tiles) : LiveOpsEventScreenBase(controller)
{
    const double MoveSeconds = 0.33;
    const float WinPauseSeconds = 2, DotsHeight = 28, SideMargin = 24, SmallestCard = 96;

    readonly List<PostcardStageView> stageViews = [];
    PostcardLevelView? selectedLevelView;
    Motion? slide;
    int activeCardIndex;
    float dragStartX;
    bool wasCovered;

    /// <summary>Its content is the strip of postcards.</summary>
    public required ScrollView ScrollRect { get; init; }

    public required Row CardsLayout { get; init; }

    public required DragListener DragListener { get; init; }

    public required LumoPaginator Paginator { get; init; }

    public required PostcardButtons Buttons { get; init; }

    public required ParticleMaker ParticleMaker { get; init; }

    public IReadOnlyList<PostcardStageView> StageViews => stageViews;

    /// <summary>The index of the postcard in view.</summary>
    public int CurrentSlideIndex { get; private set; }

    /// <summary>The level of the selected tile.</summary>
    public override LiveOpsLevel? CurrentLevel => selectedLevelView?.Level;

    protected override int CurrentPage => CurrentSlideIndex;

    SceneObject Strip => ScrollRect.Content;

    public static PostcardScreenVc Build(SceneObject window, LiveOpsController controller, LiveOpsBundleData bundle, PostcardScreenSettings settings, PostcardLevelViewSettings tiles)
    {
        window.Fill().Add(new Panel());
        window.Add(new LiveOpsGradient(bundle) { IsReverse = true });
        var cards = window.AddChild("Cards").Fill();
        var scroll = cards.Add(new ScrollView { Horizontal = true, Vertical = false, Inertia = false, WheelStep = 0 });
        var dots = window.AddChild("Dots");
        dots.AnchorMin = new(0, 1);
        dots.AnchorMax = new(1, 1);
        dots.Height = DotsHeight;
        return window.Add(new PostcardScreenVc(controller, settings, tiles)
        {
            ScrollRect = scroll,
            CardsLayout = scroll.Content.Add(new Row { SetsWidth = false, SetsHeight = false }),
            DragListener = cards.Add(new DragListener()),
            Paginator = LumoPaginator.Build(dots),
            Buttons = PostcardButtons.AddTo(window, bundle),
            Header = EventHeader.AddTo(window, controller.Localization, onPlate: false),
            ParticleMaker = ParticleMaker.BuildConfetti(window.AddChild("LiveOps.ParticlesMaker")),
            PreviewTemplate = preview => LiveOpsInPackPreviewController.Build(preview, controller),
        });
    }

    /// <summary>Brings a postcard into view; an index past the last one wraps round.</summary>
    public void MoveContentToSlideIndex(int index, bool withAnimation = true)
    {
        if (stageViews.Count == 0) return;
        CurrentSlideIndex = index % stageViews.Count;
        Paginator.SetActiveDot(CurrentSlideIndex);
        var isBehind = Event.State == LiveOpsEventState.Won || CurrentSlideIndex < activeCardIndex;
        Buttons.Show(isBehind ? Buttons.Next : CurrentSlideIndex == activeCardIndex ? Buttons.Play : Buttons.BackToActive);
        for (var i = 0; i < stageViews.Count; i++)
        {
            if (settings.AlphaForSlides) stageViews[i].SetUpAlpha(i == CurrentSlideIndex);
            if (settings.AlphaForSlideCounters) stageViews[i].SetupAlphaToCounter(i == CurrentSlideIndex, withAnimation);
        }
        if (Preview?.LevelStage == CurrentSlideIndex) Preview?.ShowAnimation(withAnimation);
        else Preview?.HideAnimation(withAnimation);
        Slide(withAnimation);
    }

    protected override void OnInit()
    {
        base.OnInit();
        Buttons.Play.Clicked += () => RequestLevelStart(CurrentLevel, Buttons.Play.Object);
        Buttons.Next.Clicked += () => SlideWithClick(CurrentSlideIndex + 1);
        Buttons.BackToActive.Clicked += () => SlideWithClick(activeCardIndex);
        DragListener.DragStarted += OnDragStarted;
        DragListener.DragEnded += () => MoveToNeighbour(Math.Sign(dragStartX - Strip.X));
        DragListener.Wheeled += MoveToNeighbour;
        ScrollRect.Object.Add(new MissClick(() => Preview?.HideAnimation(animated: true)));
    }

    protected override void OnShow()
    {
        wasCovered = false;
        if (ScreenSettings.Placement == LiveOpsAnalytics.OpenPlacement.none && stageViews.Count > 0)
        {
            selectedLevelView?.Select(true);
            return;
        }
        BuildCards();
        Paginator.Initialize(stageViews.Count, Event.Id);
        Resize();

        var stage = Event.Progress.EventStage;
        var isCardWon = IsRewardWaiting && HasJustFinishedStage(stage);
        activeCardIndex = Math.Clamp(stage, 0, isCardWon ? stageViews.Count : stageViews.Count - 1);
        var asked = ScreenSettings.CurrentPage >= 0 && !IsRewardWaiting ? ScreenSettings.CurrentPage : activeCardIndex;
        MoveContentToSlideIndex(isCardWon ? activeCardIndex - 1 : asked, withAnimation: false);
        Preview?.ChangeView(animated: false);
        Preview?.HideAnimation(animated: false);

        if (isCardWon) this.DelayFrames(() => ShowRewardAnimation(stageViews[CurrentSlideIndex]), 1);
        else if (IsRewardWaiting) this.DelayFrames(() => OpenRewardPopup(OnRewardPopupClosed), 1);
        else if (IsTutorialDue) this.DelayFrames(() => OpenTutorialPopup(new() { IsOnBoarding = true }), 1);
        else Preview?.ShowAnimation(animated: true, delay: PreviewDelay);
    }

    protected override void OnSubscribe()
    {
        ScrollRect.Enabled = true;
        if (wasCovered && selectedLevelView != null && !IsRewardWaiting) Preview?.ShowAnimation(animated: true);
        base.OnSubscribe();
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        wasCovered = true;
        ScrollRect.Enabled = false;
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
        Slide(withAnimation: false);
        base.OnResized();
    }

    /// <summary>Whether the last level that was won ended the stage before this one.</summary>
    bool HasJustFinishedStage(int stage) =>
        stage > 0 && Event.Implementation.GetLevels(stage)?.Any(level => level.State == LiveOpsLevelState.Complete) != true;

    void BuildCards()
    {
        selectedLevelView = null;
        foreach (var old in stageViews) old.Object.Destroy();
        stageViews.Clear();
        for (var stage = 0; stage < Event.Implementation.StagesCount; stage++)
        {
            var card = PostcardStageView.Build(Strip.AddChild($"Postcard {stage + 1}"), EventsController.GetCustomAward(stage + 1), settings.Blinks);
            stageViews.Add(card);
            var isPlaying = stage == Event.Progress.EventStage || (stage > Event.Progress.EventStage && selectedLevelView == null);
            var open = card.Initialize(Event.Implementation.GetLevels(stage) ?? [], isPlaying, tiles, OnLevelClick);
            if (open != null && selectedLevelView == null) Select(open);
        }
    }

    /// <summary>Gives the postcards their size, or as much of it as fits between the header and the buttons.</summary>
    void Resize()
    {
        var device = settings.GetSettings(ScreenUtils.IsTablet, Stage.Screen.IsWide ? LumoScreenOrientation.Landscape : LumoScreenOrientation.Portrait);
        Buttons.Position.Percent = Math.Clamp(device.ButtonsPositionPercent, 0, 50);
        var free = Object.Height - Header.Height - PostcardStageView.CounterHeight - DotsHeight - (Buttons.Position.Object.Y + Buttons.Height / 2);
        var size = MathF.Floor(Math.Max(SmallestCard, Math.Min(device.PostcardSize, Math.Min(free, Object.Width - 2 * SideMargin))));
        var side = MathF.Floor((Object.Width - size) / 2);
        var top = MathF.Floor(Header.Height + (free - size) / 2);
        CardsLayout.Padding = new(side, 0, side, top);
        CardsLayout.Spacing = Math.Clamp(side / 2, 12, 40);
        Paginator.Object.Y = -(top + size + PostcardStageView.CounterHeight + DotsHeight / 3);
        foreach (var card in stageViews) card.Resize(size);
        Strip.Arrange();
    }

    void Slide(bool withAnimation)
    {
        slide?.Kill();
        var x = -stageViews.Take(CurrentSlideIndex).Sum(card => card.Object.Width + CardsLayout.Spacing);
        ScrollRect.Stop();
        if (withAnimation) slide = Strip.MoveXTo(x, MoveSeconds).RealTime();
        else Strip.X = x;
    }

    void SlideWithClick(int index)
    {
        SoundClick();
        MoveContentToSlideIndex(index);
    }

    /// <summary>Slides to the next (1) or previous (-1) postcard, or back into place when there is none.</summary>
    void MoveToNeighbour(int direction)
    {
        var index = Math.Clamp(CurrentSlideIndex + direction, 0, stageViews.Count - 1);
        if (index != CurrentSlideIndex) SoundClick();
        MoveContentToSlideIndex(index);
    }

    void OnDragStarted()
    {
        slide?.Kill();
        dragStartX = Strip.X;
    }

    void Select(PostcardLevelView view)
    {
        selectedLevelView?.Select(false);
        selectedLevelView = view;
        view.Select(true);
        Preview?.SetData(view.Level, view.Parent.Object, view.Object);
    }

    void OnLevelClick(PostcardLevelView view)
    {
        SoundClick();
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
        if (Event.State == LiveOpsEventState.Won) return;
        CheckEventLost(showMethod: true);
        if (!IsLost) MoveContentToSlideIndex(activeCardIndex);
    }

    /// <summary>Hears the clicks that hit no tile.</summary>
    sealed class MissClick(Action clicked) : Component, IClickable
    {
        void IClickable.Clicked(Pointer pointer) => clicked();
    }
}
