using System.Text.Json.Serialization;
using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The picture of an award of a <see cref="RewardValue"/>, and its frame.</summary>
public sealed record QualityAward(int Quality, Picture Sprite, Picture? Frame = null);

/// <summary>The frame for the awards of one quality.</summary>
public sealed record RewardFrameAsset(int FrameStyle, Picture? FrameSprite);

/// <summary>Names the pack's entry with the event's colours for one of the game's themes.</summary>
public sealed record ThemeData(string ThemeName, string ThemePath);

public sealed record LiveOpCustomColor(string Key, Color Color);

public sealed record LiveOpsSpritePair(string Key, Picture Value);

/// <summary>The look of an event, as its resource pack describes it.</summary>
public sealed class LiveOpsBundleData
{
    /// <summary>The names of the built-in templates of the event's screen and popups.</summary>
    public IReadOnlyList<string> UiScreenSettings { get; init; } = [];

    public Picture? EventIcon { get; init; }

    public Picture? EventIconWithBack { get; init; }

    public Color EventTopColor { get; init; }

    public Color EventBottomColor { get; init; }

    /// <summary>Whether closing popups draw <see cref="EventIcon"/> on the event's colours, in place of <see cref="EventIconWithBack"/>.</summary>
    public bool UseCustomBack { get; init; }

    /// <summary>With <see cref="CustomAwards"/>, the older form of <see cref="QualityAwards"/>.</summary>
    public IReadOnlyList<RewardFrameAsset> FrameAssets { get; init; } = [];

    public IReadOnlyList<Picture> CustomAwards { get; init; } = [];

    [JsonPropertyName("_qualityAwards")]
    public IReadOnlyList<QualityAward> QualityAwards { get; init; } = [];

    [JsonPropertyName("_themeSettings")]
    public IReadOnlyList<ThemeData> ThemeSettings { get; init; } = [];

    public IReadOnlyList<LiveOpCustomColor> CustomColors { get; init; } = [];

    public IReadOnlyList<LiveOpsSpritePair> CustomSprites { get; init; } = [];

    /// <summary>Returns the entry with the event's colours for a theme, or null.</summary>
    public string? GetThemeSettingsPath(string themeName) =>
        ThemeSettings.FirstOrDefault(theme => theme.ThemeName.Equals(themeName, StringComparison.InvariantCultureIgnoreCase))?.ThemePath;

    /// <summary>Returns the awards. In the older form the best frame goes with the last picture, the next one with the picture before it.</summary>
    public IReadOnlyList<QualityAward> GetCustomAwards() => QualityAwards.Count > 0
        ? QualityAwards
        : [.. FrameAssets.OrderByDescending(frame => frame.FrameStyle)
            .Zip(CustomAwards.Reverse(), (frame, sprite) => new QualityAward(frame.FrameStyle, sprite, frame.FrameSprite))];
}
