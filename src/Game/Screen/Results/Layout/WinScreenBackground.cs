using System.Numerics;
using Corvane.Game.Adapters;
using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>The ground of a results screen, lit where the eye should go; rays come from there after a win or a record.</summary>
public sealed class WinScreenBackground(SceneObject glow, SceneObject rays) : Component
{
    const float RaysSize = 1100;

    /// <summary>The rays come to rest, so that a screen that is left open draws nothing.</summary>
    const double TurnSeconds = 4;

    /// <summary>Fades the ground.</summary>
    public required Group Group { get; init; }

    /// <summary>Fades the rays.</summary>
    public required Group RaysGroup { get; init; }

    public bool HasRays
    {
        get => rays.Active;
        set => rays.Active = value;
    }

    public float RaysScale
    {
        set => rays.Size = new(RaysSize * value);
    }

    /// <param name="ground">The object that covers the table.</param>
    /// <param name="layer">The object that holds the results; the rays lie at its back.</param>
    /// <param name="colors">The screen's colours.</param>
    public static WinScreenBackground Build(SceneObject ground, SceneObject layer, ResultsColors colors)
    {
        ground.Add(new Panel(colors.Ground));
        var glow = ground.AddChild("Glow");
        glow.Add(new Image("pictures/results/glow") { Color = colors.Light, TakesClicks = false });
        var rays = layer.AddChild("Rays");
        rays.Active = false;
        rays.Add(new Rays("pictures/results/rays", count: 16, degrees: 10) { Color = Color.White.Alpha(0.09f), TakesClicks = false });
        return ground.Add(new WinScreenBackground(glow, rays) { Group = ground.Add(new Group()), RaysGroup = rays.Add(new Group()) });
    }

    /// <summary>Centres the rays on an object. The light falls between it and the middle of the window.</summary>
    public void Light(SceneObject focus)
    {
        var place = Vector2.Round(Object.ToLocal(focus.WorldPosition));
        rays.Position = place;
        glow.Position = place * new Vector2(0.25f, 0.75f);
        glow.Size = Vector2.Max(Object.Size * 1.5f, new(MathF.Max(Object.Width, Object.Height)));
    }

    public void TurnRays() => rays.AngleBy(-45, TurnSeconds).Ease(Ease.OutSine);
}
