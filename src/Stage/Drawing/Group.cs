namespace Corvane.Stages;

/// <summary>Fades, disables or hides from the pointer everything below its object; groups combine downwards.</summary>
public sealed class Group : Component
{
    float alpha = 1;

    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha == value) return;
            alpha = value;
            if (Object != null) Stage.Changes.Picture();
        }
    }

    /// <summary>Whether controls below react; when not, they still take the clicks.</summary>
    public bool Usable { get; set; } = true;

    /// <summary>Whether the pointer finds anything below.</summary>
    public bool TakesClicks { get; set; } = true;

    /// <summary>Whether the groups above have no say here.</summary>
    public bool IgnoresAbove { get; set; }

    internal float TotalAlpha => Above is { } above ? alpha * above.TotalAlpha : alpha;
    internal bool AllUsable => Usable && (Above?.AllUsable ?? true);
    internal bool AllTakeClicks => TakesClicks && (Above?.AllTakeClicks ?? true);

    /// <summary>The next enabled group further up, as the drawing order was last made.</summary>
    internal Group? Parent { get; set; }

    Group? Above => IgnoresAbove ? null : Parent;
}
