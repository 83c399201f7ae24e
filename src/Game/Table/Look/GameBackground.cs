using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The table top that the player has chosen; it always fills the window.</summary>
public sealed class GameBackground(StyleProvider styles) : Component
{
    readonly Image image = new() { TakesClicks = false };
    BackgroundStyle? shown;

    public required Camera Camera { get; init; }

    /// <summary>When the camera has found its place.</summary>
    protected override int LateOrder => 60;

    protected override void OnCreated() => Object.Add(image);

    protected override void OnLateUpdate()
    {
        var view = Camera.View;
        (Object.WorldPosition, Object.Size) = (view.Center, view.Size);
        if (styles.BackgroundStyle == shown) return;
        shown = styles.BackgroundStyle;
        image.Picture = Picture.Load(shown.Value.GetPath());
    }
}
