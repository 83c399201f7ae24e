using Corvane.Stages;

namespace Corvane.LiveOps;

/// <summary>The pictures and colours of a map, as an event's resource pack holds them.</summary>
public sealed record MapVisualSettings
{
    public MapType MapType { get; init; }

    /// <summary>The decorations left of the path, used in turn.</summary>
    public IReadOnlyList<Picture> BackgroundObjectsLeft { get; init; } = [];

    /// <summary>The decorations right of the path, used in turn.</summary>
    public IReadOnlyList<Picture> BackgroundObjectsRight { get; init; } = [];

    /// <summary>The decoration beside the first level.</summary>
    public Picture? BackgroundBottomObject { get; init; }

    /// <summary>The decoration at which the path ends.</summary>
    public Picture? BackgroundTopObject { get; init; }

    /// <summary>The whole map's picture, for <see cref="MapType.WithBackImage"/>.</summary>
    public Picture? SingleBack { get; init; }

    public Picture? MapMedalBronze { get; init; }

    public Picture? MapMedalSilver { get; init; }

    public Picture? MapMedalGold { get; init; }

    public Color GradientTop { get; init; }

    public Color GradientBottom { get; init; }

    public Color BottomObjectTop { get; init; }

    public Color BottomObjectBottom { get; init; }

    /// <summary>The colour of the current level.</summary>
    public Color MainColor { get; init; }

    public Color PathColor { get; init; }

    /// <summary>The colour behind <see cref="SingleBack"/>.</summary>
    public Color BackColor { get; init; }

    public Color CloudsSolidColor { get; init; }

    public Color CloudsTransparentColor { get; init; }

    /// <summary>The distance kept above a bridge when the map scrolls to it.</summary>
    public float BridgeVerticalOffset { get; init; } = 30;
}
