using System.Numerics;
using Corvane.Stages;

namespace Corvane.Game.Table;

/// <summary>The table top: it always fills the window.</summary>
public sealed class GameBackground : Component
{
    Image image = null!;
    string drawing = "";
    Vector2 shown;

    public required Camera Camera { get; init; }

    protected override void OnCreated()
    {
        drawing = File.ReadAllText(Path.Combine(Stage.Host.AssetsFolder, "pictures", "backgrounds", "1.svg"));
        image = Object.Add(new Image { TakesClicks = false });
    }

    protected override void OnLateUpdate()
    {
        var view = Camera.View;
        Object.WorldPosition = view.Center;
        Object.Size = view.Size;
        if (Stage.Screen.Size == shown)
            return;
        shown = Stage.Screen.Size;
        image.Picture = Picture.FromSvg(BackgroundPicture.Of(drawing, (int)shown.X, (int)shown.Y), "Table top");
    }

    protected override int LateOrder => 60;
}
