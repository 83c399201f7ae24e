using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The colours of a tile of one difficulty.</summary>
public readonly record struct PostcardLevelViewDifficultySetting(int Difficulty, Color BackgroundColor, Color MainColor, Color ProgressBackgroundColor);

/// <summary>How the tiles of a postcard look, as an event's resource pack holds it.</summary>
public sealed record PostcardLevelViewSettings
{
    public float IconUnlockedScale { get; init; } = 1;

    public float IconInProgressScale { get; init; } = 0.7f;

    public float SelectedAnimationScale { get; init; } = 0.8f;

    public float SelectedAnimationDuration { get; init; } = 0.6f;

    /// <summary>The entry of <see cref="Difficulties"/> whose colours mark the selected tile.</summary>
    public int SelectedItemDifficult { get; init; }

    public IReadOnlyList<PostcardLevelViewDifficultySetting> Difficulties { get; init; } = [];

    /// <summary>Returns the colours of a difficulty; all are transparent black when it has no entry.</summary>
    public PostcardLevelViewDifficultySetting Of(int difficulty) => Difficulties.FirstOrDefault(entry => entry.Difficulty == difficulty);
}
