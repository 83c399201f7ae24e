using System.Numerics;

namespace Corvane.Stages;

/// <summary>Follows a target that may itself move, softly and at any frame rate, like a damped spring.</summary>
public struct Approach
{
    /// <summary>How fast it moves, in units a second.</summary>
    public Vector2 Speed;

    /// <summary>The next place on the way; after <paramref name="time"/> seconds most of the way is done.</summary>
    public Vector2 Step(Vector2 from, Vector2 target, float time, float seconds)
    {
        if (seconds <= 0) return from;
        var pull = 2 / Math.Max(0.0001f, time);
        var fade = MathF.Exp(-pull * seconds);
        var way = from - target;
        var push = (Speed + pull * way) * seconds;
        Speed = (Speed - pull * push) * fade;
        return target + (way + push) * fade;
    }
}
