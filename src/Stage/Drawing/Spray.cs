using System.Numerics;

namespace Corvane.Stages;

/// <summary>How particles come out of an object's rectangle, fly and vanish. Where two numbers stand, each particle gets one between them; lengths are in the object's units.</summary>
public sealed record Spray
{
    public required Picture Picture { get; init; }

    /// <summary>Seconds in which new particles come.</summary>
    public float Duration { get; init; } = 1;

    /// <summary>Whether it begins anew after its duration, until it is stopped.</summary>
    public bool Loops { get; init; }

    /// <summary>How many come at once, at the very start.</summary>
    public int AtOnce { get; init; }

    /// <summary>How many come in each second.</summary>
    public float PerSecond { get; init; }

    /// <summary>Seconds that a particle lives.</summary>
    public (float, float) Life { get; init; } = (1, 1);

    /// <summary>The length of its picture's longer side.</summary>
    public (float, float) Size { get; init; } = (10, 10);

    /// <summary>What is left of the size at the end of its life.</summary>
    public float SizeAtEnd { get; init; } = 1;

    /// <summary>The direction in which it starts, in degrees: 0 is to the right, 90 up.</summary>
    public (float, float) Direction { get; init; } = (0, 360);

    /// <summary>Units per second.</summary>
    public (float, float) Speed { get; init; } = (0, 0);

    /// <summary>The part of its speed that the air takes away in a second.</summary>
    public float Drag { get; init; }

    /// <summary>What pulls at it, in units per second squared.</summary>
    public Vector2 Pull { get; init; }

    /// <summary>Degrees per second that it turns on the screen.</summary>
    public (float, float) Spin { get; init; }

    /// <summary>Degrees per second that it tumbles, like a scrap of paper.</summary>
    public (float, float) Tumble { get; init; }

    /// <summary>The colours that its picture may have.</summary>
    public IReadOnlyList<Color> Colors { get; init; } = [Color.White];

    /// <summary>The parts of its life in which it appears and fades away.</summary>
    public (float, float) Fade { get; init; } = (0.1f, 0.3f);
}
