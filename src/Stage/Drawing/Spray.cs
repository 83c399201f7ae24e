using System.Numerics;

namespace Corvane.Stages;

/// <summary>The settings of a <see cref="Particles"/> emitter. A pair of numbers is a random range; lengths are in the object's units.</summary>
public sealed record Spray
{
    public required Picture Picture { get; init; }

    /// <summary>Seconds in which new particles come.</summary>
    public float Duration { get; init; } = 1;

    /// <summary>Whether it begins again after its duration, until it is stopped.</summary>
    public bool Loops { get; init; }

    /// <summary>The number of particles in the initial burst.</summary>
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

    /// <summary>The fraction of its speed that it loses per second.</summary>
    public float Drag { get; init; }

    /// <summary>Its acceleration, in units per second squared.</summary>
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
