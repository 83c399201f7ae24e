using System.Numerics;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The part of the view that the map scrolls something to.</summary>
public enum GoToPart
{
    Top = 0,
    Middle = 1,
    Bottom = 2,
}

/// <summary>A scrolling map of levels. Heights on it are 0 at its top and negative below.</summary>
public sealed class MapController(MapVisualSettings look) : Component
{
    const double UnlockScrollSeconds = 1.5, LevelScrollSeconds = 0.3;
    const float WidestPath = 340;

    /// <summary>The room below a level for the ring around the current one.</summary>
    const float LevelMargin = 16;

    BuiltMap map = new([], [], [], []);
    Motion? scrolling;

    /// <summary>Computes the top of the view that the map last went to. Null while it scrolls, and once the player has scrolled.</summary>
    Func<float>? target;

    Vector2 fittedView;
    float scrollPosition;
    bool isTablet, isUnlocking;

    public required ScrollView ScrollRect { get; init; }

    public required MapBackgroundController Background { get; init; }

    /// <summary>How much of the view lies behind the event's title.</summary>
    public float TitleHeight { private get; set; }

    public IReadOnlyList<MapLevel> Levels => map.Levels;

    /// <summary>Bridge i lies above stage i.</summary>
    public IReadOnlyList<MapStageBridge> StageBridges => map.StageBridges;

    float ViewHeight => Object.Height;

    float ContentHeight => ScrollRect.Content.Height;

    public static MapController Build(SceneObject view, MapVisualSettings look)
    {
        var ground = view.Fill().Add(new Panel());
        var content = view.AddChild("Content");
        content.AnchorMin = new(0, 1);
        content.AnchorMax = new(1, 1);
        content.Pivot = new(0.5f, 1);
        var map = view.Add(new MapController(look)
        {
            ScrollRect = view.Add(new ScrollView { Content = content, WheelStep = 110 }),
            Background = MapBackgroundController.Build(content.AddChild("Background"), ground),
        });
        map.ScrollRect.Scrolled += map.OnScrolled;
        return map;
    }

    /// <summary>Replaces the map by a new one. <paramref name="onCellClick"/> gets a level's index and its button.</summary>
    public void CreateMap(MapBuildSettings settings, Action<int, SceneObject> onCellClick, bool tablet)
    {
        Clear();
        isTablet = tablet;
        map = new LiveOpsMapBuilder(settings, look, Background, tablet, onCellClick).Build();
        FitToView();
    }

    /// <summary>Destroys the map with its decorations; running animations end without their callbacks.</summary>
    public void Clear()
    {
        scrolling?.Kill();
        target = null;
        isUnlocking = false;
        ScrollRect.Enabled = true;
        foreach (var element in map.Elements) element.Remove();
        map = new([], [], [], []);
    }

    /// <summary>Whether there is such a bridge, and it is still locked.</summary>
    public bool IsUnlockAnimation(int bridgeIndex) => map.StageBridges.ElementAtOrDefault(bridgeIndex) is { IsUnlocked: false };

    /// <summary>Opens a bridge's padlock and scrolls until the bridge is at the bottom of the view, but not past the next one.</summary>
    /// <returns>False when it is open already, or another one is opening.</returns>
    public bool RunUnlockAnimation(int bridgeIndex, Action? onDone = null)
    {
        if (isUnlocking || !IsUnlockAnimation(bridgeIndex)) return false;
        isUnlocking = true;
        ScrollRect.Enabled = false;
        var bridge = map.StageBridges[bridgeIndex];
        bridge.SetState(isUnlocked: true, isAnimated: true, step =>
        {
            if (step != StageBridgeAnimationState.LockerUnlock) return;
            // A tall view may show the whole way already. Then nothing scrolls, and the clouds part here.
            SetBridgesPercent(animated: true);
            Scroll(() => WithinStage(bridgeIndex + 1, bridge.Object.Y + ViewHeight), UnlockScrollSeconds).Ease(Ease.InOutCubic).OnCompleted(() =>
            {
                // A resized view goes on with the first level behind the bridge.
                var next = map.Levels.Find(level => level.Object.WorldPosition.Y > bridge.Object.WorldPosition.Y) ?? map.Levels[^1];
                target = () => TopAround(next.Object, bridgeIndex + 1, GoToPart.Middle);
                isUnlocking = false;
                ScrollRect.Enabled = true;
                onDone?.Invoke();
            });
        });
        return true;
    }

    /// <summary>
    /// Scrolls to a level, but not past the bridges of its stage. Near the end of the way, the goal comes out from behind the title.
    /// <paramref name="onDone"/> is only called when it is animated.
    /// </summary>
    public void GoToLevel(int index, int stage, GoToPart to, bool isAnimated, Action? onDone = null)
    {
        var level = map.Levels[index].Object;
        if (isAnimated) Scroll(ViewTop, LevelScrollSeconds).OnCompleted(() => onDone?.Invoke());
        else JumpTo(ViewTop);

        float ViewTop() => TopAround(level, stage, to);
    }

