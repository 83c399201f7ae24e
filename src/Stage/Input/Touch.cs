using System.Numerics;

namespace Corvane.Stages;

/// <summary>What a finger did in this frame.</summary>
public enum TouchPhase
{
    Began,
    Moved,
    Rested,
    Ended,
}

/// <summary>A finger on the screen; the first one down is number 0. Its position is in screen pixels, up is positive.</summary>
public readonly record struct Touch(int Finger, Vector2 Position, TouchPhase Phase);
