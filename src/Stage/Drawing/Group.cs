namespace Corvane.Stages;

/// <summary>Fades, disables or hides from the pointer everything below its object; groups combine downwards.</summary>
public sealed class Group : Component
{
    float alpha = 1;
    bool usable = true, ignoresAbove;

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
    public bool Usable
    {
        get => usable;
        set
        {
            usable = value;
            ShowStates();
        }
    }

    /// <summary>Whether the pointer finds anything below.</summary>
    public bool TakesClicks { get; set; } = true;

    /// <summary>Whether the objects below block the pointer without receiving its events.</summary>
    public bool SwallowsClicks { get; set; }

    /// <summary>Whether the groups above are ignored here.</summary>
    public bool IgnoresAbove
    {
        get => ignoresAbove;
        set
        {
            ignoresAbove = value;
            ShowStates();
        }
    }

    internal float TotalAlpha => Above is { } above ? alpha * above.TotalAlpha : alpha;
    internal bool AllTakeClicks => TakesClicks && (Above?.AllTakeClicks ?? true);

    /// <summary>The outermost group that swallows the clicks of this one, or null.</summary>
    internal Group? Swallowing => Above?.Swallowing ?? (SwallowsClicks ? this : null);

    /// <summary>The next enabled group further up, as the drawing order was last made.</summary>
    internal Group? Parent { get; set; }

    /// <summary>Whether the groups on an object and above let its controls react.</summary>
    internal static bool LetsUse(SceneObject? at)
    {
        for (; at != null; at = at.Parent)
        {
            for (var i = at.Components.Count - 1; i >= 0; i--)
            {
                if (at.Components[i] is not Group { Enabled: true } group) continue;
                if (!group.usable) return false;
                if (group.ignoresAbove) return true;
            }
        }
        return true;
    }

    protected override void OnEnabled() => ShowStates();

    protected override void OnDisabled() => ShowStates();

    void ShowStates()
    {
        if (Object == null) return;
        Stage.Changes.Picture();
        foreach (var control in Object.GetAllBelow<Control>()) control.ShowState();
    }

    Group? Above => IgnoresAbove ? null : Parent;
}
