namespace Corvane.Stages;

/// <summary>The length that something asks for along one axis: minimum, preferred, and its share of the remaining room. -1 means unset.</summary>
public readonly record struct Wish(float Min, float Preferred, float Flexible = -1)
{
    /// <summary>A wish with nothing set.</summary>
    public static Wish None => new(-1, -1);
}
