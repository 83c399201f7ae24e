using System.Numerics;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>One level of a postcard: a numbered tile that covers its piece of the picture until the level is complete.</summary>
public sealed class PostcardLevelView(LiveOpsLevel level, PostcardLevelViewSettings settings) : Component
{
    /// <summary>The side of the tile as it is built; it is scaled to its cell.</summary>
    const float ArtSize = 80;

    Motion? selection;

    public LiveOpsLevel Level => level;

    public required PostcardStageView Parent { get; init; }

    /// <summary>Hides the picture, and carries the number and the ring.</summary>
    public required Panel Cover { get; init; }

    public required Caption Icon { get; init; }

    public required RadialProgressBar ProgressBar { get; init; }

    bool IsInProgress => level.State != LiveOpsLevelState.Locked && Math.Abs(level.Progress) >= LiveOpsStageBasedEvent.Epsilon;

    float RestScale => IsInProgress ? settings.IconInProgressScale : settings.IconUnlockedScale;

    public static PostcardLevelView Build(
        SceneObject tile, LiveOpsLevel level, PostcardStageView parent, PostcardLevelViewSettings settings, Action<PostcardLevelView> onClick)
    {
        var cover = tile.AddChild("Cover");
        cover.Size = new(ArtSize);
        cover.Active = level.State != LiveOpsLevelState.Complete;
        var view = tile.Add(new PostcardLevelView(level, settings)
        {
            Parent = parent,
            Cover = cover.Add(new Panel()),
            Icon = cover.AddChild("Number").Fill().AddNumber($"{level.LevelNum}", 20),
            ProgressBar = RadialProgressBar.Build(cover.AddChild("Progress"), 36, 2.5f),
        });
        var border = tile.AddChild("Border").Fill(-1, -1, -1, -1);
        border.Active = cover.Active;
        border.Add(new Panel(Color.Clear) { Border = Color.White, BorderWidth = 2, TakesClicks = false });
        cover.Add(new Button { Usable = level.State != LiveOpsLevelState.Locked, Colors = new() { Disabled = Color.White } }).Clicked += () => onClick(view);
        view.ProgressBar.SetActive(view.IsInProgress);
        view.ProgressBar.SetProgress(level.Progress);
        view.Select(false);
        return view;
    }

    public void Resize(Vector2 cellSize) => Cover.Object.Scale = cellSize / ArtSize;

    /// <summary>Gives it the colours of the selected tile and lets its number pulse, or takes that back.</summary>
    public void Select(bool select)
    {
        selection?.Kill();
        Icon.Object.Scale = new(RestScale);
        var colors = settings.Of(select ? settings.SelectedItemDifficult : level.Difficulty);
        Cover.Color = colors.BackgroundColor;
        Icon.Color = colors.MainColor;
        ProgressBar.SetColor(colors.MainColor, isFront: true);
        ProgressBar.SetColor(colors.ProgressBackgroundColor, isFront: false);
        if (!select) return;
        selection = Icon.Object.ScaleTo(RestScale * settings.SelectedAnimationScale, Math.Max(0.1, settings.SelectedAnimationDuration))
            .Ease(Ease.InOutCubic).Repeat(-1, Repeat.ThereAndBack).RealTime();
    }

    protected override void OnDisabled() => selection?.Kill();
}
