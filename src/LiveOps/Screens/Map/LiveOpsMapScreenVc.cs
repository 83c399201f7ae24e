using Corvane.Core;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The screen of a map event: levels along a path, in stages that open one after another.</summary>
public sealed class LiveOpsMapScreenVc(LiveOpsController controller, MapVisualSettings look) : LiveOpsEventScreenBase(controller)
{
    public required MapController MapController { get; init; }

    /// <summary>The first level that is not complete.</summary>
    public override LiveOpsLevel? CurrentLevel => Levels.Find(level => level.State != LiveOpsLevelState.Complete);

    protected override IEnumerable<Picture> Scenery => LiveOpsMapBuilder.SceneryOf(look);

    List<LiveOpsLevel> Levels => Event.Implementation.LevelsProgress.Levels;

    /// <summary>The index of <see cref="CurrentLevel"/>; the number of levels when all are complete.</summary>
    int CurrentIndex => CurrentLevel is { } level ? Levels.IndexOf(level) : Levels.Count;

    int LastCompleteIndex => Levels.FindLastIndex(level => level.State == LiveOpsLevelState.Complete);

    public static LiveOpsMapScreenVc Build(SceneObject window, LiveOpsController controller, MapVisualSettings look) =>
        window.Fill().Add(new LiveOpsMapScreenVc(controller, look)
        {
            MapController = MapController.Build(window.AddChild("Map"), look),
            Header = EventHeader.AddTo(window, controller.Localization, onPlate: true),
            PreviewTemplate = (preview, header) => LiveOpsInPackPreviewController.Build(preview, header, controller),
        });

    /// <summary>A shorter way to celebrate, which leaves the input on: the last complete level turns done, and the bridge above it opens.</summary>
    public void AfterShowRewardsPopup()
    {
        var index = LastCompleteIndex;
        if (index < 0) return;
        MapController.Levels[index].SetState(MapLevelStateType.Done, isAnimated: true, () => MapController.RunUnlockAnimation(Levels[index].Stage));
    }

    protected override void OnShow()
    {
        var stages = Event.Implementation;
        var settings = new MapBuildSettings(
            [.. Enumerable.Range(0, stages.StagesCount).Select(stage => stages.GetLevels(stage)?.Count ?? 0)],
            [.. stages.LevelsProgress.Rewards.Where(reward => reward.type == LiveOpsSequenceReward.Award).Select(reward => reward.level)],
            look.MapType);
        MapController.TitleHeight = Header.Height;
        MapController.CreateMap(settings, OnCellClick, ScreenUtils.IsTablet);
        FillProgress(withLast: !IsRewardWaiting);
        MoveToLast(withLast: !IsRewardWaiting);

        if (IsRewardWaiting) this.DelayFrames(() => OpenRewardPopup(OnRewardPopupClosed), 1);
        else if (IsTutorialDue) this.DelayFrames(() => OpenTutorialPopup(new() { IsOnBoarding = true }, ShowPreview), 1);
        else ShowPreview();
    }

    /// <summary>A hidden map is cleared, so that its current level stops pulsing and the stage can rest.</summary>
    protected override void HideLogic(Action? onComplete)
    {
        MapController.Clear();
        base.HideLogic(onComplete);
    }

    /// <summary>Shows the levels' states. Without <paramref name="withLast"/>, the level that was just won still looks like the current one.</summary>
    void FillProgress(bool withLast)
    {
        var justWon = withLast ? -1 : LastCompleteIndex;
        for (var i = 0; i < Levels.Count; i++)
        {
            var state = Levels[i].State switch
            {
                _ when i == justWon => MapLevelStateType.Current,
                _ when i == justWon + 1 && justWon >= 0 => MapLevelStateType.Locked,
                var own => own.ToMapType(),
            };
            if (state == MapLevelStateType.Current && i != justWon) MapController.Levels[i].SetProgress(Levels[i].Progress);
            MapController.Levels[i].SetState(state, isAnimated: false);
        }
        var focus = withLast
            ? Levels.FindLast(level => level.State.ToMapType() == MapLevelStateType.Current) ?? Levels[^1]
            : Levels[Math.Max(0, justWon)];
        foreach (var bridge in MapController.StageBridges.Take(focus.Stage)) bridge.SetState(isUnlocked: true, isAnimated: false);
    }

    /// <summary>Jumps to the level that looks current, or to the bridge above it when it ends its stage.</summary>
    void MoveToLast(bool withLast)
    {
        var stage = Event.Implementation.StagesCount - 1;
        if (CurrentLevel != null)
        {
            var shown = withLast ? CurrentIndex : Math.Max(0, CurrentIndex - 1);
            var next = withLast ? Math.Min(shown + 1, Levels.Count - 1) : CurrentIndex;
            stage = Levels[shown].Stage;
            if (Levels[next].Stage > stage)
            {
                MapController.GoToBridge(Levels[next].Stage, GoToPart.Top);
                return;
            }
        }
        var index = withLast ? LastCompleteIndex + 1 : LastCompleteIndex;
        MapController.GoToLevel(Math.Clamp(index, 0, Levels.Count - 1), stage, GoToPart.Middle, isAnimated: false);
    }

    void ShowPreview()
    {
        if (Preview is not { } preview || CurrentLevel is not { } level) return;
        preview.SetData(level, MapController.ScrollRect.Content, MapController.Levels[CurrentIndex].Object);
        preview.ChangeView(animated: false);
        preview.HideAnimation(animated: false);
        preview.ShowAnimation(animated: true, delay: PreviewDelay);
    }

    void OnCellClick(int index, SceneObject button)
    {
        if (IsSubscribed) RequestLevelStart(Levels[index], button);
    }

    /// <summary>Without input: the level that was won turns done, the bridge opens, and the next level becomes current.</summary>
    void OnRewardPopupClosed()
    {
        Unsubscribe();
        CheckEventLost(showMethod: true);
        if (IsLost) return;
        if (CurrentIndex > 0) MapController.Levels[CurrentIndex - 1].SetState(MapLevelStateType.Done, isAnimated: true, OnLevelAnimationFinished);
        else OnLevelAnimationFinished();
    }

    void OnLevelAnimationFinished()
    {
        if (Event.State == LiveOpsEventState.Won || CurrentLevel is not { } next)
        {
            Subscribe();
            return;
        }
        if (MapController.RunUnlockAnimation(Event.Progress.EventStage - 1, OnUnlockAnimationFinished)) return;
        if (CurrentIndex == 0) OnUnlockAnimationFinished();
        else MapController.GoToLevel(CurrentIndex, next.Stage, GoToPart.Middle, isAnimated: true, OnUnlockAnimationFinished);
    }

    void OnUnlockAnimationFinished()
    {
        MapController.Levels.ElementAtOrDefault(CurrentIndex)?.SetState(MapLevelStateType.Current, isAnimated: true);
        ShowPreview();
        Subscribe();
    }
}
