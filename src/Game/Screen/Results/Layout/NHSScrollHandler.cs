using Corvane.Stages;

namespace Corvane.Game.Screen;

/// <summary>While the results scroll, fades the rays, shrinks the board picture, and notes whether the player has come to the details.</summary>
public sealed class NHSScrollHandler(Panel topShade, Group picture, SceneObject target, WinScreenBackground background) : Component, IDraggable
{
    /// <summary>After this way the shade at the top is whole and the rays are gone.</summary>
    const float TopOffset = 50;

    /// <summary>Between these ways the picture shrinks and fades, down to its least scale and alpha.</summary>
    const float ShrinkStart = 130, ShrinkEnd = 230, LeastScale = 0.65f, LeastAlpha = 0.25f;

    public required ScrollView Scroll { get; init; }

    /// <summary>Whether the picture scrolls with the rest.</summary>
    public bool ShrinksPicture { get; set; }

    /// <summary>Whether the details were ever wholly in sight when the player had scrolled, or dragged results that fit and stay in place.</summary>
    public bool IsTargetRectShown { get; private set; }

    public static NHSScrollHandler Build(
        ScrollView scroll, SceneObject layer, Color ground, SceneObject picture, SceneObject target, WinScreenBackground background)
    {
        var shade = layer.AddChild("Shade").Fill();
        shade.Inset(Edge.Top, 0, 56);
        var panel = shade.Add(new Panel(Color.White.Alpha(0)) { Gradient = Gradient.Linear(ground, ground.Alpha(0)), TakesClicks = false });
        return scroll.Object.Add(new NHSScrollHandler(panel, picture.Add(new Group()), target, background) { Scroll = scroll });
    }

    protected override void OnCreated() => Scroll.Scrolled += OnScrolled;

    void IDraggable.DragEnded(Pointer pointer) => LookForTarget();

    void OnScrolled()
    {
        var way = Scroll.Content.Y;
        var shade = Math.Clamp(way / TopOffset, 0, 1);
        topShade.Color = Color.White.Alpha(shade);
        background.RaysGroup.Alpha = 1 - shade;

        var left = ShrinksPicture ? 1 - (way - ShrinkStart) / (ShrinkEnd - ShrinkStart) : 1;
        picture.Object.Scale = new(Math.Clamp(left, LeastScale, 1));
        picture.Alpha = Math.Clamp(left, LeastAlpha, 1);

        if (way >= 1) LookForTarget();
    }

    void LookForTarget() => IsTargetRectShown |= target.Active && target.BoundsIn(Object).Min.Y > Object.Bounds.Min.Y - 1;
}
