using Corvane.Stages;
using Corvane.Ui;

namespace Corvane.Game.Screen;

/// <summary>The golden particles of the game screen's celebrations.</summary>
static class Sparkles
{
    static Spray Gold => new()
    {
        Picture = "pictures/table/star",
        Colors = [Felt.Gold, Felt.PaleGold],
        Duration = 0.1f,
        Drag = 0.9f,
        Spin = (-180, 180),
    };

    /// <summary>Adds a small burst around an icon.</summary>
    public static Particles AddSparks(SceneObject parent) =>
        Add(parent, Gold with { AtOnce = 16, Life = (0.5f, 0.9f), Size = (5, 11), Speed = (60, 170) });

    /// <summary>Adds a large burst for the middle of the window.</summary>
    public static Particles AddStars(SceneObject parent) =>
        Add(parent, Gold with { AtOnce = 30, Life = (0.8f, 1.4f), Size = (8, 18), Speed = (120, 340) });

    static Particles Add(SceneObject parent, Spray spray) => parent.AddChild("Sparkles").Add(new Particles(spray) { TakesClicks = false });
}