    /// <summary>Jumps to the bridge below a stage, and then calls <paramref name="onDone"/>.</summary>
    public void GoToBridge(int stage, GoToPart to, Action? onDone = null)
    {
        JumpTo(() => GetBridgeY(stage) + look.BridgeVerticalOffset + Above(to, margin: 0));
        onDone?.Invoke();
    }

    /// <summary>Returns the height of the bridge below a stage; for the first stage, the bottom of the map.</summary>
    public float GetBridgeY(int stage) => stage >= 1 ? map.StageBridges[stage - 1].Object.Y : -ContentHeight;

    /// <summary>Sets the scroll position in proportion to a height on the map: 0 scrolls to the top, minus the map's height to the bottom.</summary>
    public void SetPosition(float y) => SetScrollPosition((ContentHeight + y) / ContentHeight);

    protected override void OnResized() => FitToView();

    /// <summary>How far the top of the view lies above what is scrolled to.</summary>
    float Above(GoToPart to, float margin) => to switch
    {
        GoToPart.Top => margin,
        GoToPart.Middle => ViewHeight / 2,
        _ => ViewHeight - margin,
    };

    /// <summary>The top of the view that shows a level as <see cref="GoToLevel"/> does.</summary>
    float TopAround(SceneObject level, int stage, GoToPart to)
    {
        var place = level.BoundsIn(ScrollRect.Content);
        var viewTop = place.Center.Y + Above(to, margin: 1.5f * level.Height);
        var goalView = LiveOpsMapBuilder.GoalTop + TitleHeight;
        // In a low view the level comes first.
        if (goalView - ViewHeight < place.Min.Y - LevelMargin) viewTop = Math.Max(viewTop, goalView);
        return WithinStage(stage, viewTop);
    }

    /// <summary>Limits the top of the view so that nothing above a stage's upper bridge is seen, and nothing below the stage if it fills the view.</summary>
    float WithinStage(int stage, float viewTop) => Math.Min(Math.Max(viewTop, GetBridgeY(stage) + ViewHeight), TopOf(stage));

    /// <summary>The top of the view that shows a stage up to its upper bridge.</summary>
    float TopOf(int stage) => (map.StageBridges.ElementAtOrDefault(stage)?.Object.Y ?? 0) + look.BridgeVerticalOffset;

    /// <summary>The scroll position, 1 at the top, at which the top of the view is at a height.</summary>
    float PositionOf(float viewTop) => ContentHeight > ViewHeight ? Math.Clamp(viewTop / (ContentHeight - ViewHeight) + 1, 0, 1) : 1;

    void JumpTo(Func<float> viewTop)
    {
        target = viewTop;
        SetScrollPosition(PositionOf(viewTop()));
        SetBridgesPercent(animated: false);
    }

    /// <summary>Scrolls smoothly. The target is computed again in every frame, since the window may be resized on the way.</summary>
    Motion Scroll(Func<float> viewTop, double seconds)
    {
        var from = ScrollRect.Position.Y;
        scrolling?.Kill();
        target = null;
        scrolling = Moves.Count(0, 1, seconds, share => SetScrollPosition(float.Lerp(from, PositionOf(viewTop()), share))).RealTime().On(this);
        return scrolling.OnCompleted(() => target = viewTop);
    }

    void SetScrollPosition(float position)
    {
        scrollPosition = position;
        ScrollRect.Position = new(0, position);
    }

    void OnScrolled()
    {
        // A resized view reports a position that the player did not choose.
        if (Object.Size != fittedView) return;
        var position = ScrollRect.Position.Y;
        // The map's own scrolling is reported too, but leads to a position that is known already.
        if (Math.Abs(position - scrollPosition) > 0.0001f) target = null;
        scrollPosition = position;
        SetBridgesPercent(animated: true);
    }

    /// <summary>
    /// Spreads path, decorations and clouds over the view, and keeps what the map last went to, or the scroll position of the player, but shows nothing
    /// above the first locked bridge.
    /// </summary>
    void FitToView()
    {
        fittedView = Object.Size;
        var isLandscape = fittedView.X > fittedView.Y;
        foreach (var element in map.Elements) element.Object.Width = Math.Min(WidestPath, fittedView.X * 0.42f);
        foreach (var decoration in map.Decorations) decoration.OnRotate(isLandscape);
        foreach (var bridge in map.StageBridges)
        {
            bridge.Clouds.SetDevice(isTablet, isLandscape);
            bridge.ApplyScrollRectValues(ViewHeight, ContentHeight);
        }
        var kept = target != null ? PositionOf(target()) : Math.Clamp(scrollPosition, 0, 1);
        SetScrollPosition(Math.Min(kept, PositionOf(TopOf(map.StageBridges.Count(bridge => bridge.IsUnlocked)))));
        // The next size may have room for it again.
        scrollPosition = kept;
        SetBridgesPercent(animated: false);
    }

    void SetBridgesPercent(bool animated)
    {
        foreach (var bridge in map.StageBridges) bridge.Clouds.SetPercent(ScrollRect.Position.Y, animated);
    }
}
