using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.LiveOps;

/// <summary>How far a postcard is.</summary>
public enum StageState
{
    Locked = 0,
    Playing = 1,
    Complete = 2,
}

/// <summary>The postcard of one stage: locked, covered by the tiles of its levels, or complete.</summary>
public sealed class PostcardStageView : Component
{
    /// <summary>The room below a postcard that its counter takes.</summary>
    public const float CounterHeight = 40;

    const float Rim = 12, DimmedAlpha = 0.2f, RecededScale = 0.84f, RecededShade = 0.4f;
    const double FadeSeconds = 0.33;

    readonly List<PostcardLevelView> levelViews = [];
    Motion? cardFade, counterFade;

    /// <summary>Holds the locked and the open side.</summary>
    public required SceneObject Face { get; init; }

    /// <summary>Darkens an open postcard that stands beside the one in view, and keeps the pointer from its tiles, which can't be played there.</summary>
    public required Panel Shade { get; init; }

    public required SceneObject CardLocked { get; init; }

    public required SceneObject CardUnlocked { get; init; }

    public required Grid GridLayout { get; init; }

    public required EventText LevelsCount { get; init; }

    public required Group CardGroup { get; init; }

    public required Group CounterGroup { get; init; }

    public LiveOpsPostcardAnimationBase? PostcardAnimation { get; init; }

    public StageState State { get; private set; }

    /// <summary>The tiles in level order; there are only any while it is played.</summary>
    public IReadOnlyList<PostcardLevelView> LevelViews => levelViews;

    public static PostcardStageView Build(SceneObject card, Picture? picture, Color shade, bool blinks)
    {
        var face = card.AddChild("Face").Fill();
        var locked = face.AddChild("Locked").Fill();
        locked.Add(new Panel(Color.White.Alpha(0.2f), 20));
        locked.Add(new Column { Align = new(0.5f), Spacing = 12, Padding = Margins.All(12) });
        locked.AddIcon("lock", 48, CommonThemeColor.Label4);
        var note = locked.AddFeltText("liveops_postcard_eventscrn_disabledtext", ProjectFontStyle.CalloutDefault).InEventFont();
        note.LeastSize = 8;
        note.Overflow = Overflow.Ellipsis;
        note.Object.Add(new SizeHint { PreferredWidth = 240 });

        var open = face.AddChild("Open").Fill();
        open.Add(new Panel(Color.White, 20) { Shadow = new(28, 8, "#00000055") });
        var inner = open.AddChild("Inner").Fill(Rim, Rim, Rim, Rim);
        inner.Add(new Mask { Corner = 10 });
        var image = inner.AddPicture("Picture", picture);
        var grid = inner.AddChild("Tiles").Fill().Add(new Grid());

        var counter = card.AddChild("Counter").Fill();
        counter.Inset(Edge.Bottom, -CounterHeight, CounterHeight - 8);
        counter.Add(new Row { Align = new(0.5f) });
        return card.Add(new PostcardStageView
        {
            Face = face,
            Shade = open.AddChild("Shade").Fill().Add(new Panel(shade.Alpha(0), 20) { TakesClicks = false }),
            CardLocked = locked,
            CardUnlocked = open,
            GridLayout = grid,
            LevelsCount = counter.AddLine(null, ProjectFontStyle.HeadlineBold, Color.White).Object.Add(EventText.Progress()),
            CardGroup = card.Add(new Group()),
            CounterGroup = counter.Add(new Group()),
            PostcardAnimation = blinks ? card.Add(new LiveOpsPostcardAnimationMock(AddSparkle(image.Object))) : null,
        });
    }

    /// <summary>Shows the stage's levels, and returns the first tile that is not complete, if it is being played.</summary>
    public PostcardLevelView? Initialize(
        IReadOnlyList<LiveOpsLevel> levels, bool isPlaying, PostcardLevelViewSettings tiles, Action<PostcardLevelView> onLevelClick)
    {
        var done = levels.Count(level => level.State == LiveOpsLevelState.Complete);
        State = isPlaying ? StageState.Playing : done == levels.Count ? StageState.Complete : StageState.Locked;
        CardLocked.Active = State == StageState.Locked;
        CardUnlocked.Active = CounterGroup.Object.Active = State != StageState.Locked;
        LevelsCount.Show(done, levels.Count);
        if (!isPlaying) return null;
        foreach (var level in levels)
            GridLayout.Object.AddChild($"Level {level.LevelNum}", tile => levelViews.Add(PostcardLevelView.Build(tile, level, this, tiles, onLevelClick)));
        return levelViews.Find(view => view.Level.State != LiveOpsLevelState.Complete);
    }

    public void Resize(float size)
    {
        Object.Size = new(size);
        if (levelViews.Count == 0) return;
        GridLayout.Columns = (int)Math.Ceiling(Math.Sqrt(levelViews.Count));
        GridLayout.CellSize = GridLayout.Object.Size / GridLayout.Columns;
        foreach (var view in levelViews) view.Resize(GridLayout.CellSize);
    }

    /// <summary>Makes it smaller and darker the further it is from the middle of the view; its neighbours stand at -1 and 1.</summary>
    public void Recede(float place)
    {
        var side = Math.Clamp(place, -1, 1);
        var scale = float.Lerp(1, RecededScale, Math.Abs(side));
        Face.Scale = new(scale);

        // The edge that faces the middle stays where it is, so that it still shows in a narrow window.
        Face.X = -Math.Sign(side) * (1 - scale) * Object.Width / 2;
        Shade.Color = Shade.Color.Alpha(RecededShade * Math.Abs(side));
        Shade.TakesClicks = Math.Abs(side) > 0.5f;
    }

    /// <summary>Lets the postcard shrink and pop back.</summary>
    public void StartWinAnimation(Action onAnimationFinished) => new Sequence()
        .Append(CardUnlocked.ScaleTo(0.4f, 0.33))
        .Append(CardUnlocked.ScaleTo(1, 0.5).Ease(Ease.OutBack))
        .RealTime()
        .OnCompleted(onAnimationFinished);

    /// <summary>Dims a postcard that is not in view; it then takes no clicks.</summary>
    public void SetUpAlpha(bool isShow)
    {
        cardFade?.Complete();
        CardGroup.TakesClicks = isShow;
        cardFade = CardGroup.FadeTo(isShow ? 1 : DimmedAlpha, FadeSeconds).RealTime();
    }

    /// <summary>Shows or hides the counter; a complete postcard is animated while its counter is shown.</summary>
    public void SetupAlphaToCounter(bool isShow, bool withAnimation)
    {
        if (State == StageState.Complete && isShow) PostcardAnimation?.StartAnimation();
        else PostcardAnimation?.StopAnimation();
        counterFade?.Complete();
        counterFade = CounterGroup.FadeTo(isShow ? 1 : 0, FadeSeconds).RealTime();
        if (!withAnimation) counterFade.Complete();
    }

    static Image AddSparkle(SceneObject picture)
    {
        var sparkle = picture.AddChild("Sparkle");
        sparkle.Anchor = new(0.88f);
        sparkle.Size = new(32);
        return sparkle.Add(new Image("pictures/events/sparkle") { TakesClicks = false });
    }
}
